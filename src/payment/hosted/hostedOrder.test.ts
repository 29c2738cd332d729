/*
 * Checks that an order paid on a provider's page goes through once, whatever happens between the
 * press and the result: repeated presses, a changed basket, a left screen, silence or a new
 * customer. `startLunch` sets up a basket with its pay screen, `press` starts a payment, `decide`
 * settles the page, and the fake clock moves by `wait`. `said()` hands out the messages since its
 * last call, so a bare call drops earlier ones. An answer has to be pushed before the press that
 * raises its question. One paid order makes `result()` [1, 1].
 */
import { afterEach, beforeEach, expect, it, test, vi } from 'vitest'
import { settled, wait } from '../../../testing/clock'
import { startLunch } from '../../../testing/lunch'
import { openPayScreen } from '../../../testing/payScreen'
import type { Services } from '../../foundation/services'
import { orderReplyIn } from './hostedOrder'

// Only the clock and the timers are faked. Promises still settle by themselves, which the awaits
// between the steps depend on.
beforeEach(() =>
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] }),
)
afterEach(() => void vi.useRealTimers())

const created = expect.stringContaining('Thank you for ordering') as string
const mayHavePaid = expect.stringContaining('If you pay again, you pay twice') as string

it('orders what was paid on the page, and frees the screen meanwhile', async () => {
  const { browser, decide, ends, payer, press, result, said } = await startLunch()
  // Ten presses at once may open one page only. `paying` is already false again while that page is
  // awaited.
  await Promise.all(Array.from({ length: 10 }, () => press()))
  expect([browser.opened.length, browser.places, payer.paying]).toEqual([1, ['system'], false])
  said()
  // Reopening adds a second entry to `opened` and closes nothing. Both entries have to be closed
  // once the payment is known.
  payer.reopen!()
  expect(browser.opened).toHaveLength(2)
  expect(browser.closed).toEqual([])
  await decide('paid')
  await wait(6_000)
  expect([result(), ends.length, said()]).toEqual([[1, 1], 1, [created]])
  expect(browser.closed).toEqual(browser.opened)
})

test.each(['declined', 'cancelled'] as const)(
  '%s on the page: the basket stays, and pay works',
  async (end) => {
    const { decide, ends, payer, press, result, said, services } = await startLunch()
    await press()
    await decide(end)
    expect([result(), ends, said(), payer.paying]).toEqual([[0, 0], [], ['The payment was refused'], false])
    // The basket has to survive the refusal, or the second press would have nothing to order.
    expect(services.cart.state.lines).toHaveLength(1)
    await press()
    await decide('paid')
    expect([result(), ends.length]).toEqual([[1, 1], 1])
  },
)

it('asks before anybody pays anew while a page is awaited, and shows that page to whoever doesn’t', async () => {
  const { browser, decide, ends, payer, press, result, said } = await startLunch()
  await press()
  // No answer was pushed, so the question isn't agreed to. The set has size 1 because whatever is
  // shown again is the same page.
  await press()
  expect([said(), payer.paying, new Set(browser.opened).size]).toEqual([[mayHavePaid], false, 1])
  await decide('paid')
  expect([result(), ends.length]).toEqual([[1, 1], 1])
})

test.each<[what: string, change: (cart: Services['cart']) => void]>([
  ['another time', (cart) => cart.wish({ time: Date.now() + 7_200_000 })],
  ['one dish more', (cart) => cart.incrementCartItem(cart.state.lines[0]!.id)],
])('nothing opens the awaited page any more once people want %s', async (_what, change) => {
  const { payer, press, services } = await startLunch()
  await press()
  expect(payer.reopen).toBeDefined()
  change(services.cart)
  // The payment is still awaited, since it may yet be paid, but its page no longer fits the basket
  // and can't be reopened.
  expect([payer.isAwaited, payer.reopen]).toEqual([true, undefined])
})

it('asks whoever has left the screen before they pay anew', async () => {
  const { browser, life, press, said, services } = await startLunch()
  await press()
  life.end()
  // A new pay screen on the same services: the question must come from what they remember, not
  // from the screen that has ended.
  const { payer } = await openPayScreen(services)
  await press('multisafepay', payer)
  expect([said(), browser.opened.length, payer.paying]).toEqual([[mayHavePaid], 1, false])
})

const pages = [
  ['multisafepay', 31],
  ['worldlineblue', 201],
  ['applePay', 241],
] as const

test.each(pages)('%s at %i: a page that never opened is no reason to ask', async (method, storeId) => {
  const { browser, decide, payer, press, result, said } = await startLunch(method, storeId)
  void press()
  await settled()
  browser.stayShut()
  await settled()
  expect([payer.paying, payer.isAwaited]).toEqual([false, false])
  void press()
  await settled()
  // No question was asked, and the second press got a page of its own instead of the one that
  // stayed shut.
  expect([said(), new Set(browser.opened).size]).toEqual([[], 2])
  await decide('paid')
  expect(result()).toEqual([1, 1])
})

test.each(pages)('%s at %i: an earlier page that did open still is', async (method, storeId) => {
  const { answers, browser, life, press, said, services } = await startLunch(method, storeId)
  void press()
  await settled()
  life.end()
  const { payer } = await openPayScreen(services)
  answers.push('Pay again')
  void press(method, payer)
  await settled()
  // Only the second page stays shut. The first did open and may have been paid, so forgetting the
  // second must not forget the first as well.
  browser.stayShut()
  await settled()
  said()
  void press(method, payer)
  await settled()
  expect(said()).toEqual([mayHavePaid])
})

it('takes no other order at the outlet for the one whose page was left', async () => {
  const { decide, life, press, result, services } = await startLunch()
  const { cart } = services
  const first = { ...cart.state }
  const order = async () => {
    await press('multisafepay', (await openPayScreen(services)).payer)
    await decide('paid')
  }
  await press()
  life.end()
  // Same outlet and same dishes, but a basket begun anew: likeness alone must not make it the
  // order whose page was left. Both are paid in the end, hence [2, 2].
  cart.begin({ storeId: first.storeId, lines: first.lines, isKept: true })
  await order()
  cart.begin(first)
  await order()
  expect(result()).toEqual([2, 2])
})

it('takes the question away once the order is there', async () => {
  const { browser, decide, press, result, services } = await startLunch()
  await press()
  const ask = vi.spyOn(services.notices, 'confirm')
  // The question stays open until `until` settles, then counts as a no. Were `until` never to
  // settle, `pressed` would hang.
  ask.mockImplementation(async (_message, _title, _answers, until) => until!.then(() => false))
  const pressed = press()
  await settled()
  await decide('paid')
  await pressed
  expect([ask.mock.calls.length, result(), browser.opened.length]).toEqual([1, [1, 1], 1])
})

it('closes the page in the app for whoever pays anew, and orders what was paid on it', async () => {
  const { answers, browser, decide, ends, payer, press, result, said } = await startLunch(
    'worldlineblue',
    201,
  )
  await press()
  expect([browser.places, payer.paying]).toEqual([['tab'], false])
  answers.push('Pay again')
  await press()
  expect(browser.closed).toEqual([browser.opened[0]])
  // Pays on page 0, the one already closed by the second press. Its order must still arrive, and
  // no further page may be closed.
  await decide('paid', 0)
  expect([result(), ends.length, said(), browser.closed.length]).toEqual([
    [1, 1],
    1,
    [mayHavePaid, created],
    1,
  ])
})

it('tells once that nobody has paid in time', async () => {
  const { answers, browser, ends, payer, press, result, said } = await startLunch()
  await press()
  await wait(280_000)
  answers.push('Pay again')
  await press()
  // 560 seconds after the first page but 280 after the second: the first ends without a word, and
  // the second can still be reopened. At 310 seconds the second reports the timeout, once.
  await wait(280_000)
  expect([said(), payer.reopen !== undefined]).toEqual([[mayHavePaid], true])
  await wait(30_000)
  expect([said(), result(), ends]).toEqual([[expect.stringContaining('timed out')], [0, 0], []])
  expect(payer.reopen).toBeUndefined()
  // The customer's bank may still report the payment.
  await press()
  expect([said(), browser.opened.length]).toEqual([[mayHavePaid], 2])
})

it('finds the order when only the last question is answered', async () => {
  const { backend, decide, ends, press } = await startLunch()
  // Silences the live updates for the whole test. The query and the status request fail too, so
  // nothing can be heard for 250 seconds; only those two work again afterwards.
  vi.spyOn(backend.cloud, 'watchQuery').mockReturnValue(() => {})
  const unreachable = vi.spyOn(backend.cloud, 'query').mockRejectedValue(new Error('offline'))
  await press()
  backend.faults.set('/trade/getPaymentStatus', { kind: 'offline' })
  await decide('paid')
  await wait(250_000)
  expect(ends).toEqual([])
  backend.faults.clear()
  unreachable.mockRestore()
  await wait(60_000)
  expect(ends).toHaveLength(1)
})

it('opens no page without a network, or for an order that the backend doesn’t have', async () => {
  const { backend, browser, payer, network, press, said } = await startLunch()
  network.switchTo(false)
  await press()
  network.switchTo(true)
  const save = '/trade/saveOrderDetail'
  // A reply of status 200 with `success: false` counts as not saved, just like no connection or a
  // malformed reply. All three give the same message.
  const faults = [
    [save, { kind: 'offline' }],
    [save, { kind: 'malformed' }],
    [save, { kind: 'refused', status: 200, body: { success: false } }],
    ['/multisafePay/fetchMultisafePayCredentials', { kind: 'offline' }],
  ] as const
  for (const [path, fault] of faults) {
    backend.faults.set(path, fault)
    await press()
  }
  const notSaved = 'Error while saving order. Please try again'
  expect(said()).toEqual([
    expect.stringContaining('network'),
    notSaved,
    notSaved,
    notSaved,
    'Error fetching multisafepay credentials. Please try again',
  ])
  expect([browser.opened, payer.paying]).toEqual([[], false])
})

test.each([
  ['multisafepay', 31],
  ['41', 211],
] as const)('nobody hears of an order by %s whose customer has left meanwhile', async (method, storeId) => {
  const card = { id: 41, brand: 'visa', last4: '4242', endDate: '1231' }
  const { backend, press, said, services } = await startLunch(method, storeId, { nets: [card] })
  // The reply takes 3 seconds, and the other customer's session begins within them. Whatever was
  // said before that is dropped, so the final check covers only what the newcomer would see.
  backend.faults.set('/trade/saveOrderDetail', { kind: 'late', milliseconds: 3_000 })
  void press()
  await settled()
  await services.session.begin('session-of-noor', 'deepLink')
  said()
  await wait(30_000)
  expect(said()).toEqual([])
})

const record = { successful: true, tradeResponseJsonString: '{"successful":true}' }

// The id may be text, as '11' matches 11, but 8 doesn't. Empty JSON and a record without
// `successful` are incorrect responses; JSON that breaks off is a parse error.
test.each([
  [{ ...record, pspId: '11' }, { successful: true }],
  [{ ...record, pspId: 8 }, 'incorrect response'],
  [{ ...record, pspId: 11, tradeResponseJsonString: '' }, 'incorrect response'],
  [{ pspId: 11, tradeResponseJsonString: '{}' }, 'incorrect response'],
  [{ ...record, pspId: 11, tradeResponseJsonString: '{"succ' }, 'parse error'],
])('with Nets, %j says %j', (told, meaning) => {
  const reply = orderReplyIn(told, 11)
  // Turns 'parse error' into PARSE_ERROR. `replace` with a string changes the first space only,
  // which is enough for two words.
  if (typeof meaning === 'string') expect(reply).toContain(meaning.toUpperCase().replace(' ', '_'))
  else expect(reply).toEqual(meaning)
})
