/*
 * Plays lunches and top-ups against a simulated browser and backend, and counts payments, orders,
 * pages and messages. The saved card 41 is charged directly, while applePay and a press without an
 * id open a page whose outcome the test settles with decide. Time is faked, so a test moves on
 * only by settled and wait.
 */
import { afterEach, beforeEach, expect, it, test, vi } from 'vitest'
import { settled, wait } from '../../../testing/clock'
import { startLunch } from '../../../testing/lunch'
import { openPayScreen } from '../../../testing/payScreen'
import { Lifetime } from '../../foundation/screens/Lifetime'

// Only dates, timeouts and intervals are faked; promises still resolve by themselves.
beforeEach(() =>
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] }),
)
afterEach(() => void vi.useRealTimers())

const card = { id: 41, brand: 'visa', last4: '4242', endDate: '1231' }
const start = () => startLunch('applePay', 241, { worldlineswiss: [card] })

test.each([
  ['a saved card', '41', 'visa 4242'],
  ['Apple Pay on its page', 'applePay', 'Worldline'],
])('%s pays lunch and a top-up, each once', async (_what, method, by) => {
  const { backend, browser, decide, ends, payer, press, services } = await start()
  const isPage = method !== '41'
  // Not awaited, because with a page the outcome comes only from decide further down.
  void press(method)
  await settled()
  if (isPage) {
    expect([browser.places, payer.paying]).toEqual([['tab'], false])
    await decide('paid')
  }
  expect([ends.length, browser.closed.length]).toEqual([1, isPage ? 1 : 0])

  const [store] = services.stores.getStores()
  const what = { amount: 2000, method, store: store!, buys: 'credit', life: new Lifetime() } as const
  const end = services.topUps.buy(what)
  await settled()
  if (isPage) await decide('paid')
  expect([await end, services.credit.state.balance]).toEqual(['bought', 2000])
  // The newest payment comes first: the top-up of 2000, then the lunch of 1650.
  expect(backend.site.statement.payments.map((payment) => [payment.by, payment.amount])).toEqual([
    [by, 2000],
    [by, 1650],
  ])
  expect(JSON.stringify(backend.site.actions)).not.toContain('token-of')
})

it('orders with the next press what was paid on a page that nobody waited for any more', async () => {
  const { browser, decide, ends, press, result } = await start()
  void press()
  await settled()
  browser.leave()
  // 310 seconds exceed the patience of 300 seconds in worldlineswissUpdates, so the wait is over
  // before the payment is decided.
  await wait(310_000)
  await decide('paid')
  // The result holds payments and then orders: one is paid, none has been ordered.
  expect([result(), ends]).toEqual([[1, 0], []])
  // Even a press on the card must use the earlier payment, so the counts of payments and pages
  // stay at one.
  await press('41')
  expect([result(), ends.length, browser.opened.length]).toEqual([[1, 1], 1, 1])
})

test.each([
  ['is still on the checkout', 310_000, 'You may have paid here already'],
  ['has just closed the page', 0, 'If you pay again, you pay twice'],
])(
  'asks once before who %s pays anew, while nobody tells of a payment',
  async (_who, milliseconds, words) => {
    const { answers, browser, press, said } = await start()
    void press()
    await settled()
    browser.leave()
    await wait(milliseconds)
    void press()
    await settled()
    // The set counts different pages, so showing the first one again doesn't count as a second.
    expect([said(), new Set(browser.opened).size]).toEqual([[expect.stringContaining(words)], 1])
    // The press before this had no such answer and opened nothing new; from here on the customer
    // agrees to pay again.
    answers.push('Pay again')
    void press()
    await settled()
    expect([said(), new Set(browser.opened).size]).toEqual([[expect.stringContaining(words)], 2])
  },
)

it('says that a card may have been charged when the answer names no payment', async () => {
  const { backend, press, said } = await start()
  // Success and a status without an id give no transaction, although money may have moved.
  const body = { success: true, status: 'CAPTURED' }
  backend.faults.set('/worldlineswiss/authorizeTransaction', { kind: 'refused', status: 200, body })
  await press('41')
  expect(said()).toEqual([expect.stringContaining('may have been charged')])
})

it('opens no other page before it is known what was paid on the first', async () => {
  const { backend, browser, decide, press, result, said } = await start()
  void press()
  await settled()
  backend.faults.set('/worldlineswiss/saveTransaction', { kind: 'offline' })
  await decide('paid')
  // Reading the messages also takes them away, so the next check sees only those that the
  // following press brings.
  said()
  await press()
  const asked = expect.stringContaining('You may have paid here already') as string
  expect([said(), browser.opened.length]).toEqual([[expect.stringContaining('an error'), asked], 1])
  backend.faults.clear()
  await press()
  expect([result(), browser.opened.length]).toEqual([[1, 1], 1])
})

it('says what was paid for an order that never left, and takes it once the basket is as it was', async () => {
  const { backend, decide, life, press, result, said, services } = await start()
  void press()
  await settled()
  backend.faults.set('/worldlineswiss/saveTransaction', { kind: 'offline' })
  await decide('paid')
  backend.faults.clear()
  // The pay screen ends before an order has left, so the payment must be found again from a newly
  // opened screen.
  life.end()
  const [line] = services.cart.state.lines
  // One more item changes the sum, so the 16.50 already paid no longer fits the basket. The press
  // must then say so and charge nothing.
  services.cart.incrementCartItem(line!.id)
  said()
  await press('applePay', (await openPayScreen(services)).payer)
  expect(said()).toEqual([expect.stringMatching(/^You’ve already paid .*16\.50/)])
  services.cart.decrementCartItem(line!.id)
  await press('applePay', (await openPayScreen(services)).payer)
  expect(result()).toEqual([1, 1])
})

it('pays once more with the same charge when its order is lost', async () => {
  const { backend, press, result } = await start()
  backend.site.mishap.next = 'lost'
  backend.faults.set('/trade/add', { kind: 'offline' })
  void press('41')
  await settled()
  await wait(5_000)
  await wait(5_000)
  await wait(5_000)
  await wait(5_000)
  await wait(5_000)
  expect(result()).toEqual([1, 0])
  backend.faults.clear()
  await press('41')
  // The second press brings the missing order while the number of payments stays at one.
  expect(result()).toEqual([1, 1])
})
