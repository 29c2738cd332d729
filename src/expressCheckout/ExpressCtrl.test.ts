/*
 * Plays the one-tap order through from the landing screen: `ExpressTaps` takes up a past order,
 * the sheet's controller prices it, and `pay` places it with a scripted backend. `atLanding` signs
 * somebody in and catches the sheet's window, so that a test holds the controller and decides when
 * the sheet closes. The tests then look at the basket, the navigation and the backend's trades.
 * Timeouts are faked, so late replies arrive when a test passes the time for them.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { itemNamed, usualChoices } from '../../backend/site/offers'
import type { StoreRecord } from '../../backend/site/stores'
import { startBackend } from '../../testing/backend'
import { aLine } from '../../testing/cart'
import { passTime, settled } from '../../testing/clock'
import { startSignedIn } from '../../testing/phone'
import { at } from '../../testing/times'
import { personAt } from '../../testing/people'
import { Lifetime } from '../foundation/screens/Lifetime'
import type { PastOrder } from '../ordering/cart/pastCart'
import { lastPlaceKey } from '../ordering/places/CollectionPointCtrl'
import { pay } from '../payment/orders/pay'
import { scriptedDisk, type ScriptedDisk } from '../platform/scripted/disk'
import type { ExpressCtrl } from './ExpressCtrl'
import ExpressSheet from './ExpressSheet.vue'
import { ExpressTaps } from './ExpressTaps'

// Promises stay real and settle by themselves; a timeout waits for the faked clock.
beforeEach(() => void vi.useFakeTimers({ now: at('12:03'), toFake: ['Date', 'setTimeout', 'clearTimeout'] }))
afterEach(() => void vi.useRealTimers())

const KITCHEN = 11
const COFFEE = 12

/** Somebody is at the landing screen, with what they have ordered before. */
async function atLanding(who = 'maya', backend = startBackend(), disk?: ScriptedDisk) {
  const phone = await startSignedIn(`session-of-${who}`, backend, disk)
  const { services } = phone
  const { buildings, orders, savedBaskets, savedCards, stores } = services
  // Loaded before any tap, because `tap` reads the newest order from `getLastFewOrders` without
  // waiting.
  await Promise.all([stores.list(), buildings.list(), orders.lastTenOrders(), savedCards.refreshAll()])
  await savedBaskets.populateIncompleteCarts()
  const life = new Lifetime()
  life.onEnd(services.navigation.onChange(() => life.end()))
  const taps = new ExpressTaps<string>(services, life)
  const sheets: { ctrl: ExpressCtrl; close(): void }[] = []
  const { windows } = services.platform
  // Bound before the spy takes its place. Windows other than the sheet, such as questions, still
  // go this way; calling `windows.open` inside the mock would call the mock again without end.
  const open = windows.open.bind(windows) as (...given: unknown[]) => never
  vi.spyOn(windows, 'open').mockImplementation((component: unknown, props: object) => {
    if (component !== ExpressSheet) return open(component, props)
    let close = () => {}
    // Stays pending until the test calls `close`, so the sheet counts as showing and the taps stay
    // busy.
    const answer = new Promise<void>((resolve) => (close = resolve))
    sheets.push({ ...(props as { ctrl: ExpressCtrl }), close })
    return { answer, close }
  })
  /** Gives what the sheet shows; undefined: none has opened. */
  const tap = async (order: PastOrder = orders.getLastFewOrders()[0]!, card = String(order.id)) => {
    // The next free index, taken before the tap: with one sheet opened earlier it is 1, and if no
    // new one opens the result is undefined, not the old controller.
    const before = sheets.length
    // Not awaited, since `order` resolves after the sheet has closed.
    void taps.order(order, card)
    await passTime(500)
    return sheets[before]?.ctrl
  }
  const press = async ({ methods, payer }: ExpressCtrl) => {
    await pay(services, payer, methods.isOpen ? methods.chosen!.id : 'none')
    await settled()
  }
  const dish = (name: string, storeId = KITCHEN, quantity = 1) => {
    const item = itemNamed(backend.site.menus, storeId, name)
    const modifierObjects = usualChoices(item).map((modifierId) => ({ modifierId, quantity: 1 }))
    return { menuItemLevelId: item.menuItemLevels[0]!.id, quantity, modifierObjects }
  }
  const customerId = services.customer.load()!.id!
  // Reads the backend anew at each call, so counts from before and after a payment can be
  // compared.
  const placed = () => backend.site.trades.of(customerId)
  return { ...phone, dish, life, placed, press, sheets, tap, taps }
}

/**
 * Fills in what the lines alone don't tell. `more` is spread last and wins: `{ storeId: COFFEE }`
 * moves the order to the other outlet.
 */
const past = (lines: PastOrder['lines'], more: Partial<PastOrder> = {}): PastOrder => ({
  id: 4000,
  storeId: KITCHEN,
  type: 7,
  lines,
  mealDealIds: [],
  ...more,
})

it('orders the usual at once, to the outlet’s own counter, and leads on to the order', async () => {
  const { placed, press, services, tap } = await atLanding()
  const before = placed().length
  const ctrl = (await tap())!
  expect(ctrl.time.text).toMatch(/^ASAP/)
  expect(ctrl.place.point.text).toBe('Level 2 counter')
  expect([ctrl.payer.blocked, ctrl.payer.screen.step]).toEqual([null, null])
  // Impatient people tap more than once.
  await Promise.all(Array.from({ length: 10 }, () => press(ctrl)))
  // Ten presses at once may add one trade, not ten: the later ones must find the payment already
  // on its way.
  expect(placed().length).toBe(before + 1)
  expect(services.navigation.current).toMatchObject({
    name: 'app.latest-order',
    params: { orderId: placed()[0]!.id },
  })
})

it('leaves out what has gone, and tells how much; equal dishes stay lines of their own', async () => {
  const { dish, services, shown, tap } = await atLanding()
  const latte = dish('Harbour latte', COFFEE)
  // Differs from the first latte in its note alone. Merging the two into one line of quantity 2
  // would lose the note.
  const withNote = { ...latte, comments: 'Extra hot' }
  // No dish on the menu has this id, so of three lines two remain and one is reported.
  const cake = { ...latte, menuItemLevelId: 999_999 }
  await tap(past([latte, withNote, cake], { storeId: COFFEE }))
  expect(services.cart.state.lines.length).toBe(2)
  expect(shown.map(({ message }) => message)).toEqual(['1 item is unavailable. '])
})

it('opens nothing for somebody who wants none of the dishes after all, and leaves the basket as it was', async () => {
  const { answers, dish, services, sheets, shown, tap } = await atLanding()
  const { cart } = services
  cart.fillCart({ storeId: KITCHEN, lines: [] })
  // A copy, as the cart's state changes in place; the object itself would equal itself whatever
  // happened.
  const before = { ...cart.state }
  // Queued before the tap, because the question comes up while the order is being taken up.
  answers.push('No')
  await tap(past([dish('Almond brownie')]))
  expect([shown.length, sheets.length]).toEqual([1, 0])
  expect(cart.state).toEqual(before)
})

it('opens one sheet for two taps, without a card that was tapped before, and then the basket of before', async () => {
  const { backend, dish, services, sheets, taps } = await atLanding()
  services.cart.fillCart({ storeId: KITCHEN, lines: [aLine(dish('Turkey club'))], isKept: true })
  const before = { ...services.cart.state }
  const bowl = past([dish('Garden bowl')], { id: 1 })
  const coffee = past([dish('Flat white', COFFEE)], { id: 2, storeId: COFFEE })
  // Holds the first order back for 2,000 ms, so that the taps after 300 ms find it still on its
  // way.
  backend.faults.set('/menu/listV4', { kind: 'late', milliseconds: 2_000 })
  void taps.order(bowl, 'bowl')
  await passTime(300)
  expect(taps.button).toBe('bowl')
  void taps.order(coffee, 'coffee')
  // The same card once more. The quantity of 1 below shows that this adds no second coffee.
  void taps.order(coffee, 'coffee')
  // Long enough even for two menu requests in a row, which take 4,000 ms.
  await passTime(6_000)
  // The button's mark goes once the sheet is there, but the taps stay busy until it is closed.
  expect([sheets.length, taps.button, taps.areBusy]).toEqual([1, null, true])
  expect(services.cart.state).toMatchObject({ storeId: COFFEE, lines: [{ quantity: 1 }] })
  sheets[0]!.close()
  await settled()
  expect([taps.areBusy, sheets[0]!.ctrl.sheet.ended]).toEqual([false, true])
  // Closing without paying brings back the earlier basket, not an empty one.
  expect(services.cart.state).toEqual(before)
})

const room = (id: number, name: string) => ({ id, name, roomType: 'meeting_room' })

// The columns are the place, the outlet's changed fields, who orders, the text shown for the
// place, and the step that still stands before payment. Undefined: nothing stands in the way.
it.each<[string, Partial<StoreRecord>, string, string, string | undefined]>([
  ['own counter', {}, 'maya', 'Level 2 counter', undefined],
  ['first place where it has no counter', { noDefaultCollectionPoint: true }, 'maya', 'A', undefined],
  [
    'place that somebody has to choose',
    { noDefaultCollectionPoint: true },
    'sam',
    'Choose collection point',
    'Choose collection point',
  ],
  [
    'own counter, once an institution knows for what it pays',
    { showSpecialReferencesCheckout: true },
    'maya',
    'Level 2 counter',
    'Fill-in Order References',
  ],
])('takes an order to the outlet’s %s', async (_where, fields, who, text, step) => {
  const backend = startBackend()
  const outlet = backend.site.stores.find(({ id }) => id === KITCHEN)!
  // The outlet has meeting rooms in every row, so the first one shows that its own counter goes
  // before them. This is set before `atLanding`, which loads the list of outlets.
  Object.assign(outlet, { meetingRooms: [room(1, 'A'), room(2, 'B')], ...fields })
  const { dish, services, tap } = await atLanding(who, backend)
  const ctrl = (await tap(past([dish('Garden bowl')], { id: 0 })))!
  expect([ctrl.place.point.text, ctrl.payer.screen.step?.text]).toEqual([text, step])
  // Rows without a step end here; the others must lead on to the checkout.
  if (!step) return
  ctrl.payer.screen.step!.run()
  await settled()
  expect(services.navigation.current).toMatchObject({ name: 'app.store-checkout', params: { storeId: '11' } })
})

// Building, outlet, and the method that is chosen beforehand. Undefined: people have to choose one
// at the checkout.
it.each([
  [3, 31, 'multisafepay'],
  [20, 201, 'worldlineblue'],
  [21, 211, undefined],
  [22, 221, undefined],
  [23, 231, 'razorpay'],
  [24, 241, undefined],
])('pays at once where it can, else at the checkout: site %i', async (building, storeId, method) => {
  const backend = startBackend()
  const maya = personAt(backend.site, 'Maya')
  // Takes away credit, allowances and saved cards, so that nothing of hers can pay in place of the
  // site's own methods.
  Object.assign(maya, { allowances: [], buildings: [building], credit: 0, cards: {} })
  maya.customer.building = building
  const { services, tap } = await atLanding('maya', backend)
  services.paymentProvider.choosePaymentProvider()
  // `getStoreMenu` below gives what is there without waiting, so the menu must have come first.
  await services.menus.download(storeId)
  const [item] = services.menus.getStoreMenu(storeId)[0]!.menuSubcategories[0]!.menuItems
  const line = { menuItemLevelId: item!.menuItemLevels[0]!.id, quantity: 1, modifierObjects: [] }
  const ctrl = (await tap(past([line], { storeId })))!
  const { step } = ctrl.payer.screen
  expect([ctrl.methods.chosen?.id, step?.text]).toEqual([
    method,
    method ? undefined : 'Select payment method',
  ])
  // With a method there is no step to run, so the app is still where it started.
  step?.run()
  await settled()
  expect(services.navigation.current?.name).toBe(method ? 'app.before-home' : 'app.store-checkout')
})

it('takes what was scanned last time back to the shelf, with a basket that the phone keeps', async () => {
  const { dish, services, tap } = await atLanding()
  // Type 3 replaces the 7 that `past` gives, which makes this an order of scanned goods.
  const ctrl = (await tap(past([dish('Americano', COFFEE)], { storeId: COFFEE, type: 3 })))!
  expect([ctrl.place.missing, ctrl.payer.blocked]).toEqual([null, null])
  ctrl.goOn()
  await settled()
  expect(services.navigation.current).toMatchObject({ name: 'app.scan', params: { storeId: COFFEE } })
  expect(services.cart.state.isKept).toBe(true)
})

it('lets guests look, and sign in where only customers may order', async () => {
  const { dish, services, tap } = await atLanding()
  const ctrl = (await tap(past([dish('Garden bowl')])))!
  // Changed while the sheet is open: the step is worked out when it is read, so it follows the
  // session and the building.
  services.session.state.anonymousLogin = true
  // The spy still passes calls through while its argument is built, so the spread copies the real
  // building and just the guest flag differs.
  vi.spyOn(services.buildings, 'getCurrentBuilding').mockReturnValue({
    ...services.buildings.getCurrentBuilding(),
    allowMobileGuestOrder: false,
  })
  expect(ctrl.payer.screen.step?.text).toBe('Login to Continue')
})

it('keeps the place for the next checkout once the order is placed, not before', async () => {
  const { press, services, sheets, tap } = await atLanding()
  const kept = () => services.storage.getCustomData(lastPlaceKey(KITCHEN))
  await services.storage.setCustomData(lastPlaceKey(KITCHEN), '112')
  await tap()
  sheets[0]!.close()
  await settled()
  // Closing unpaid must leave the earlier place alone; the payment below is what replaces it.
  expect(await kept()).toBe('112')
  await press((await tap())!)
  expect(await kept()).toBe('-1')
})

it('stops no payment by closing, and opens no other sheet before it is known what became of it', async () => {
  const { backend, placed, press, services, sheets, tap } = await atLanding()
  const before = placed().length
  // The reply needs 3,000 ms. The sheet closes at 1,000, the second tap has waited until 1,500,
  // and the answer falls into the 4,000 ms after that.
  backend.faults.set('/trade/add', { kind: 'late', milliseconds: 3_000 })
  // Kept, not awaited, so that the sheet can be closed in the middle of the payment.
  const pressed = press((await tap())!)
  await passTime(1_000)
  sheets[0]!.close()
  await tap()
  await passTime(4_000)
  await pressed
  expect([placed().length, sheets.length]).toEqual([before + 1, 1])
  expect(services.navigation.current?.name).toBe('app.latest-order')
})

it('shows the order of an app that was killed after the press, instead of another sheet', async () => {
  const backend = startBackend()
  // Both phones share one backend, so the count at the end covers the trades of both.
  const killed = await atLanding('maya', backend)
  const before = killed.placed().length
  backend.faults.set('/trade/add', { kind: 'cut', milliseconds: 100 })
  void killed.press((await killed.tap())!)
  await passTime(200)
  killed.life.end()
  backend.faults.clear()
  // The second phone starts with a copy of the first one's disk, which is what outlasts a killed
  // app. What was in memory is gone, so the unfinished payment must be found from there.
  const { placed, services, sheets, tap } = await atLanding(
    'maya',
    backend,
    scriptedDisk(new Map(killed.disk.values)),
  )
  await tap(killed.services.orders.getLastFewOrders()[0])
  await passTime(20_000)
  expect([placed().length, sheets.length]).toEqual([before + 1, 0])
  expect(services.navigation.current?.name).toBe('app.latest-order')
})

it('keeps the dishes when no price comes, and asks again once the network is back', async () => {
  const { backend, network, tap } = await atLanding()
  backend.faults.set('/cart', { kind: 'offline' })
  const ctrl = (await tap())!
  await passTime(10_000)
  // A failed price must not empty the basket: the line stays, though paying is blocked.
  expect([ctrl.prices.state.phase, ctrl.prices.cart.lines.length]).toEqual(['failed', 1])
  expect(ctrl.payer.blocked).not.toBeNull()
  backend.faults.clear()
  // Mending the backend alone tells the phone nothing. The network has to go and come back, as its
  // return is what makes the controller ask again.
  network.switchTo(false)
  await settled()
  network.switchTo(true)
  await passTime(1_000)
  expect(ctrl.payer.blocked).toBeNull()
})

it('closes with its last dish, and leads to the menu with a basket that the phone keeps', async () => {
  const { services, tap } = await atLanding()
  const first = (await tap())!
  const [line] = services.cart.state.lines
  // The line has a quantity of 1, so one less removes it, and a sheet without dishes ends itself.
  first.lines.changeLine(line!.id, -1)
  expect(first.sheet.ended).toBe(true)
  // Lets the ended sheet's `show` resolve. Until then the taps are busy and the next one would
  // open nothing.
  await settled()
  const ctrl = (await tap())!
  // The sheet's basket is a passing one; `addMore` is what has the phone keep it.
  expect(services.cart.state.isKept).toBe(false)
  ctrl.addMore()
  await settled()
  expect(services.savedBaskets.baskets.map(({ id }) => id)).toContain(services.cart.state.cartId)
  expect(services.navigation.current?.name).toBe('app.store')
})
