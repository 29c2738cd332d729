/*
 * Opens the basket screen on a signed-in phone whose storage already holds a basket, then changes
 * it and takes it to the checkout against a test backend. The helper prepares the backend, then
 * the phone, and builds the controller last, because the controller takes up what it finds. Tests
 * alter the cart through the controller or the services, let pending work settle, and read the
 * result from prices, navigation and messages. Several build a second controller on the same phone
 * to see what outlasts a screen.
 */
import { expect, it, onTestFinished, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { baskets, savedBaskets } from '../../backend/site/baskets'
import type { StoreRecord } from '../../backend/site/stores'
import { startBackend } from '../../testing/backend'
import { passTime, settled } from '../../testing/clock'
import { aTrade } from '../../testing/orders'
import { startSignedIn } from '../../testing/phone'
import { visit } from '../../testing/visit'
import { ItemCtrl } from '../customisation/window/ItemCtrl'
import type { ItemQuestion } from '../customisation/window/openItemWindow'
import { Lifetime } from '../foundation/screens/Lifetime'
import { presentScreen } from '../foundation/screens/screen'
import { takeUpBasket } from '../ordering/cart/takeUpBasket'
import type { Wishes } from '../ordering/cart/wishes'
import { DirectionsCtrl } from '../ordering/places/DirectionsCtrl'
import { BasketCtrl } from './BasketCtrl'

/** Somebody's phone keeps one of the demonstration's baskets, and they open it. */
async function openBasket(
  name: string,
  { store = {}, wishes = {} }: { store?: Partial<StoreRecord>; wishes?: Partial<Wishes> } = {},
) {
  const backend = startBackend()
  const basket = baskets[name]!
  const { storeId } = basket
  // The record is changed before the phone signs in and lists the stores, so the phone sees the
  // altered store from the start.
  Object.assign(
    backend.site.stores.find(({ id }) => id === storeId)!,
    store,
  )
  const phone = await startSignedIn('session-of-maya', backend)
  const { services } = phone
  // Loaded ahead so that the first screen finds its store, menu and basket on the phone. The given
  // wishes replace those of the saved baskets, with an empty object by default.
  await Promise.all([
    services.stores.list(),
    services.menus.download(storeId),
    services.nutrition.allergens(storeId),
    services.storage.setCustomData(
      'savedCartObjects',
      savedBaskets(backend.site, basket).map((one) => ({ ...one, wishes })),
    ),
  ])
  // A function, so that a test can open the screen again on the same phone. Work begun by the
  // constructor settles before anything is read.
  const open = async () => {
    const ctrl = new BasketCtrl(services, await visit(services, 'app.store-basket', { storeId }))
    await settled()
    return ctrl
  }
  const ctrl = await open()
  const { prices } = ctrl
  // Looks the row up at the time of the call, so it reflects the latest cart.
  const line = (dish: string) => prices.cart.lines.find((one) => one.name.startsWith(dish))!
  const asked = (path: string) => backend.requestsTo(path).length
  const place = () => services.navigation.current
  return { ...phone, asked, backend, ctrl, line, open, place, prices }
}

it('takes up the basket that the phone keeps, and follows every change', async () => {
  const { asked, ctrl, line, prices } = await openBasket('lunch')
  expect(asked('/cart')).toBe(1)
  // Here left is the part of a line outside the meal deals; lines that the deals use up are
  // skipped.
  const shown = () => [
    ...prices.cart.lines.flatMap(({ name, left }) => (left.quantity ? `${left.quantity} ${name}` : [])),
    ...prices.cart.mealDeals.map(({ quantity, name }) => `${quantity} ${name}`),
  ]
  const rest = ['1 Garden bowl', '1 Orchard apple', '1 Roast tomato soup']
  expect(shown()).toEqual(['1 Falafel wrap', ...rest, '2 Lunch for 7.50'])
  const before = prices.total.amount

  const [deal] = prices.cart.mealDeals
  // Taking away a deal takes its dishes along: the single dishes stay as they were, and the total
  // falls by half the price of the two deals.
  ctrl.lines.changeDeal(deal!, -1)
  expect(shown()).toEqual(['1 Falafel wrap', ...rest, '1 Lunch for 7.50'])
  await settled()
  expect(prices.total.amount).toBe(before - deal!.price / 2)

  // The typed number counts units outside deals: 3 typed plus 1 in the remaining deal makes 4.
  ctrl.lines.typeQuantity(line('Falafel wrap').line.id, 3)
  expect(line('Falafel wrap')).toMatchObject({ quantity: 4, left: { quantity: 3 } })
  ctrl.lines.changeLine(line('Garden bowl').line.id, -1)
  expect(shown()).toEqual(['3 Falafel wrap', ...rest.slice(1), '1 Lunch for 7.50'])
})

it.each([
  ['an order', 'app.latest-order'],
  ['one that waits for a network', 'app.offline-orders'],
  ['an event’s order that was changed', 'app.receipts'],
] as const)('gives way to the menu when people step back to it from %s', async (_order, shownOn) => {
  const { open, services } = await openBasket('lunch')
  const { cart, navigation } = services
  await cart.clearBasketAndCart(cart.state.cartId)
  const comeBack = async () => {
    await navigation.go(shownOn)
    navigation.back()
    await settled()
    const ctrl = new BasketCtrl(services, presentScreen(services, 'app.store-basket', new Lifetime()))
    await settled()
    return { isEmpty: ctrl.isEmpty, way: navigation.trail.map(({ name }) => name) }
  }
  // The menu stands in the basket's place in the trail rather than after it, so a further step
  // back can't land on the empty basket. isEmpty is false even though the cart was cleared.
  const menu = { isEmpty: false, way: ['app.loading', 'app.before-home', 'app.store'] }
  expect(await comeBack()).toEqual(menu)
  await open()
  expect(await comeBack()).toEqual(menu)
})

it('has the directions ready for the checkout, where they would push down what people tap to pay', async () => {
  const { services } = await openBasket('lunch')
  const store = services.stores.getStore(11)!
  const directions = new DirectionsCtrl(services, new Lifetime(), store, () => null)
  // Nothing is drawn in between.
  for (let turn = 0; turn < 9; turn += 1) await Promise.resolve()
  // A few microtask turns suffice only if the steps need no slower work by now. Waiting with
  // settled() would let such work finish and hide the delay.
  expect(directions.state.steps).toHaveLength(2)
})

// The wrap's row starts with 3 units, 1 left and 2 in deals. Setting 2 makes 2 + 2 = 4 on one row.
// The word hot moves the loose unit to a row of its own, 1 of 1, and leaves the 2 deal units
// behind as 0 of 2.
it.each([
  ['one more', 2, 'no onion, please', ['2 of 4']],
  ['hotter', 1, 'hot', ['0 of 2', '1 of 1']],
])(
  'opens a dish with the units that its row shows, and %s breaks no deal',
  async (_, units, words, wraps) => {
    const { ctrl, line, opened, services, prices } = await openBasket('lunch')
    ctrl.lines.openLine(line('Falafel wrap').line.id)
    await vi.waitFor(() => expect(opened).toHaveLength(1))
    const question = opened[0]!.props.question as ItemQuestion
    const dish = new ItemCtrl(services, new Lifetime(), question, () => {})
    expect(dish.state.data.selectedQuantity).toBe(1)
    dish.changeAmount(units)
    dish.write(words)
    await dish.add()
    await settled()
    const shown = prices.cart.lines.filter(({ name }) => name.startsWith('Falafel wrap'))
    expect(shown.map(({ left, quantity }) => `${left.quantity} of ${quantity}`)).toEqual(wraps)
    expect(prices.cart.mealDeals).toMatchObject([{ quantity: 2 }])
  },
)

it('opens the dish that people came to change, once it has a price', async () => {
  const { backend, ctrl, opened, services } = await openBasket('lunch')
  const params = { storeId: ctrl.store.id, cartOriginalIndex: 1 }
  const { lines } = services.cart.state
  // Drops the known prices, so that the next screen has to wait for a fresh one. cartOriginalIndex
  // 1 points at the second line.
  services.pricing.forget()
  const { prices } = new BasketCtrl(services, await visit(services, 'app.store-basket', params))
  await vi.waitFor(() => expect(opened).toHaveLength(1))
  expect([prices.state.phase, opened[0]!.props]).toMatchObject([
    'priced',
    { question: { data: { lineId: lines[1]!.id } } },
  ])

  // The next price may take so long that they open the dish themselves, and have closed it by then.
  backend.faults.set('/cart', { kind: 'held' })
  // The price request hangs this time, and forget() isn't called again. The dish still opens while
  // the phase is short of priced.
  const again = new BasketCtrl(services, await visit(services, 'app.store-basket', params))
  await vi.waitFor(() => expect(opened).toHaveLength(2))
  expect(again.prices.state.phase).not.toBe('priced')
})

it('keeps a tip when the basket changes, and no longer calls it the share that it was', async () => {
  const { ctrl, line } = await openBasket('coffee')
  const { gifts } = ctrl
  const chosen = () => gifts.tips.filter(({ isChosen }) => isChosen).map(({ name }) => name)
  gifts.expandTippingAmountRow()
  const { tip } = gifts
  // Expanding the row picks 18% by itself. The tip is held as an amount: it stays when a coffee
  // goes, and then matches none of the offered shares.
  expect(chosen()).toEqual(['18%'])
  ctrl.lines.changeLine(line('Flat white').line.id, -1)
  await settled()
  expect(gifts.tip).toBe(tip)
  expect(chosen()).toEqual([])
})

it('asks once for a donation, and leads once to the checkout, however often somebody taps', async () => {
  const { answers, ctrl, open, place, services, prices, shown } = await openBasket('coffee')
  const total = prices.total.amount
  // What is missing to the next full hundred: a total of 1230 would give 70. A total that is
  // already full would give 100, not 0.
  const roundUp = 100 - (total % 100)
  ctrl.gifts.expandTippingAmountRow()
  const { tip } = ctrl.gifts
  expect(tip).toBeGreaterThan(0)
  answers.push('OK')
  // Both taps come in the same turn, before the question is answered, so one dialog and one answer
  // must serve both.
  await Promise.all([ctrl.proceedToCheckout(), ctrl.proceedToCheckout()])
  expect(shown).toHaveLength(1)
  expect(place()).toMatchObject({
    name: 'app.store-checkout',
    params: { storeId: '12', basketCartPrice: total },
  })
  expect(services.cart.state.wishes).toMatchObject({ donation: roundUp, tip })
  const again = await open()
  again.gifts.donation = 0
  answers.push('No, thanks')
  await again.proceedToCheckout()
  expect([shown.length, place()?.name]).toEqual([2, 'app.store-checkout'])
})

it('leads on as soon as the price is there, where somebody doesn’t wait for it', async () => {
  const { ctrl, line, place } = await openBasket('lunch')
  ctrl.lines.changeLine(line('Garden bowl').line.id, 1)
  // One tick is enough for the change to reach the screen, but not for its price. Nothing is held
  // up yet, because nobody has tapped.
  await nextTick()
  expect([ctrl.basket.canGoOn, ctrl.isHeldUp]).toEqual([false, false])
  const gone = ctrl.proceedToCheckout()
  expect(ctrl.isHeldUp).toBe(true)
  await gone
  expect([place()?.name, ctrl.isHeldUp]).toEqual(['app.store-checkout', false])
})

it('leads on though nobody says how much credit there is', async () => {
  const { backend, open } = await openBasket('lunch')
  backend.faults.set('/customer/creditAmount', { kind: 'silent' })
  const { basket } = await open()
  expect(basket.canGoOn).toBe(true)
})

it('lets each line of an event be brought at its own time, and tells the kitchen', async () => {
  const { answers, ctrl, opened, services, prices } = await openBasket('lunch')
  const [early, late] = prices.cart.lines
  const latest = Date.now() + 20 * 3_600_000
  services.dropOffTimes.setMultipleDeliveryTime(latest)
  // The answer that the person gives in the time picker, one hour before the latest time. It must
  // be queued before changeDropOff asks.
  answers.push(new Date(latest - 3_600_000))
  await ctrl.lines.changeDropOff(early!.line.id)
  expect(opened.at(-1)?.props).toMatchObject({
    possibleTimes: { latest: new Date(latest) },
    chosen: new Date(latest),
  })
  const line = (id: string) => services.cart.getCartItem(id)
  expect(line(early!.line.id)?.selectedTime).toBe(latest - 3_600_000)
  await settled()
  await ctrl.proceedToCheckout()
  // This line was given no time of its own, so by the checkout it has the shared one, which is
  // also written into its comments.
  expect(line(late!.line.id)).toMatchObject({
    selectedTime: latest,
    comments: expect.stringMatching(/^Delivery time: /) as string,
  })
})

// The rows give the basket, then changes to the store and to the wishes. A minimum of 9999 exceeds
// the grill basket, and 1001 characters of notes are already too many.
test.each([
  ['below the minimum', 'grill', { minimumOrderAmount: 9_999 }, {}, 'Minimum basket amount not reached. '],
  ['with notes that are too long', 'lunch', {}, { notes: 'x'.repeat(1001) }, 'Order Notes exceeds'],
])('an order %s goes no further', async (_, name, store, wishes, reason) => {
  const { ctrl, place, said } = await openBasket(name, { store, wishes })
  await ctrl.proceedToCheckout()
  expect(place()?.name).toBe('app.store-basket')
  expect(said()).toEqual([expect.stringContaining(reason)])
})

it('loses nothing without a network, says so, and goes on when it is back', async () => {
  const { backend, ctrl, line, place, said, services, prices } = await openBasket('lunch')
  backend.faults.set('*', { kind: 'offline' })
  // The fault stops the requests, while this call tells the app that it is offline. Both are
  // undone below, the fault first, so that requests made on reconnecting get answers.
  services.connection.setInternetOffline(true)
  ctrl.lines.changeLine(line('Garden bowl').line.id, 1)
  await settled()
  expect(line('Garden bowl').left.quantity).toBe(2)
  expect([prices.total.isEstimate, ctrl.basket.canGoOn]).toEqual([true, false])
  await ctrl.proceedToCheckout()
  expect([place()?.name, said()]).toEqual([
    'app.store-basket',
    ['This feature is not available in offline mode'],
  ])
  backend.faults.clear()
  services.connection.setInternetOffline(false)
  await settled()
  expect([prices.total.isEstimate, ctrl.basket.canGoOn]).toEqual([false, true])
  expect(services.savedBaskets.baskets).toMatchObject([{ storeId: 11, cart: { length: 6 } }])
})

it('says when no time suits all dishes, and why the way on is barred', async () => {
  const { ctrl, place, said } = await openBasket('lunch', { store: { openingPeriods: [] } })
  const reason = expect.stringContaining('clashing time restrictions')
  // Without opening periods no time is possible, and the reason is given on opening, before
  // anybody taps.
  expect([ctrl.basket.canGoOn, said()]).toEqual([false, [reason]])
  await ctrl.proceedToCheckout()
  expect([place()?.name, said()]).toEqual(['app.store-basket', [reason]])
})

it('doesn’t lead on from a store that has closed since the last price', async () => {
  const { ctrl, place, said, services } = await openBasket('lunch')
  const store = services.stores.getStore(11)!
  expect(ctrl.basket.canGoOn).toBe(true)
  // Changes the phone's own store after pricing, so proceedToCheckout has to look at the times
  // again and can't rely on the earlier canGoOn.
  store.openingPeriods = []
  await ctrl.proceedToCheckout()
  expect([place()?.name, said()]).toEqual([
    'app.store-basket',
    [expect.stringContaining('clashing time restrictions')],
  ])
})

it('leads to the menu and back, and leaves with the last dish, but keeps what was said', async () => {
  const { ctrl, open, place, services, prices } = await openBasket('grill')
  ctrl.lines.notes = 'No onions'
  ctrl.addMore()
  await settled()
  expect(place()).toMatchObject({ name: 'app.store', params: { storeId: '13' } })
  const again = await open()
  const [last, ...others] = prices.cart.lines
  // The other lines go straight through the cart. The last goes through the controller, one unit
  // down to zero, and the screen then leaves for the menu.
  for (const { line } of others) services.cart.deleteItem(line.id)
  again.lines.changeLine(last!.line.id, -1)
  await settled()
  expect([place()?.name, services.savedBaskets.baskets]).toEqual(['app.store', []])
  await takeUpBasket(services, 13, 'present')
  expect(services.cart.state.wishes.notes).toBe('No onions')
})

it('makes room for the basket of a till that has sent the customer here', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
  const { backend, open, place, services } = await openBasket('coffee')
  Object.assign(services.cart.state, { eposQRCode: 'TILL-2207' })
  backend.faults.set('/trade/retrieveEposTradeCart', { kind: 'refused', status: 503 })
  await open()
  // The till's basket can't be fetched at first, and people try again.
  vi.spyOn(services.platform.dialogs, 'alert').mockImplementationOnce(async () => {
    // The faults end inside the alert, so the till's basket can arrive only by a fetch made after
    // it. Returning true stands for trying again.
    backend.faults.clear()
    return true
  })
  await passTime(1_000)
  expect(place()?.name).toBe('app.store-checkout')
  expect(services.cart.state).toMatchObject({
    eposQRCode: 'TILL-2207',
    lines: [{ quantity: 2 }, { quantity: 1 }],
  })
})

it('lets people put something else in the place of all that they had ordered', async () => {
  const { ctrl, place, services } = await openBasket('coffee')
  const { cart } = services
  const originalOrder = aTrade({ storeId: 12 })
  cart.fillCart({
    storeId: 12,
    lines: [cart.state.lines[0]!],
    isKept: true,
    editOrderDetails: { originalOrder },
  })
  // The quantity is copied before the loop, since the taps lower the line's own.
  const { id, quantity } = cart.state.lines[0]!
  for (let tap = 0; tap < quantity; tap += 1) ctrl.lines.changeLine(id, -1)
  await settled()
  expect(place()?.name).toBe('app.store')
  // Running out of lines doesn't end the change of an order: the original stays attached for
  // whatever is chosen next.
  expect(cart.state).toMatchObject({ lines: [], editOrderDetails: { originalOrder } })
})
