import { afterEach, beforeEach, expect, it, test, vi } from 'vitest'
import { cardsToTry } from '../../../backend/site/PlayedCards'
import { settled, wait } from '../../../testing/clock'
import { startLunch } from '../../../testing/lunch'
import { Lifetime } from '../../foundation/screens/Lifetime'

beforeEach(() =>
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] }),
)
afterEach(() => void vi.useRealTimers())

const card = (last4 = '4242') => ({ id: 41, brand: 'visa', last4, endDate: '1231' })
const start = (last4?: string) => startLunch('41', 211, { nets: [card(last4)] })

test.each([
  ['a saved card', '41', 'visa 4242'],
  ['Swish', 'swish', 'Nets'],
  ['Apple Pay', 'applePay', 'Nets'],
])('%s pays lunch and a top-up, each once', async (_what, method, by) => {
  const { backend, browser, decide, ends, press, services } = await start()
  const isPage = method !== '41'
  await press(method)
  if (isPage) await decide('paid')
  expect([ends.length, browser.places]).toEqual([1, isPage ? ['system'] : []])

  const [store] = services.stores.getStores()
  const what = { amount: 5000, method, store: store!, buys: 'credit', life: new Lifetime() } as const
  const end = services.topUps.buy(what)
  await settled()
  if (isPage) await decide('paid')
  expect([await end, services.credit.state.balance]).toEqual(['bought', 5000])
  expect(backend.site.statement.payments.map((payment) => [payment.by, payment.amount])).toEqual([
    [by, 5000],
    [by, 13_900],
  ])
})

it('doesn’t charge the card again for an order that couldn’t be saved', async () => {
  const { backend, ends, press, result, said } = await start()
  backend.faults.set('/trade/saveOrderDetail', { kind: 'offline' })
  await press()
  expect([said(), result()]).toEqual([[expect.stringContaining('get it once, not twice')], [1, 0]])
  backend.faults.clear()
  await press()
  expect([result(), ends.length]).toEqual([[1, 1], 1])
})

it('charges nothing else unasked for an order that a card has paid already', async () => {
  const { answers, backend, browser, press, said } = await start()
  backend.faults.set('/trade/saveOrderDetail', { kind: 'offline' })
  await press()
  backend.faults.clear()
  said()
  await press('swish')
  expect([said(), browser.opened.length]).toEqual([[expect.stringContaining('may have paid')], 0])
  answers.push('Pay again')
  await press('swish')
  expect(browser.opened.length).toBe(1)
})

it('says that a card may have been charged when nobody answers', async () => {
  const { backend, payer, press, said, services } = await start()
  backend.faults.set('/nets/fetchAndChargeUnscheduledSubscription', { kind: 'offline' })
  await press()
  expect([said(), payer.paying]).toEqual([[expect.stringContaining('may have been charged')], false])
  const [store] = services.stores.getStores()
  const what = { amount: 5000, method: '41', store: store!, buys: 'credit', life: new Lifetime() } as const
  expect(await services.topUps.buy(what)).toBe('unknown')
  expect(said()).toEqual([expect.stringContaining('may have been charged')])
})

it('ends with the card’s refusal', async () => {
  const { payer, press, result, said, services } = await start(cardsToTry.empty)
  await press()
  expect([said(), payer.paying, result()]).toEqual([['The payment was refused'], false, [0, 0]])
  const [store] = services.stores.getStores()
  const what = { amount: 5000, method: '41', store: store!, buys: 'credit', life: new Lifetime() } as const
  expect(await services.topUps.buy(what)).toBe('refused')
  expect(said()).toEqual(['Payment Failed'])
})

it('keeps the button busy while nobody tells of a card’s payment, then looks for the order', async () => {
  const { backend, ends, payer, press, said } = await start()
  backend.faults.set('/trade/getPaymentStatus', { kind: 'offline' })
  vi.spyOn(backend.cloud, 'watchQuery').mockReturnValue(() => {})
  vi.spyOn(backend.cloud, 'query').mockRejectedValue(new Error('offline'))
  await press()
  await wait(290_000)
  expect([said(), payer.paying, ends.length]).toEqual([[], true, 0])
  await wait(20_000)
  expect([said(), ends.length]).toEqual([[], 1])
})
