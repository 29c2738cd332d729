import { afterEach, beforeEach, expect, it, test, vi } from 'vitest'
import { endHostedPayment } from '../../../backend/orders/hostedPayments'
import { settled, wait } from '../../../testing/clock'
import { startLunch } from '../../../testing/lunch'
import { openPayScreen } from '../../../testing/payScreen'
import { Lifetime } from '../../foundation/screens/Lifetime'
import { MethodsCtrl } from '../methods/MethodsCtrl'

// Only these clocks are faked; anything else the runtime schedules with, such as `setImmediate`,
// stays real.
beforeEach(() =>
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] }),
)
afterEach(() => void vi.useRealTimers())

/**
 * The brand `mc` is the kit's spelling, which the last test expects back as `mastercard`.
 */
const stored = { id: 'stored-1', type: 'scheme', brand: 'mc', lastFour: '4444' }

async function start(method = 'stored-1') {
  const lunch = await startLunch(method, 81)
  const { backend, paymentKits } = lunch
  /** Pays: the provider tells the backend. */
  const pay = async () => {
    // Takes the reference from the kit's latest opening, so a purchase must have opened the kit
    // before `pay` is called.
    const { reference } = paymentKits.opened.at(-1) as { reference: string }
    await endHostedPayment(backend.site, reference, 'paid')
    await settled()
  }
  return { ...lunch, pay }
}

test.each([
  ['stored-1', { type: 'scheme', storedPaymentMethodId: 'stored-1' }],
  ['newCard', { type: 'scheme' }],
  ['paypal', { type: 'paypal' }],
  ['applePay', { type: 'applepay' }],
])('%s pays lunch and a top-up with the kit, each once', async (method, setUp) => {
  const { backend, ends, payer, pay, paymentKits, press, services } = await start(method)
  const pressed = press()
  await settled()
  expect(paymentKits.opened).toEqual([expect.objectContaining(setUp)])
  // `objectContaining` lets extra keys pass, so the absence of a stored card's id needs a check of
  // its own.
  expect('storedPaymentMethodId' in paymentKits.opened[0]!).toBe('storedPaymentMethodId' in setUp)
  await pay()
  paymentKits.answer('Authorised')
  await pressed
  expect([ends.length, payer.paying]).toEqual([1, true])

  const [store] = services.stores.getStores()
  const what = { amount: 1500, method, store: store!, buys: 'credit', life: new Lifetime() } as const
  const end = services.topUps.buy(what)
  await settled()
  // Here the kit answers before the backend hears of the money, the reverse of the lunch above.
  // `Pending` must keep the top-up waiting, not end it.
  paymentKits.answer('Pending')
  await pay()
  expect([await end, services.credit.state.balance]).toEqual(['bought', 1500])
  expect(backend.site.statement.payments).toHaveLength(2)
})

test.each([
  ['Refused', ['Payment Refused. Please try again.']],
  ['Error', ['Something went wrong while processing payment']],
  ['Cancelled', []],
])('%s: the basket stays, and pay works', async (code, words) => {
  const { ends, payer, paymentKits, press, said } = await start()
  await press()
  expect(payer.paying).toBe(true)
  paymentKits.answer(code)
  await settled()
  expect([said(), payer.paying, ends]).toEqual([words, false, []])
  // After a clear refusal the second press opens the kit again without a question, hence two
  // openings and no words.
  await press()
  expect([said(), paymentKits.opened.length]).toEqual([[], 2])
})

it('counts what was paid before the kit broke off, and asks whoever pays again', async () => {
  const { ends, pay, payer, paymentKits, press, said, services } = await start()
  await press()
  // A rejection differs from the answer `Error`: nobody knows whether money was taken, so the
  // payment may still arrive.
  paymentKits.answer(Promise.reject(new Error('gone')))
  await settled()
  expect([said(), payer.paying]).toEqual([['Something went wrong while processing payment'], false])
  await press()
  // The question gets no consent, so the kit isn't opened a second time.
  expect([said(), paymentKits.opened.length]).toEqual([[expect.stringContaining('you pay twice')], 1])
  // The first payment still counts, although the screen had stopped paying.
  await pay()
  expect(ends).toHaveLength(1)

  const [store] = services.stores.getStores()
  const what = {
    amount: 1500,
    method: 'stored-1',
    store: store!,
    buys: 'credit',
    life: new Lifetime(),
  } as const
  const end = services.topUps.buy(what)
  await settled()
  paymentKits.answer(Promise.reject(new Error('gone')))
  await settled()
  // The top-up no longer shows as charging, yet its promise stays open until the backend reports
  // the money.
  expect(services.topUps.state).toMatchObject({ charging: null })
  await pay()
  expect([await end, services.credit.state.balance]).toEqual(['bought', 1500])
})

it('waits anew once the payment is under way, and lets nobody wait for a silent kit', async () => {
  const { answers, payer, paymentKits, press, said } = await start()
  await press()
  // The limit is 300 seconds. The kit answers after 250, which starts the count again: 290 more
  // are still within it, and another 20 make 310, past the limit.
  await wait(250_000)
  paymentKits.answer('Authorised')
  await wait(290_000)
  expect([said(), payer.paying]).toEqual([[expect.stringContaining('Please do not close the app')], true])
  await wait(20_000)
  expect([said(), payer.paying]).toEqual([[expect.stringContaining('timed out')], false])

  // A payment without an answer may still go through.
  answers.push(true)
  // The queued `true` agrees to pay again. This time the kit stays silent, and 310 seconds free
  // the screen all the same.
  await press()
  await wait(310_000)
  expect([said(), payer.paying]).toEqual([[expect.stringContaining('you pay twice')], false])
})

// An authorised payment may still be charged, so it costs one question; a cancelled one costs
// none.
test.each([
  ['Authorised', 1],
  ['Cancelled', 0],
])(
  '%s: whoever has left the screen meanwhile is asked %i times before they pay anew',
  async (code, times) => {
    const { answers, life, paymentKits, press, said, services } = await start()
    await press()
    paymentKits.answer(code)
    await settled()
    life.end()
    // Reading the messages also empties them, so that the count below covers the new screen alone.
    said()
    const { payer } = await openPayScreen(services)
    answers.push('Pay again')
    await press('stored-1', payer)
    expect([said().length, paymentKits.opened.length]).toEqual([times, 2])
  },
)

it('says that a build without the kit can’t pay', async () => {
  const { backend, paymentKits, press, said } = await start()
  paymentKits.available = false
  await press()
  // The missing kit is noticed before the backend is asked, so no order is left waiting there.
  expect([said(), backend.site.awaitedOrders.size]).toEqual([[expect.stringContaining('in this app yet')], 0])
})

it('offers what the kit lists, and nothing before', async () => {
  const { payer, paymentKits, services } = await start()
  // Without a list from the kit, the screen offers nothing rather than guessing.
  paymentKits.methods = null
  const methods = new MethodsCtrl(services, payer)
  await settled()
  expect(methods.all).toEqual([])
  paymentKits.methods = {
    // A stored card that can't be read hides no other.
    storedPaymentMethods: [null as never, stored],
    paymentMethods: [{ type: 'paypal' }, null as never],
    applePayAvailable: true,
  }
  expect(await services.adyenMethods.list(payer.store)).toBe(true)
  expect(methods.all).toMatchObject([
    { id: 'stored-1', mark: 'mastercard', last4: '4444' },
    { id: 'applePay' },
    { id: 'paypal' },
  ])

  const record = vi.spyOn(services.actions, 'record')
  await services.adyenMethods.list(payer.store, 'express checkout')
  // `googlePayAvailable` is undefined in the recorded object, which this matcher treats as absent.
  const caps = { applePayAvailable: true }
  expect(record).toHaveBeenCalledWith('Adyen express checkout - device capabilities', { caps })
})
