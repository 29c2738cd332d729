/*
 * Plays the plugins' side of a payment, from success and failure to silence and answers that come
 * late, against the charging that opens them. A test presses pay, lets the work settle until the
 * plugin is open, and then answers in the plugin's place. What counts is the number of payments
 * and orders at the backend, how often a plugin was opened, and what people were told. Faults at
 * single paths and a network that can be switched off place a failure at a chosen step between the
 * payment and its order.
 */
import { afterEach, beforeEach, expect, it, test, vi } from 'vitest'
import { passTime, settled, wait } from '../../../testing/clock'
import { arrive, chooseLunch, startLunch } from '../../../testing/lunch'
import { openPayScreen } from '../../../testing/payScreen'
import { personAt } from '../../../testing/people'
import { Lifetime } from '../../foundation/screens/Lifetime'
import { pay } from '../orders/pay'
import { kitAmount } from '../razorpay/razorpay'

beforeEach(() =>
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] }),
)
afterEach(() => void vi.useRealTimers())

type Lunch = Awaited<ReturnType<typeof startLunch>>

/** Has the plugin say that the payment it was opened for is made. */
function answerPaid({ paymentKits }: Lunch): void {
  // The request tells which plugin was opened last: one with an order_id is answered by an event,
  // one without by a status line.
  const { order_id: id } = paymentKits.opened.at(-1) as { order_id?: string }
  const data = { razorpay_payment_id: `pay-${id}`, razorpay_order_id: id, razorpay_signature: 'played' }
  paymentKits.answer(id ? { event: 'payment.success', data } : { msg: '0300|success|1' })
}

const worldline = ['worldline', 221] as const
const razorpay = ['razorpay', 231] as const

test.each([
  [...worldline, { consumerData: { items: [{ amount: '250' }], currency: 'INR', consumerId: '101' } }],
  [...razorpay, { amount: 12_000, currency: 'INR', config: {} }],
])('%s pays lunch and a top-up with the plugin, each once', async (method, storeId, request) => {
  const lunch = await startLunch(method, storeId)
  const { backend, ends, paymentKits, press, services } = lunch
  // Not awaited: the charge stays pending until the plugin answers, which happens only further
  // down, so waiting here would never end.
  void press()
  await settled()
  expect(paymentKits.opened).toMatchObject([request])
  answerPaid(lunch)
  await settled()
  expect(ends).toHaveLength(1)

  const [store] = services.stores.getStores()
  const what = { amount: 1500, method, store: store!, buys: 'credit', life: new Lifetime() } as const
  const end = services.topUps.buy(what)
  await settled()
  answerPaid(lunch)
  expect([await end, services.credit.state.balance]).toEqual(['bought', 1500])
  // The latest payment comes first, so the top-up stands before the lunch. The 120 of the second
  // lunch is the 12,000 that its plugin was given.
  expect(backend.site.statement.payments.map(({ amount }) => amount)).toEqual([
    1500,
    storeId === 221 ? 250 : 120,
  ])
  // Nothing that the backend has noted of its actions may carry one of these values.
  expect(JSON.stringify(backend.site.actions)).not.toMatch(/(token|salt|key)-of/)
})

test.each([
  [
    ...worldline,
    { msg: '0392|aborted' },
    ['Something went wrong while processing payment'],
    { status: '0392' },
  ],
  [...razorpay, { event: 'payment.cancel', data: {} }, [], { status: 'payment.cancel' }],
])(
  '%s at %i answers %j: what it says is kept, and pay works',
  async (method, storeId, answer, words, kept) => {
    const { backend, payer, paymentKits, press, said } = await startLunch(method, storeId)
    void press()
    await settled()
    paymentKits.answer(answer)
    // Time for the save, which the charge starts without waiting for it.
    await settled()
    // The body of a request can be read only once, so the check below reads a clone.
    const saved = backend.requestsTo('/saveTransaction')[0]
    expect([said(), payer.paying, await saved?.clone().json()]).toMatchObject([words, false, kept])
  },
)

// With these answers the charge leaves the payment open instead of forgetting it. The next press
// therefore warns again and opens no second plugin.
test.each([['0396|awaited'], ['0398|initiated'], [undefined]])(
  'a payment of which the plugin says “%s” may still be taken',
  async (msg) => {
    const { paymentKits, press, said, services } = await startLunch(...worldline)
    const warning = expect.stringContaining('may have') as string
    const answer = async () => {
      await settled()
      paymentKits.answer({ msg })
      await settled()
    }
    void press()
    await answer()
    // This press can be awaited, since it ends without opening a plugin.
    await press()
    expect([said(), paymentKits.opened.length]).toEqual([[warning, warning], 1])

    const [store] = services.stores.getStores()
    const what = {
      amount: 1500,
      method: 'worldline',
      store: store!,
      buys: 'credit',
      life: new Lifetime(),
    } as const
    const end = services.topUps.buy(what)
    await answer()
    // One warning, not three: said() gives only what was said since it was last called.
    expect([await end, said()]).toEqual(['unknown', [warning]])
  },
)

it('asks until somebody can tell of a payment, and pays with it once more when its order is lost', async () => {
  const lunch = await startLunch(...worldline)
  const { backend, ends, payer, paymentKits, press, result, said } = lunch
  // With both paths offline nobody can confirm the payment, so the payer has to stay busy and keep
  // asking.
  for (const step of ['saveTransaction', 'verifyTransaction'])
    backend.faults.set(`/worldline/${step}`, { kind: 'offline' })
  void press()
  await settled()
  answerPaid(lunch)
  await wait(12_000)
  expect([said(), payer.paying]).toEqual([[expect.stringContaining('checking your payment')], true])
  backend.faults.clear()
  // From here the payment can be confirmed but the order can't be placed, which leaves one payment
  // and no order.
  backend.faults.set('/trade/add', { kind: 'offline' })
  await passTime(40_000)
  expect([result(), payer.paying]).toEqual([[1, 0], false])
  backend.faults.clear()
  // The confirmed payment was kept, so this press places the order with it, and the plugin has
  // still been opened only once.
  await press()
  expect([result(), ends.length, paymentKits.opened.length]).toEqual([[1, 1], 1, 1])
})

it('pays once when the network goes between the payment and the order', async () => {
  const lunch = await startLunch(...worldline)
  const { backend, network, paymentKits, press, result, said } = lunch
  // The late answer leaves a second in which the money is taken and no order is sent yet. The
  // network goes off within that second.
  backend.faults.set('/worldline/verifyTransaction', { kind: 'late', milliseconds: 1000 })
  void press()
  await settled()
  answerPaid(lunch)
  await settled()
  network.switchTo(false)
  await wait(1000)
  expect([result(), said()]).toEqual([[1, 0], [expect.stringContaining('you won’t pay twice')]])
  network.switchTo(true)
  await press()
  expect([result(), paymentKits.opened.length]).toEqual([[1, 1], 1])
})

test.each(['never leaves', 'never arrives'])(
  'a lunch that is paid and %s costs nothing more once another one was ordered there',
  async (how) => {
    const lunch = await startLunch(...worldline)
    const { backend, network, paymentKits, press, result, services } = lunch
    const { cart } = services
    // Kept whole, so that the very same basket can be begun again at the end.
    const first = { ...cart.state }
    backend.faults.set('/worldline/verifyTransaction', { kind: 'late', milliseconds: 1000 })
    if (how === 'never arrives') backend.faults.set('/trade/add', { kind: 'offline' })
    void press()
    await settled()
    answerPaid(lunch)
    await settled()
    if (how === 'never leaves') network.switchTo(false)
    await passTime(40_000)
    backend.faults.clear()
    network.switchTo(true)
    // The same store and lines, but without the rest of the first basket's state. It counts as
    // another lunch, so it has to be paid for itself: two payments, one order.
    cart.begin({ storeId: first.storeId, lines: first.lines, isKept: true })
    void press('worldline', (await openPayScreen(services)).payer)
    await settled()
    answerPaid(lunch)
    await settled()
    expect(result()).toEqual([2, 1])
    // Back to the first basket, whose payment still waits. It brings the second order without a
    // third payment, and the plugin stays at two openings.
    cart.begin(first)
    await press('worldline', (await openPayScreen(services)).payer)
    expect([result(), paymentKits.opened.length]).toEqual([[2, 2], 2])
  },
)

it('pays anew for an order that was refused, since its money has gone back', async () => {
  const lunch = await startLunch(...razorpay)
  const { backend, press, said } = lunch
  backend.site.mishap.next = 'refused'
  const order = async () => {
    void press()
    await settled()
    answerPaid(lunch)
    await settled()
  }
  await order()
  await order()
  expect(said()).toEqual(['Your bank has refused the payment'])
  // The refused order's 120 is paid back as -120, so the second press may not use that payment and
  // takes 120 anew.
  expect(backend.site.statement.payments.map(({ amount }) => amount)).toEqual([120, -120, 120])
})

it('orders nothing for the next person on this phone, and asks whoever has paid before they do so again', async () => {
  const lunch = await startLunch(...worldline)
  const { backend, life, paymentKits, press, said, services } = lunch
  const change = async (name: string) => {
    await services.session.begin(`session-of-${name}`, 'password')
    await services.customer.retrieve()
  }
  void press()
  await settled()
  life.end()
  await change('kai')
  // The answer comes while somebody else is signed in. The charge then ends before it confirms,
  // orders or says anything, but the note made before the plugin opened remains for the one who
  // paid.
  answerPaid(lunch)
  await settled()
  expect([said(), backend.requestsTo('/trade/add')]).toEqual([[], []])
  await change('maya')
  await arrive(lunch)
  await chooseLunch(services, 221)
  await press('worldline', (await openPayScreen(services)).payer)
  expect([said(), paymentKits.opened.length]).toEqual([[expect.stringContaining('may have paid here')], 1])
})

it('lets nobody wait for a silent plugin, and counts what it says later', async () => {
  const lunch = await startLunch(...razorpay)
  const { ends, payer, press } = lunch
  void press()
  await settled()
  // A plugin may be silent for 300 seconds. After 290 the payer is still held, and after 20 more,
  // at 310, it has been released.
  await wait(290_000)
  expect(payer.paying).toBe(true)
  await wait(20_000)
  expect(payer.paying).toBe(false)
  answerPaid(lunch)
  // The release gave up only the waiting. The charge still listens, so the late answer ends the
  // payment as usual.
  await settled()
  expect(ends).toHaveLength(1)
})

it('asks before an order is paid by other means, and tells who has paid it twice', async () => {
  const lunch = await startLunch(...razorpay)
  const { answers, backend, press, said, services } = lunch
  void press()
  await settled()
  // Past the 300 seconds of patience, so another payment can be started while the plugin is still
  // open.
  await wait(310_000)
  personAt(backend.site, 'Maya').credit = 1000
  const { ends, payer } = await openPayScreen(services)
  const payByCredit = async () => {
    await pay(services, payer, 'none')
    await settled()
  }
  await payByCredit()
  // Nobody has agreed to pay again yet, so the question is all that happens and the credit brings
  // no order.
  expect([said(), ends]).toEqual([[expect.stringContaining('may have paid here')], []])
  answers.push('Pay again')
  await payByCredit()
  expect([said().length, ends.length]).toEqual([1, 1])
  // Only now does the plugin report its payment, for a lunch that the credit has already paid.
  answerPaid(lunch)
  await settled()
  expect(said()).toEqual([expect.stringContaining('paid for it once more')])
  // The money for this lunch goes back: it pays no other.
  expect(await services.orderPayments.left(231, Date.now())).toBeUndefined()
})

// An amount in inr is multiplied by 100, so 35 becomes 3500, while one in gbp is passed on as it
// is.
test.each([
  ['inr', 35, 3500],
  ['gbp', 1250, 1250],
])('the plugin is given %s %i as %i', (currency, amount, given) => {
  expect(kitAmount({ amount, store: { currency } as never })).toBe(given)
})
