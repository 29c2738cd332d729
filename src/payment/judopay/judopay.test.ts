/*
 * Plays payments and new cards with Judopay from the press to what was paid and what people were
 * told, against a scripted backend, cloud, browser and disk. `open` readies a phone and adds
 * helpers: `told` reads the inputs of the payment page, and `decide` answers in that page's place
 * by writing a cloud record under the `docId` from its address. Tests about a killed app start a
 * second phone with the same backend and a copy of the first one's disk, so only what was noted
 * there survives.
 */
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { aLine } from '../../../testing/cart'
import { passTime, settled } from '../../../testing/clock'
import { openPayScreen } from '../../../testing/payScreen'
import { startPhone, startSignedIn } from '../../../testing/phone'
import { provoked } from '../../../testing/provoked'
import { visit } from '../../../testing/visit'
import { personAt } from '../../../testing/people'
import { Lifetime } from '../../foundation/screens/Lifetime'
import { scriptedDisk } from '../../platform/scripted/disk'
import { pay } from '../orders/pay'
import { NewJudopayCardCtrl } from './NewJudopayCardCtrl'

// Only `Date` and the timeouts are faked, so promises still settle by themselves while a test
// moves the clock over the pauses.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'], now: Date.now() }))
afterEach(() => void vi.useRealTimers())

type Phone = Awaited<ReturnType<typeof startPhone>>

/** Rosa's phone at a site whose cards lie with Judopay. */
async function open(phone: Phone) {
  const { backend, browser, services } = phone
  const { buildings, credit, paymentProvider, stores } = services
  await Promise.all([buildings.refresh(), stores.list(), credit.refreshBalance()])
  paymentProvider.choosePaymentProvider()
  const paid = () => backend.site.statement.payments.map(({ amount, by }) => `${by}: ${amount}`)
  // Passes time for a page to open, then takes the latest one. Its inputs stand behind `#` in the
  // form of a query: `#totalValue=12.50&transType=pay` gives `12.50` for `totalValue`.
  const told = async () => {
    await passTime(4_000, () => browser.opened.length > 0)
    const [address = '', inputs] = browser.opened.at(-1)!.split('#')
    return { address, input: (name: string) => new URLSearchParams(inputs).get(name)! }
  }
  /** Decides on the page outside the app. */
  const decide = async (isAgreed: boolean) => {
    const { input } = await told()
    const answer = backend.site.judopay.pay(input('refereceString'), isAgreed)
    // The result travels as URI-encoded JSON in a single text field. Tests that write a record by
    // hand keep to the same form.
    const paymentKeyData = encodeURIComponent(JSON.stringify(answer))
    await backend.cloud.set(`jpApWall/${input('docId')}`, { paymentKeyData })
    return answer
  }
  return { ...phone, paid, told, decide }
}

const rosa = async () => open(await startSignedIn('session-of-rosa'))

/**
 * The amount is in minor units: 1250 reaches the page as `12.50` and Judopay as 12.5. The promise
 * returned settles with the outcome, so tests await it only after the page has been answered.
 */
const topUp = ({ services }: Phone, method = 'applePay') =>
  services.topUps.buy({
    amount: 1250,
    method,
    store: services.stores.siteStore!,
    buys: 'credit',
    life: new Lifetime(),
  })

test('Apple Pay on its page tops up once, and nothing secret stands in the address', async () => {
  const phone = await rosa()
  const { browser, cloud, decide, paid, services, told } = phone
  const end = topUp(phone)
  const { address, input } = await told()
  // `told` has cut the address at `#`, so a match that ends in `.html` shows that no query follows
  // the page's name. What stands behind `#` isn't sent to the page's server.
  expect(address).toMatch(/\/judopay-applepay-button\.html$/)
  expect([input('totalValue'), input('currencySymbol'), input('transType')]).toEqual(['12.50', '£', 'pay'])
  expect(JSON.parse(input('payConfig'))).toMatchObject({ amount: 12.5, currency: 'GBP', judoId: '100100100' })
  // Already null while the page is open: `showPage` releases the top-up as soon as it has opened
  // the page.
  expect(services.topUps.state.charging).toBe(null)
  await decide(true)
  // A second result in the same document mustn't buy again: below, there is still one payment of
  // 1250, and the page was closed once.
  await cloud.set(`jpApWall/${input('docId')}`, {
    paymentKeyData: encodeURIComponent('{"result":"Success"}'),
  })
  expect(await end).toBe('bought')
  expect([paid(), services.credit.state.balance, browser.closed.length]).toEqual([
    ['Apple Pay: 1250'],
    1250,
    1,
  ])
})

test('no page opens for a payment that has no name', async () => {
  const phone = await rosa()
  // The reply claims success but names no payment. `refer` makes null of that, so there is nothing
  // to open a page with.
  const body = { success: true, reference: null, yourPaymentReference: null }
  phone.backend.faults.set('/judopay/getPreAuthReferenceToApplePay', { kind: 'refused', status: 200, body })
  const end = topUp(phone)
  await passTime(4_000)
  expect([await end, phone.said(), phone.browser.opened]).toEqual([
    'refused',
    ['ApplePay IFrame not loaded'],
    [],
  ])
})

test('a payment that the page refuses is told, and buys nothing', async () => {
  const phone = await rosa()
  const end = topUp(phone)
  await phone.decide(false)
  expect(await end).toBe('refused')
  expect([phone.said(), phone.paid()]).toEqual([['Payment authentication failed'], []])
})

test('who has paid on the page, and is refused the credit, isn’t told that the payment has failed', async () => {
  const phone = await rosa()
  phone.backend.faults.set('/customer/buyCredit', {
    kind: 'refused',
    status: 200,
    body: { successful: false },
  })
  const end = topUp(phone)
  await phone.decide(true)
  // The page had taken the money before the credit was refused. `refused` would say that none was
  // taken, and people might pay twice.
  expect([await end, phone.said()]).toEqual(['unknown', [expect.stringContaining('You have paid')]])
})

test('who loses the app while Apple’s own sheet takes the money hears of it', async () => {
  const phone = await rosa()
  const { services, walletSheets } = phone
  const { features } = services.build.settings
  // The flag is overridden for this test only, and put back at its end so that later tests see the
  // real setting.
  const isNative = vi.spyOn(features, 'useNativeApplePayJudopay', 'get').mockReturnValue(true)
  onTestFinished(() => isNative.mockRestore())
  walletSheets.setUpApplePay()
  // A sheet that never answers leaves the payment without an end, as if the app had died with the
  // sheet open.
  const sheet = { ...walletSheets.judopay!, makePaymentRequest: () => new Promise<never>(() => {}) }
  vi.spyOn(walletSheets, 'judopay', 'get').mockReturnValue(sheet)
  void topUp(phone)
  await passTime(2_000)
  // The new `Map` is a copy, so what the first phone writes from here on doesn't reach the second.
  const next = await startPhone(phone.backend, scriptedDisk(new Map(phone.disk.values)))
  next.services.loading.reach('drawn')
  await next.services.customer.retrieve()
  const { said } = await open(next)
  // The first phone noted the payment, but nothing tells how it ended. People are therefore warned
  // that money may have gone.
  await next.services.topUps.resume()
  expect(said()).toEqual([expect.stringContaining('may have been charged')])
})

test('a payment whose receipt is a number isn’t refused', async () => {
  const phone = await rosa()
  const buying = vi.spyOn(phone.services.credit, 'buyCredit')
  void topUp(phone)
  const { input } = await phone.told()
  // `receiptId` is a number here, not a text. It must still be accepted, and 7 goes to `buyCredit`
  // as `apple:7`.
  const paymentKeyData = encodeURIComponent('{"result":"Success","receiptId":7}')
  await phone.cloud.set(`jpApWall/${input('docId')}`, { paymentKeyData })
  await settled()
  expect(buying.mock.calls[0]?.[0]).toBe('apple:7')
})

test('who pays while the app is killed has the credit at the next visit of the wallet', async () => {
  const phone = await rosa()
  void topUp(phone)
  await phone.told()
  // The killed app hears nothing of it.
  vi.spyOn(phone.services.credit, 'buyCredit').mockReturnValue(new Promise(() => {}))
  const next = await startPhone(phone.backend, scriptedDisk(new Map(phone.disk.values)))
  next.services.loading.reach('drawn')
  await next.services.customer.retrieve()
  // Answered through the first phone, which knows the document's name from its page. The result
  // reaches the second phone by way of the cloud that both share.
  await phone.decide(true)
  const { services } = await open(next)
  await services.topUps.resume()
  expect(services.credit.state.balance).toBe(1250)
})

// `applePay` needs a decision on the page, while the saved card `1501` is charged without one.
// Either way, a single payment of 340 may result.
test.each([
  ['applePay', 'Apple Pay: 340'],
  ['1501', 'Visa 4242: 340'],
])('an order is paid once by %s', async (method, payment) => {
  const phone = await rosa()
  const { backend, decide, paid, services } = phone
  await services.latestOrder.refreshLatestOrder().catch(() => {})
  services.cart.fillCart({ storeId: 111, lines: [aLine({ menuItemLevelId: 1_110_011 })] })
  const screen = await openPayScreen(services)
  const paying = pay(services, screen.payer, method)
  if (method === 'applePay') {
    await phone.told()
    // The payer is free again although the payment is still open, because `showPage` has released
    // the order.
    expect(screen.payer.paying).toBe(false)
    await decide(true)
  }
  await paying
  await settled()
  expect([paid(), screen.ends.length]).toEqual([[payment], 1])
  // Neither the card's id nor anything with `demonstration` may turn up among the actions that the
  // backend has received.
  expect(JSON.stringify(backend.site.actions)).not.toMatch(/1501|demonstration/)
})

// In both rows, the end of the first payment is unknown: the cloud has no result, or can't be
// read. The second press must then ask before it goes on, so the count of opened pages stays at 1.
test.each([
  ['has said nothing', () => {}],
  ['can’t be asked', ({ cloud }: Phone) => vi.spyOn(cloud, 'get').mockRejectedValue(new Error('offline'))],
])('nobody pays anew unasked while the page of Apple Pay %s', async (_what, prepare) => {
  const phone = await rosa()
  const { browser, said, services } = phone
  services.cart.fillCart({ storeId: 111, lines: [aLine({ menuItemLevelId: 1_110_011 })] })
  const { payer } = await openPayScreen(services)
  void pay(services, payer, 'applePay')
  await phone.told()
  // Comes after the page has opened, so that the first payment starts undisturbed and only the
  // second press meets the trouble.
  prepare(phone)
  void pay(services, payer, 'applePay')
  await passTime(4_000)
  expect([said(), browser.opened.length]).toEqual([[expect.stringContaining('may have paid')], 1])
})

test('who pays on the page while the app is killed orders with it', async () => {
  const phone = await rosa()
  // Doesn't wait for `pay`, so that a test can act while the payment is open. The screen's `ends`
  // show later whether the order went through.
  const order = async ({ services }: Phone) => {
    services.cart.fillCart({ storeId: 111, lines: [aLine({ menuItemLevelId: 1_110_011 })] })
    const screen = await openPayScreen(services)
    void pay(services, screen.payer, 'applePay')
    return screen
  }
  await order(phone)
  await phone.told()
  // The killed app hears nothing of it.
  vi.spyOn(phone.services.orderSending, 'addOrder').mockReturnValue(new Promise(() => {}))
  const next = await startPhone(phone.backend, scriptedDisk(new Map(phone.disk.values)))
  next.services.loading.reach('drawn')
  await next.services.customer.retrieve()
  // The payment is agreed to before the second phone orders, so its result is waiting by then.
  // That order has to use it: no page opens, nothing is said, and 340 is paid once.
  await phone.decide(true)
  const { browser, paid, said } = await open(next)
  const { ends } = await order(next)
  await passTime(4_000)
  expect([paid(), ends.length, browser.opened, said()]).toEqual([['Apple Pay: 340'], 1, [], []])
})

/** Opens the form for a new card, and fills it in. */
async function newCard() {
  const phone = await rosa()
  const ctrl = new NewJudopayCardCtrl(phone.services, await visit(phone.services, 'app.payment-judopay-add'))
  await ctrl.open('')
  await settled()
  Object.assign(ctrl.billing.details, { address1: '4 Sidings Row', postcode: 'LS1 4DY' })
  // Queues a single answer: the first check is declined, and a later one gets the vault's usual
  // answer.
  phone.cardVault.checks.push({ result: 'Declined' })
  const known = () => personAt(phone.backend.site, 'Rosa').cards.judopay!
  return { ...phone, ctrl, known, navigation: phone.services.navigation }
}

test('a new card is checked with the bill, and saved once although the answer was lost', async () => {
  const { backend, cardVault, ctrl, known, navigation } = await newCard()
  await ctrl.addCard()
  expect([ctrl.state.refusal, navigation.current?.name]).toEqual([
    'There was an error adding your card!',
    'app.payment-judopay-add',
  ])

  const { site } = backend
  // Stores the card before it throws, so the backend has it but the app never hears so. The
  // controller then finds two cards where there was one, and takes the card as saved.
  vi.spyOn(site.judopay, 'save').mockImplementation(({ cards }, id) => {
    cards.judopay = [...cards.judopay!, { id, brand: 'visa', last4: '1111' }]
    throw new Error('lost')
  })
  provoked(/lost/)
  await ctrl.addCard()
  await settled()
  expect([known().length, navigation.current?.name]).toEqual([2, 'app.payment-judopay'])
  // The amount is the outlet's `preAuthAmount` in major units, not the price of anything.
  expect(cardVault.requests.at(-1)!.request).toMatchObject({
    amount: 1,
    currency: 'GBP',
    phoneCountryCode: '44',
    mobileNumber: '07700900150',
    billingAddress: { countryCode: 826, postcode: 'LS1 4DY', town: '' },
  })
})

test('what the bill lacks is said before anything is sent', async () => {
  const { backend, ctrl, said } = await newCard()
  // An empty postcode makes `billing.check` return nothing, so `addCard` shows the problem as a
  // toast and never gets to `save`.
  ctrl.billing.details.postcode = ''
  await ctrl.addCard()
  expect([ctrl.billing.state.problem?.field, said()]).toEqual([
    'postcode',
    ['Please enter billing postcode.'],
  ])
  expect(backend.requestsTo('getPreAuthReferenceToApplePay')).toEqual([])
})
