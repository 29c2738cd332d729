/*
 * Runs top-ups from the tap to the credit against a test backend, then checks what was sent, what
 * people were shown and which balance is left. Maya's saved card is charged through the backend at
 * once, while Élodie pays on a provider's page whose outcome `decide` sets. A test of the page
 * therefore starts `buy` without awaiting it, waits for the page to open, sets the outcome and
 * only then awaits the end. `restart` puts another phone on the same backend and disk, where
 * `resume` takes up what the first one left.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { startBackend, type TestBackend } from '../../../testing/backend'
import { settled } from '../../../testing/clock'
import { startPhone, startSignedIn } from '../../../testing/phone'
import { weakLine } from '../../../testing/weakLine'
import type { CardLibrary } from '../../platform/platform'
import { Lifetime } from '../../foundation/screens/Lifetime'
import type { Credit, Purchase } from './purchase'

type Phone = Awaited<ReturnType<typeof startPhone>>

/** A top-up as somebody taps it at their site. */
const purchase = ({ services }: Phone, method = 'pm_maya_visa'): Purchase<Credit> => ({
  amount: 1000,
  method,
  store: services.stores.siteStore,
  buys: 'credit',
  life: new Lifetime(),
})

/**
 * Counts requests by the end of their URL, so `buyCredit` finds `/customer/buyCredit`. Requests
 * that a fault has refused or left without an answer count as well, which is how a second charge
 * would show.
 */
const sent = ({ requests }: TestBackend, path: string) =>
  requests.filter(({ url }) => url.endsWith(`/${path}`)).length

/** Loads on the phone what a top-up needs. */
async function open(phone: Phone): Promise<Phone> {
  const { buildings, credit, paymentProvider, stores } = phone.services
  await Promise.all([buildings.refresh(), stores.list(), credit.refreshBalance()])
  // `buy` reads the selected provider at the tap, so one has to be chosen before a test may buy.
  paymentProvider.choosePaymentProvider()
  return phone
}

async function restart({ backend, disk }: Phone): Promise<Phone> {
  // Nothing in memory is carried over, only the backend and the disk. The first phone isn't
  // stopped here, so the result can stand for an app opened again after it was killed, or for a
  // second tab beside the first.
  const phone = await startPhone(backend, disk)
  phone.services.loading.reach('drawn')
  await phone.services.customer.retrieve()
  return open(phone)
}

const balance = ({ services }: Phone) => services.credit.state.balance

const maya = async () => open(await startSignedIn())

/** Élodie's phone at a site whose provider has a page of its own. */
const elodie = async () => open(await startSignedIn('session-of-elodie'))

/** Ends the payment on the provider's page. */
async function decide({ backend, opened }: { backend: TestBackend; opened: string[] }, status: string) {
  // The order's id is in the address of the page opened last, so a page must have opened before.
  // The base only serves to parse an address that is relative.
  const orderId = new URL(opened.at(-1)!, 'https://site.test').searchParams.get('of')!
  await backend.cloud.set(`multisafepayPayments/${orderId}`, { orderId, financialStatus: status })
}

test('ten taps charge once, and the credit is there', async () => {
  const phone = await maya()
  const { topUps } = phone.services
  const before = balance(phone)!
  // `buy` sets `charging` before its first await. The first of the ten calls takes it, and the
  // other nine find it set and end as `refused` without a request.
  const ends = await Promise.all(Array.from({ length: 10 }, () => topUps.buy(purchase(phone))))
  expect(ends.filter((end) => end === 'bought')).toHaveLength(1)
  expect([sent(phone.backend, 'buyCredit'), sent(phone.backend, 'addCreditAmount')]).toEqual([1, 1])
  expect(balance(phone)).toBe(before + 1000)
  // The balance is fetched anew, to show that the sum added on the phone and the one the backend
  // holds agree, and that the 1000 isn't counted twice.
  await phone.services.credit.refreshBalance()
  expect(balance(phone)).toBe(before + 1000)
})

// A refusal with a message is certain, so nothing was taken. A 500, no network or an empty body
// leaves the charge in doubt. Once `buyCredit` has succeeded and only `addCreditAmount` fails,
// people are told that they have paid. In all six cases the failing request is sent once and the
// balance stays.
test.each([
  ['refused', 'buyCredit', { kind: 'refused', status: 200, body: { message: 'No funds' } }, 'No funds'],
  ['unknown', 'buyCredit', { kind: 'refused', status: 500 }, 'may have been charged'],
  ['unknown', 'buyCredit', { kind: 'offline' }, 'may have been charged'],
  ['unknown', 'buyCredit', { kind: 'refused', status: 200, body: {} }, 'may have been charged'],
  ['unknown', 'addCreditAmount', { kind: 'offline' }, 'You have paid'],
  ['unknown', 'addCreditAmount', { kind: 'malformed' }, 'You have paid'],
] as const)('%s when %s answers with %o', async (end, path, fault, words) => {
  const phone = await maya()
  const before = balance(phone)
  phone.backend.faults.set(`/customer/${path}`, fault)
  expect(await phone.services.topUps.buy(purchase(phone))).toBe(end)
  expect(JSON.stringify(phone.shown)).toContain(words)
  expect([sent(phone.backend, path), balance(phone)]).toEqual([1, before])
})

test('what is paid into a badge is the badge’s, and not the app’s credit', async () => {
  const phone = await open(await startSignedIn('session-of-kai'))
  const { badgePay, topUps } = phone.services
  await badgePay.refresh()
  const staff = badgePay.state.badges[0]!
  const before = balance(phone)
  expect(await topUps.buy({ ...purchase(phone, 'pm_kai_visa'), buys: staff })).toBe('bought')
  // `staff` is the badge as it was before the purchase. The comparison holds only if the service
  // puts a new badge into its state; changing this object in place would raise both sides by 1000.
  expect([badgePay.state.badges[0]!.amount, balance(phone)]).toEqual([staff.amount + 1000, before])
  expect([sent(phone.backend, 'buyCredit'), sent(phone.backend, 'addCreditAmount')]).toEqual([0, 0])
  await badgePay.refresh()
  expect(badgePay.state.badges[0]!.amount).toBe(staff.amount + 1000)
})

test('the app was killed while the charge was sent: people are told, and nothing is sent again', async () => {
  const phone = await maya()
  // The request reaches the backend and is counted, but no answer comes, so `buy` never ends on
  // this phone and isn't awaited.
  phone.backend.faults.set('/customer/buyCredit', { kind: 'silent' })
  void phone.services.topUps.buy(purchase(phone))
  await vi.waitFor(() => expect(sent(phone.backend, 'buyCredit')).toBe(1))
  const later = await restart(phone)
  await later.services.topUps.resume()
  expect(later.shown).toMatchObject([
    { title: 'No answer yet', message: expect.stringContaining('card may have been charged') as string },
  ])
  // A second visit must neither repeat the message nor send the charge: both counts stay at 1.
  await later.services.topUps.resume()
  expect([later.shown.length, sent(phone.backend, 'buyCredit')]).toEqual([1, 1])
})

test('nobody waits for a payment whose page never opened', async () => {
  const phone = await elodie()
  const { topUps } = phone.services
  const end = topUps.buy(purchase(phone))
  // `awaited` is set when `release` frees the charge buttons. The page is kept shut only after
  // that, so that the null below shows `buy` clearing it.
  await vi.waitFor(() => expect(topUps.state.awaited).not.toBe(null))
  phone.browser.stayShut()
  expect([await end, topUps.state.awaited]).toEqual(['refused', null])
})

test('paid on the provider’s page and heard of twice, after the wallet was left: credited once', async () => {
  const phone = await elodie()
  const { backend, services } = phone
  const { topUps } = services
  const what = purchase(phone)
  const end = topUps.buy(what)
  await vi.waitFor(() => expect(phone.browser.opened).toHaveLength(1))
  await vi.waitFor(() => expect(topUps.state).toEqual({ charging: null, awaited: what }))
  // Ends the life of the screen's frame, not the purchase, which has to go on to `bought`.
  what.life.end()
  await decide({ backend, opened: phone.browser.opened }, 'in-progress')
  await decide({ backend, opened: phone.browser.opened }, 'completed')
  // Coming back from the page and opening the wallet are both occasions to hear of the payment.
  // They follow closely on its completion, and still `saveTransaction` and `buyCredit` may go out
  // just once.
  phone.browser.leave()
  services.events.emit('walletOpened')
  expect([await end, topUps.state.awaited]).toEqual(['bought', null])
  await topUps.resume()
  expect(balance(phone)).toBe(1000)
  expect([sent(backend, 'saveTransaction'), sent(backend, 'buyCredit')]).toEqual([1, 1])
})

test('paid after the app was killed: the credit comes at the next visit of the wallet, after a weekend', async () => {
  const backend = startBackend()
  const { backend: mortal, line } = weakLine(backend)
  const phone = await open(await startSignedIn('session-of-elodie', mortal))
  void phone.services.topUps.buy(purchase(phone))
  await vi.waitFor(() => expect(phone.browser.opened).toHaveLength(1))
  // The clock jumps three days, 3 × 86,400,000 ms, before the restart, so `resume` looks for notes
  // with a date that much later. The note must still be found.
  vi.useFakeTimers({ now: Date.now() + 3 * 86_400_000, toFake: ['Date', 'setTimeout', 'clearTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
  await settled()
  // Cuts the first phone off from the backend, or it could credit the payment itself. The later
  // phone gets the backend without this line.
  line.isAlive = false
  const later = await restart({ ...phone, backend })
  await later.services.topUps.resume()
  expect([later.shown, balance(later)]).toEqual([[], 0])

  later.backend.faults.set('/multisafePay/saveTransaction', { kind: 'offline' })
  await decide({ backend: later.backend, opened: phone.browser.opened }, 'completed')
  // Two visits at once: the one that comes second finds the note awaited and leaves it alone. One
  // message and one `buyCredit` prove it.
  const visits = [1, 2].map(() => later.services.topUps.resume())
  await settled()
  expect([later.shown, balance(later)]).toMatchObject([
    [{ message: expect.stringContaining('checking your payment') as string }],
    0,
  ])
  later.backend.faults.clear()
  await vi.advanceTimersByTimeAsync(5_000)
  await Promise.all(visits)
  expect([sent(later.backend, 'buyCredit'), balance(later)]).toEqual([1, 1000])
})

test.each([['the wallet was open there before'], ['the first tab sleeps meanwhile']])(
  'paid on the provider’s page with a second tab open, and %s: credited once',
  async (how) => {
    const phone = await elodie()
    const { backend, browser, services } = phone
    const end = services.topUps.buy(purchase(phone))
    await vi.waitFor(() => expect(browser.opened).toHaveLength(1))
    await settled()
    const other = await restart(phone)
    // The title chooses the branch, so rewording "sleeps" in the table would change what is
    // tested.
    const isAsleep = how.includes('sleeps')
    // The first tab's request takes 300 ms, so the second tab resumes while the first is still
    // busy with the same payment. In the other case the second has looked before anybody paid, and
    // looks again once the first is through.
    if (isAsleep) backend.faults.set('/multisafePay/saveTransaction', { kind: 'late', milliseconds: 300 })
    else await other.services.topUps.resume()
    await decide({ backend, opened: browser.opened }, 'completed')
    await vi.waitFor(() => expect(sent(backend, 'saveTransaction')).toBe(1))
    backend.faults.clear()
    if (!isAsleep) await end
    await other.services.topUps.resume()
    expect([await end, sent(backend, 'buyCredit'), sent(backend, 'addCreditAmount')]).toEqual([
      'bought',
      1,
      1,
    ])
  },
)

test.each([
  ['cancelled', 'Payment cancelled'],
  ['declined', 'Payment Failed'],
  ['expired', 'Payment Failed'],
])('%s on the provider’s page: “%s”, and nothing is bought', async (status, words) => {
  const phone = await elodie()
  const end = phone.services.topUps.buy(purchase(phone))
  await vi.waitFor(() => expect(phone.browser.opened).toHaveLength(1))
  await decide({ backend: phone.backend, opened: phone.browser.opened }, status)
  expect(await end).toBe('refused')
  expect(phone.shown.map(({ message }) => message)).toEqual([words])
  expect([phone.browser.closed.length, sent(phone.backend, 'buyCredit')]).toEqual([1, 0])
})

const paid = expect.stringContaining('You have paid') as string
const mayBePaid = expect.stringContaining('may have gone through') as string

// The last column is the balance after the next visit, with the fault gone. If only saving the
// payment failed, that visit brings the 1000. Once `buyCredit` has been sent, the balance stays at
// 0, as the purchase isn't sent again.
test.each([
  ['multisafePay/saveTransaction', { success: false }, mayBePaid, 1000],
  ['customer/buyCredit', { successful: false }, paid, 0],
  ['customer/buyCredit', {}, paid, 0],
  ['customer/addCreditAmount', { success: false }, paid, 0],
])(
  'paid on the provider’s page, and %s answers %o: nobody is asked to pay again',
  async (path, body, words, credited) => {
    const phone = await elodie()
    const { backend, browser, services, shown } = phone
    backend.faults.set(`/${path}`, { kind: 'refused', status: 200, body })
    const end = services.topUps.buy(purchase(phone))
    await vi.waitFor(() => expect(browser.opened).toHaveLength(1))
    await decide({ backend, opened: browser.opened }, 'completed')
    expect([await end, shown]).toMatchObject(['unknown', [{ message: words }]])
    backend.faults.clear()
    await services.topUps.resume()
    expect(balance(phone)).toBe(credited)
  },
)

test('nobody is asked to pay for somebody who has signed out while the way to pay was fetched', async () => {
  const phone = await elodie()
  const end = phone.services.topUps.buy(purchase(phone))
  // `buy` is still waiting for its modules here. The log-out empties `charging`, and `buy`
  // compares it with its own purchase before it charges, so no page opens.
  phone.services.events.emit('userLogOut')
  // If `buy` hung, `settled` would win the race and the test would fail at once instead of running
  // into its time limit.
  expect([await Promise.race([end, settled()]), phone.browser.opened]).toEqual(['refused', []])
})

test('credit that the backend confirms in words alone has come', async () => {
  const phone = await elodie()
  const { backend, browser, services, shown } = phone
  // There is no `success` field here. Only the message speaks for the credit, whereas `success:
  // false` in the table above counts as a failure.
  const body = { message: 'Your credit is there' }
  backend.faults.set('/customer/addCreditAmount', { kind: 'refused', status: 200, body })
  const end = services.topUps.buy(purchase(phone))
  await vi.waitFor(() => expect(browser.opened).toHaveLength(1))
  await decide({ backend, opened: browser.opened }, 'completed')
  expect([await end, shown]).toEqual(['bought', []])
})

test('whoever still pays when nobody waits any longer gets their credit, too', async () => {
  const phone = await elodie()
  // The clock is replaced before `buy`, since timers already set on the real one wouldn't move
  // when the test advances time.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] })
  try {
    const end = phone.services.topUps.buy(purchase(phone))
    await vi.waitFor(() => expect(phone.browser.opened).toHaveLength(1))
    await vi.advanceTimersByTimeAsync(301_000)
    // The last questions may still be on their way on a busy machine.
    await settled()
    // After 301 seconds the app has stopped asking: another minute adds no request. Leaving the
    // page later must make it look once more, or the late payment would stay without credit.
    const asked = phone.backend.requests.length
    await vi.advanceTimersByTimeAsync(60_000)
    expect(phone.backend.requests).toHaveLength(asked)
    await decide({ backend: phone.backend, opened: phone.browser.opened }, 'completed')
    phone.browser.leave()
    expect(await end).toBe('bought')
  } finally {
    vi.useRealTimers()
  }
})

test('a page that is closed without a payment ends the wait in time, silently', async () => {
  const phone = await elodie()
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] })
  try {
    const end = phone.services.topUps.buy(purchase(phone))
    await vi.waitFor(() => expect(phone.browser.opened).toHaveLength(1))
    phone.browser.leave()
    await vi.advanceTimersByTimeAsync(301_000)
    // Nobody is told anything, as closing the page without paying is the customer's own choice.
    expect([await end, phone.shown]).toEqual(['refused', []])
  } finally {
    vi.useRealTimers()
  }
})

test('what somebody has paid whose session ended isn’t credited to the next customer, but to them', async () => {
  const phone = await elodie()
  const { backend, browser, services, shown } = phone
  const signIn = async (token: string) => {
    await services.session.begin(token, 'password')
    await services.customer.retrieve()
    await open(phone)
    await services.topUps.resume()
  }
  const end = services.topUps.buy(purchase(phone))
  await vi.waitFor(() => expect(browser.opened).toHaveLength(1))
  // The session stays open at the backend, so that it can be taken up again.
  backend.faults.set('/api/logout', { kind: 'offline' })
  await services.session.endSession('invalidTokenConfirmed')
  await decide({ backend, opened: browser.opened }, 'completed')
  expect(await end).toBe('refused')
  await signIn('session-of-maya')
  // Maya's visit must not even save the payment, let alone buy with it. The note has to outlast
  // her session untouched, so that Élodie's next visit finds it and brings her 1000.
  expect([sent(backend, 'saveTransaction'), sent(backend, 'buyCredit'), shown]).toEqual([0, 0, []])
  await signIn('session-of-elodie')
  expect([sent(backend, 'buyCredit'), balance(phone)]).toEqual([1, 1000])
})

test.each<[string, object]>([
  ['declines', { error: { message: 'Card declined' } }],
  ['says nothing', {}],
])('a bank that %s once the customer has signed out says it to nobody else', async (_what, answer) => {
  const phone = await maya()
  const { backend, cards, services, shown } = phone
  const body = { requires_action: true, payment_intent_client_secret: 'secret' }
  backend.faults.set('/customer/buyCredit', { kind: 'refused', status: 200, body })
  let tell = (_answer: object) => {}
  // `tell` does nothing until this mock is called and hands over its `resolve`. The test waits for
  // that call before it answers, or the bank's answer would be lost.
  const handleCardPayment = vi.fn(() => new Promise((resolve) => (tell = resolve)))
  vi.spyOn(cards, 'open').mockResolvedValue({ handleCardPayment } as unknown as CardLibrary)
  const end = services.topUps.buy(purchase(phone))
  await vi.waitFor(() => expect(handleCardPayment).toHaveBeenCalled())
  await services.session.endSession('menu')
  tell(answer)
  // The end is `unknown` even when the bank declines, and the message is held back because another
  // customer may be looking at the phone.
  expect([await end, shown]).toEqual(['unknown', []])
})

test('a session that ends while the payment is saved leaves no word for the next customer', async () => {
  const phone = await elodie()
  const { backend, browser, services, shown } = phone
  backend.faults.set('/multisafePay/saveTransaction', { kind: 'late', milliseconds: 1_000 })
  const end = services.topUps.buy(purchase(phone))
  await vi.waitFor(() => expect(browser.opened).toHaveLength(1))
  await decide({ backend, opened: browser.opened }, 'completed')
  // The request is on its way, and its answer takes a second. The session thus ends between the
  // payment and the credit.
  await vi.waitFor(() => expect(sent(backend, 'saveTransaction')).toBe(1))
  await services.session.endSession('menu')
  expect([await end, shown]).toEqual(['refused', []])
})
