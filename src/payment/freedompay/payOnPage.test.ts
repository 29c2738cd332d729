import { afterEach, expect, test, vi } from 'vitest'
import { startBackend } from '../../../testing/backend'
import { passTime, settled } from '../../../testing/clock'
import { startSignedIn } from '../../../testing/phone'
import { Lifetime } from '../../foundation/screens/Lifetime'

/** Iris tops up at a site with Freedompay, on the page outside the app. */
async function topUp(method: 'applePay' | 'googlePay') {
  // Only the date and timeouts are faked, and the fake clock starts at the real time.
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'], now: Date.now() })
  const backend = startBackend()
  const phone = await startSignedIn('session-of-iris', backend)
  const { browser, services, shown } = phone
  await Promise.all([services.buildings.refresh(), services.stores.list(), services.credit.refreshBalance()])
  services.paymentProvider.choosePaymentProvider()
  // Must be set before the purchase starts, because `payByPhoneWallet` reads the flags while it
  // pays.
  const noSheets = { useNativeApplePayFreedompay: false, useNativeGooglePayFreedompay: false }
  Object.assign(services.build.settings.features, noSheets)
  const life = new Lifetime()
  const store = services.stores.siteStore!
  // Not awaited, as the purchase can't end before the test has answered through `agree`.
  const end = services.topUps.buy({ amount: 1250, method, store, buys: 'credit', life })
  const open = async () => {
    // Counted first, so that a second call waits for a further page instead of reading the earlier
    // one again.
    const before = browser.opened.length
    await passTime(4_000, () => browser.opened.length > before)
    // The page gets its inputs behind the `#` of its address, written like a query.
    const inputs = new URLSearchParams(browser.opened.at(-1)!.split('#')[1])
    return { inputs, document: `${inputs.get('collectionName')}/${inputs.get('docId')}` }
  }
  const agree = (document: string, paymentType: string) => {
    // Two different keys, so a test can tell which one was charged.
    const answer = { attributes: [], paymentKeys: ['first', 'last'], paymentType }
    return backend.cloud.set(document, { paymentKeyData: encodeURIComponent(JSON.stringify(answer)) })
  }
  const paid = () => backend.site.statement.payments.map(({ amount, by }) => `${by}: ${amount}`)
  return { ...phone, agree, end, life, open, paid, said: () => shown.map(({ message }) => message) }
}

afterEach(() => void vi.useRealTimers())

// Each row holds the method, the payment type that the page reports, the expected line on the
// statement and the path of the page.
test.each([
  ['applePay', 'ApplePay', 'Apple Pay: 1250', '/views_special/freedompay-applepay-button.html'],
  [
    'googlePay',
    'GooglePay',
    'Google Pay: 1250',
    '/views_special/google-pay/freedompay-googlepay-button.html',
  ],
] as const)('%s on its page pays once, with the latest key', async (method, type, payment, page) => {
  const { agree, backend, browser, end, open, paid } = await topUp(method)
  const { document, inputs } = await open()
  expect(new URL(browser.opened[0]!).pathname).toBe(page)
  expect([inputs.get('totalValue'), inputs.get('myframe')]).toEqual([
    '12.50',
    expect.stringContaining('<iframe'),
  ])
  // Before anybody agrees, the document holds an empty key and the text 'False'.
  expect(await backend.cloud.get(document)).toEqual({ paymentKeyData: '', reloadFrame: 'False' })
  // 'Card' is no wallet type and must be passed over. The right answer then comes twice and must
  // still pay once.
  await agree(document, 'Card')
  await agree(document, type)
  await agree(document, type)
  await settled()
  expect([await end, paid(), browser.closed.length]).toEqual(['bought', [payment], 1])
  const bought = backend.requestsTo('/customer/buyCredit')[0]!
  const { token } = (await bought.clone().json()) as { token: string }
  // The JSON has colons of its own, so the token is cut at the first one, right behind the prefix.
  expect(JSON.parse(token.slice(token.indexOf(':') + 1))).toMatchObject({
    data: { TotalPrice: '12.50', CurrencyCode: 'GBP', amount: '12.50' },
    paymentKey: 'last',
    paymentType: type,
    sessionKey: inputs.get('docId'),
  })
})

test('a used-up button gets a successor', async () => {
  const { agree, backend, browser, end, open, paid } = await topUp('applePay')
  const first = await open()
  // The merge keeps the empty key in place, so only the flag changes.
  await backend.cloud.set(first.document, { reloadFrame: 'True' }, { merge: true })
  const next = await open()
  // The first page is already closed when its successor is open.
  expect([next.document === first.document, browser.closed.length]).toEqual([false, 1])
  await agree(next.document, 'ApplePay')
  await settled()
  expect([await end, paid()]).toEqual(['bought', ['Apple Pay: 1250']])
})

test('who has left pays nothing, although they agree', async () => {
  const { agree, browser, end, life, open, paid } = await topUp('applePay')
  const { document } = await open()
  // The screen ends before the answer arrives, so the late agreement finds nobody waiting, yet the
  // page still gets closed.
  life.end()
  await agree(document, 'ApplePay')
  await settled()
  expect([await end, paid(), browser.closed.length]).toEqual(['refused', [], 1])
})
