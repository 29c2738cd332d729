import { afterEach, expect, test, vi } from 'vitest'
import { itemNamed } from '../../../backend/site/offers'
import { startBackend } from '../../../testing/backend'
import { aLine } from '../../../testing/cart'
import { passTime, settled } from '../../../testing/clock'
import { startSignedIn } from '../../../testing/phone'
import { Lifetime } from '../../foundation/screens/Lifetime'
import { PRICE_PROFILES, type PriceProfile } from './priceProfiles'
import { CartPrices } from './CartPrices'
import { pause } from '../../platform/pause'

afterEach(() => void vi.useRealTimers())

const kitchen = 11
const coffee = 12

/** Maya on a screen that shows the price of these dishes. */
async function atBasket(
  storeId: number,
  dishes: [name: string, quantity: number, more?: object][],
  profile: PriceProfile = PRICE_PROFILES.basket,
) {
  const backend = startBackend()
  /** Answers to `/cart` wait for these, one after the other. */
  const delays: Promise<unknown>[] = []
  const phone = await startSignedIn('session-of-maya', {
    ...backend,
    async fetch(...request) {
      const answer = await backend.fetch(...request)
      if (new Request(...request).url.endsWith('/cart')) await delays.shift()
      return answer
    },
  })
  const { services } = phone
  await Promise.all([services.stores.list(), services.menus.download(storeId)])
  const lines = dishes.map(([name, quantity, more]) => {
    const [level] = itemNamed(backend.site.menus, storeId, name).menuItemLevels
    return aLine({ id: name, menuItemLevelId: level!.id, unitPrice: level!.price, quantity, ...more })
  })
  services.cart.fillCart({ storeId, lines })
  const life = new Lifetime()
  const prices = new CartPrices(services, life, { profile, question: () => ({ style: 1 }) })
  void prices.price()
  await settled()
  const left = () => prices.cart.lines.map((line) => line.left.quantity)
  return { ...phone, delays, left, life, prices, cart: services.cart }
}

test('ten taps count at once, and end in one right total, whatever comes back first', async () => {
  const { cart, delays, left, prices } = await atBasket(coffee, [['Americano', 1]])
  const { amount: one } = prices.total
  const answers: (() => void)[] = []
  for (let tap = 0; tap < 10; tap += 1) {
    delays.push(new Promise<void>((resolve) => answers.push(resolve)))
    cart.incrementCartItem('Americano')
    await settled()
  }
  expect([left(), prices.total.amount, prices.canGoOn]).toEqual([[11], one, false])
  for (const answer of answers.toReversed()) {
    answer()
    await settled()
    expect([prices.total, prices.canGoOn]).toEqual([{ amount: 11 * one, isEstimate: false }, true])
  }
})

test('what is chosen after an empty cart doesn’t show the price of what was there before', async () => {
  const { cart, delays, prices } = await atBasket(coffee, [['Americano', 3]])
  const [americano] = cart.state.lines
  cart.deleteItem('Americano')
  await settled()
  expect([prices.total, prices.canGoOn]).toEqual([{ amount: 0, isEstimate: false }, false])
  delays.push(new Promise(() => {}))
  cart.addToCart([{ ...americano!, quantity: 1, selectedItemTotalPrice: 280 }])
  await settled()
  expect(prices.total).toEqual({ amount: 280, isEstimate: true })
})

test('a change over the limit is taken back and priced; what can’t be taken back blocks until it is over', async () => {
  const { cart, left, prices, shown } = await atBasket(coffee, [['Americano', 12]])
  const { amount } = prices.total
  cart.incrementCartItem('Americano')
  await settled()
  expect([left(), prices.total.amount, prices.canGoOn, shown.length]).toEqual([[12], amount, true, 1])

  cart.fillCart({ storeId: coffee, lines: [{ ...cart.state.lines[0]!, quantity: 14 }] })
  await settled()
  expect([left(), prices.canGoOn, shown.length]).toEqual([[14], false, 2])
  cart.decrementCartItem('Americano')
  await settled()
  expect([left(), prices.canGoOn, shown.length]).toEqual([[13], false, 2])
  cart.onQuantityChange('Americano', 11)
  await settled()
  expect([left(), prices.canGoOn, shown.length]).toEqual([[11], true, 2])
})

test('nobody waits in silence, and a late answer still counts', async () => {
  const { cart, delays, life, prices } = await atBasket(coffee, [['Americano', 1]])
  vi.useFakeTimers()
  const { amount } = prices.total
  const tap = async (wait: number) => {
    delays.push(pause(wait))
    cart.incrementCartItem('Americano')
    await passTime(9_000)
  }
  await tap(10_000)
  expect([prices.state.phase, prices.total]).toEqual(['failed', { amount: 2 * amount, isEstimate: true }])
  await passTime(2_000)
  expect([prices.state.phase, prices.total.isEstimate]).toEqual(['priced', false])
  await tap(10_000)
  life.end()
  await passTime(2_000)
  expect(prices.total.isEstimate).toBe(true)
})

test('a deal’s number follows each tap, and its dishes stay in it', async () => {
  const pastry = { mealDealId: 1201 }
  const { cart, delays, left, prices } = await atBasket(coffee, [
    ['Cappuccino', 2, pastry],
    ['Butter croissant', 3, pastry],
  ])
  const shown = () => [prices.cart.mealDeals.map(({ quantity }) => quantity), left()]
  expect([shown(), cart.state.mealDealIds]).toEqual([
    [[2], [0, 1]],
    [1, 1201],
  ])
  const caloriesOfOne = () => {
    const croissants = prices.cart.lines.at(-1)!
    return croissants.calories! / croissants.quantity
  }
  const calories = caloriesOfOne()
  const change = async (direction: 1 | -1) => {
    let answer = () => {}
    delays.push(new Promise<void>((resolve) => (answer = resolve)))
    prices.changeDeal(prices.cart.mealDeals[0]!, direction)
    await settled()
    const atOnce = shown()
    expect(caloriesOfOne()).toBeCloseTo(calories)
    answer()
    await settled()
    expect(shown()).toEqual(atOnce)
    return atOnce
  }
  expect(await change(1)).toEqual([[3], [0, 1]])
  expect(await change(-1)).toEqual([[2], [0, 1]])
  await change(-1)
  expect(await change(-1)).toEqual([[], [1]])
})

test('the checkout takes nothing back', async () => {
  const { cart, left, prices, shown } = await atBasket(coffee, [['Americano', 12]], PRICE_PROFILES.checkout)
  cart.incrementCartItem('Americano')
  await settled()
  expect([left(), prices.canGoOn, shown.length]).toEqual([[13], false, 1])
})

test('without a price there is an estimate, until the network is back', async () => {
  const { backend, cart, left, lifecycle, network, prices } = await atBasket(kitchen, [
    ['Turkey club', 1],
    ['Cloudy lemonade', 1],
    ['Orchard apple', 1],
  ])
  const deal = prices.total.amount
  expect([deal, prices.cart.mealDeals.length, left()]).toEqual([750, 1, [0, 0, 0]])
  const [apple] = cart.state.lines.slice(-1)

  network.switchTo(false)
  cart.incrementCartItem('Orchard apple')
  await settled()
  expect(prices.total).toEqual({ amount: deal + apple!.unitPrice, isEstimate: true })
  expect([left(), prices.canGoOn]).toEqual([[0, 0, 1], false])
  expect(prices.cart.lines[2]!.left.price).toBe(apple!.unitPrice)

  backend.faults.set('/cart', { kind: 'malformed', body: '<p>Agree to our rules</p>' })
  network.switchTo(true)
  await settled()
  expect(prices.state.phase).toBe('failed')
  backend.faults.set('/cart', { kind: 'malformed', body: '{"items": [], "cartPrice": -500}' })
  await prices.price()
  expect(prices.state.phase).toBe('failed')
  backend.faults.clear()
  // On a weak signal, people put their phone away, and take it out again elsewhere.
  lifecycle.resume()
  await settled()
  expect([prices.total.isEstimate, prices.canGoOn]).toEqual([false, true])
})

test('a price that an iPhone has cut off when it was put away is asked for again', async () => {
  const { cart, delays, lifecycle, prices } = await atBasket(coffee, [['Americano', 1]])
  const { amount } = prices.total
  let cut = () => {}
  delays.push(new Promise((_resolve, reject) => (cut = () => reject(new TypeError('The line is cut')))))
  cart.incrementCartItem('Americano')
  await settled()
  lifecycle.resume()
  // The phone tells only now.
  cut()
  await settled()
  expect([prices.state.phase, prices.total.amount]).toEqual(['priced', 2 * amount])
})

test('the backend is told the cart as it needs it, and what else its answer depends on', async () => {
  const { backend, cart, network, services } = await atBasket(coffee, [['Americano', 2]])
  const { pendingLink, pricing } = services
  const place = { tableIdFinal: '7', tableIdType: 'table' } as const
  pendingLink.set({ ...place, placeStoreId: coffee, placeTime: Date.now() })
  const order = { type: 7, style: 1, requestedCompletionTime: 0 }
  await pricing.parse({ ...order, selectedDeliveryOption: 0, giftCard: { amount: 300, balance: 500 } })
  const [{ menuItemLevelId }] = cart.state.lines as [(typeof cart.state.lines)[0]]
  const sent = await backend.requests.at(-1)!.json()
  expect(sent).toMatchObject({
    ...place,
    storeId: coffee,
    type: 7,
    style: 1,
    cart: [{ menuItemLevelId, quantity: 2, modifiers: {} }],
    requestedCompletionTime: null,
    selectedDeliveryOption: -1,
    giftCardAmount: 300,
    isVanteeRedemption: true,
    maxVanteeGiftCardBalance: 500,
  })
  expect(sent).not.toHaveProperty('mealDealIds')
  expect(sent).not.toHaveProperty(['cart', 0, 'id'])

  expect(await pricing.checkStoreBusyAtTime({ type: 7, style: 1 }, new Date())).toMatchObject({
    storeTooBusy: false,
  })
  expect(await pricing.freeRewardsCount(order, 600)).toEqual({
    freeItemsCount: 1,
    rewardsPrice: expect.any(Number) as number,
  })
  network.switchTo(false)
  await expect(pricing.freeRewardsCount(order, 600)).rejects.toBe(false)
})
