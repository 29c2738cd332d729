/*
 * Checks the codes that customers show at a till: how their text is built, what happens once the
 * till has answered, and how the employee's pass is opened. The text builders are tested with
 * plain tables, the rest on a simulated phone with a backend and a cloud store. What ties the
 * tests together is the difference between the plain code, such as 101_1, and the same code
 * followed by a card's id. The till answers under the plain one.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { passTime, settled } from '../../../testing/clock'
import { startSignedIn } from '../../../testing/phone'
import { personAt } from '../../../testing/people'
import type { Customer } from '../../customer/customer'
import { Lifetime } from '../../foundation/screens/Lifetime'
import { openTab } from '../../home/landing/openTab'
import { badgeSuffix, customerCodeOf, openCustomerCode } from './customerCode'
import { EmployeePass } from './EmployeePass'
import type { ShownCode } from './openCode'

const somebody = { id: 77, building: 5, employeeIdentifier: 'E123' } as unknown as Customer

// The code joins id and building, then the suffix if there is one. In the third row the
// customerUuid is used as it stands, and the suffix is left out.
test.each([
  [somebody, undefined, '77_5'],
  [somebody, 'pm_1', '77_5_pm_1'],
  [{ ...somebody, building: 0, customerUuid: '77_4' }, 'pm_1', '77_4'],
  [null, undefined, ''],
])('the code of %o paying with %s is %s', (customer, suffix, code) => {
  expect(customerCodeOf(customer, suffix)).toBe(code)
})

// Mode 2 puts the customer's id, 77, at the end; the other modes here use the employee's
// identifier. A mode of 0 gives way to the outlet's, so 0 with 2 ends in 77, while the badge's own
// 1 outranks the outlet's 2.
test.each([
  [undefined, undefined, 'QRVSPT-4-E123'],
  [2, undefined, 'QRVSPT-4-77'],
  [0, 2, 'QRVSPT-4-77'],
  [1, 2, 'QRVSPT-4-E123'],
])('a badge of entry mode %s, at an outlet of %s, is %s', (entryMode, atOutlet, suffix) => {
  // The badge names tender 3, so the mode 2 of tender 9 must not count; the first row would end in
  // 77 if it did.
  const tenders = [
    { id: 9, entryMode: 2 },
    { id: 3, entryMode: atOutlet },
  ]
  const stores = { getStores: () => [{ linkedStorePaymentTenders: tenders }] }
  const badge = { entryMode, paymentProviderId: 4, storePaymentTenderId: 3 }
  expect(badgeSuffix({ customer: { load: () => somebody }, stores } as never, badge)).toBe(suffix)
})

test('the till’s order opens for whoever shows their code, by the plain code, also when a card pays', async () => {
  const { backend, brightness, opened, services } = await startSignedIn()
  // Just these timers are faked, so that passTime can drive them while the rest of the clock runs
  // on.
  vi.useFakeTimers({ toFake: ['setTimeout', 'setInterval', 'clearInterval'] })
  onTestFinished(() => void vi.useRealTimers())
  const life = new Lifetime()
  // Not awaited yet, as the code has to be looked at while it is being shown.
  const showing = openCustomerCode(services, life, { suffix: 'pm_maya_visa' })
  await settled()
  expect((opened[0]!.props.code as ShownCode).text).toBe('101_1_pm_maya_visa')
  await showing
  // Plays the till, which writes its order under the code without the card's suffix.
  await backend.cloud.set('customerEposCodes/101_1', { tradeId: 77 })
  await passTime(1_000)
  expect(services.navigation.current).toMatchObject({ name: 'app.latest-order', params: { orderId: 77 } })
  // The answer is removed once used, so the same order doesn't open again at the next showing.
  expect(await backend.cloud.get('customerEposCodes/101_1')).toBeNull()
  // The code must not turn up among the recorded actions.
  expect(JSON.stringify(backend.site.actions)).not.toContain('101_1')
  // The screen isn't left at a brightness of 1 after the code has closed.
  expect(brightness.brightness).not.toBe(1)
})

test('on the landing screen, people choose whether a card pays at the till, and which', async () => {
  const { answers, backend, opened, services } = await startSignedIn()
  const { customer, defaultPayment, savedCards } = services
  const maya = personAt(backend.site, 'Maya')
  maya.cards.card = [...maya.cards.card!, { id: 'pm_2', card: { last4: '8210' } }]
  await savedCards.refreshAll()
  void openTab(services, new Lifetime(), { id: 'customerQrCode', title: 'PAY', icon: 'qrCode' })
  await settled()
  const { cards, ...code } = opened[0]!.props.code as ShownCode
  // Reads the property anew at each call, since the text has to follow the choice of card while
  // the code is open.
  const text = () => (opened[0]!.props.code as ShownCode).text
  expect([code.title, text()]).toEqual(['Customer QR code', '101_1_pm_maya_visa'])
  answers.push('pm_2')
  await cards!.choose(new Lifetime())
  await settled()
  // The choice changes the code on show and the stored default together.
  expect([text(), defaultPayment.getDefaultPaymentStored()]).toEqual(['101_1_pm_2', 'pm_2'])
  cards!.payInApp(true)
  // Paying in the app takes the card's id off the code.
  expect([text(), customer.load()?.payWithAppOnDevice]).toEqual(['101_1', true])
})

test('an employee’s badge goes to the wallet of an iPhone, once for two taps', async () => {
  const { backend, browser, services, shown } = await startSignedIn('session-of-kai')
  const pass = new EmployeePass(services)
  // The outlets aren't listed yet, so no tender is known; listing them is enough to bring the
  // offer.
  expect(pass.isOffered).toBe(false)
  await services.stores.list()
  expect(pass.isOffered).toBe(true)
  services.paymentProvider.state.selectedPaymentProvider = 11
  expect(pass.isOffered).toBe(false)
  const path = '/customer/badgeAppleWalletPass'
  const reply = (body: object) => backend.faults.set(path, { kind: 'refused', status: 200, body })
  // Has both an address and bytes, so the address is the one to open.
  reply({ success: true, passUrl: 'https://pass.test', passBase64: 'AAAA' })
  await Promise.all([pass.open(), pass.open()])
  expect(browser.opened).toHaveLength(1)
  expect(backend.requestsTo(path)).toHaveLength(1)
  // Success without any pass gets the general message, while the refusal after it shows the
  // backend's own words.
  reply({ success: true })
  await pass.open()
  reply({ success: false, message: 'No badge' })
  await pass.open()
  // Bytes alone need a blob address, which this browser can't reach, so a message appears instead
  // of a page.
  browser.reachesPages = false
  reply({ success: true, passBase64: 'AAAA' })
  await pass.open()
  expect(shown.map(({ message }) => message)).toEqual([
    expect.stringMatching(/couldn't create/),
    'No badge',
    expect.stringMatching(/in this app yet/),
  ])
  // Still the one page from the double tap: none of the three later attempts opened anything.
  expect(browser.opened).toHaveLength(1)
})
