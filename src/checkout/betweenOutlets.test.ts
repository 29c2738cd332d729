/*
 * Plays visits to two stores, moving between menu, basket and checkout, and checks which choices
 * stay with a basket and when they end. A phone with scripted answers talks to a simulated backend
 * under a fake clock. Answers are queued in `answers` before the call that asks for them. Opening
 * a screen again builds a new controller over the same services, so whatever it still knows has
 * come through them. A killed app is played by starting a second phone on the same backend with a
 * copy of the first one's disk.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { baskets, savedBaskets } from '../../backend/site/baskets'
import type { StoreRecord } from '../../backend/site/stores'
import { startBackend } from '../../testing/backend'
import { passTime } from '../../testing/clock'
import { personAt } from '../../testing/people'
import { startPhone, startSignedIn } from '../../testing/phone'
import { at } from '../../testing/times'
import { visit } from '../../testing/visit'
import { BasketCtrl } from '../basket/BasketCtrl'
import { Lifetime } from '../foundation/screens/Lifetime'
import { dayAt } from '../foundation/values/days'
import { getDateString, isSameDay } from '../foundation/values/time'
import { IncompleteBasketsCtrl } from '../placedOrders/baskets/IncompleteBasketsCtrl'
import { editOrder } from '../placedOrders/reopenOrder'
import { MethodsCtrl } from '../payment/methods/MethodsCtrl'
import { pay } from '../payment/orders/pay'
import { openBasket } from '../ordering/openBasket'
import { scriptedDisk } from '../platform/scripted/disk'
import { StoreCtrl } from '../store/StoreCtrl'
import { CheckoutCtrl } from './CheckoutCtrl'

const KITCHEN = 11
const COFFEE = 12
/** Milliseconds until a screen has asked for all that it wants to know. */
const QUIET = 500

// The expected times hang on this start: from Monday 10:03, tomorrow is Tue 05 Jan and the first
// time on offer in these tests is 10:10.
beforeEach(() => void vi.useFakeTimers({ now: at('10:03') }))
afterEach(() => void vi.useRealTimers())

type Phone = Pick<Awaited<ReturnType<typeof startPhone>>, 'answers' | 'services'>

/** Opens one screen after the other, as people do. */
const screensOf = ({ services }: Phone) => ({
  async menu(storeId: number) {
    const ctrl = new StoreCtrl(services, await visit(services, 'app.store', { storeId }))
    // The faked clock stands still by itself, so without this step timers and late answers that
    // the screen waits for would not come.
    await passTime(QUIET)
    return ctrl
  },
  async basket(storeId: number) {
    const ctrl = new BasketCtrl(services, await visit(services, 'app.store-basket', { storeId }))
    await passTime(QUIET)
    return ctrl
  },
  async checkout(storeId: number) {
    const ctrl = new CheckoutCtrl(services, await visit(services, 'app.store-checkout', { storeId }))
    await passTime(QUIET)
    return ctrl
  },
})

/** Maya has a basket at the Green Kitchen and one at Corner Coffee. */
async function atTwoOutlets(kitchen: Partial<StoreRecord> = {}) {
  const backend = startBackend()
  // The record is changed before the phone starts and lists the stores, so the phone gets to see
  // the changed store.
  Object.assign(
    backend.site.stores.find(({ id }) => id === KITCHEN)!,
    kitchen,
  )
  const phone = await startSignedIn('session-of-maya', backend)
  const { buildings, menus, storage, stores } = phone.services
  // Both baskets go into one array, because they are stored together under a single key below.
  const kept = ['lunch', 'coffee'].flatMap((name) => savedBaskets(backend.site, baskets[name]!))
  await Promise.all([
    buildings.list(),
    stores.list(),
    menus.download(KITCHEN),
    menus.download(COFFEE),
    storage.setCustomData('savedCartObjects', kept),
  ])
  return { ...phone, open: screensOf(phone) }
}

it('keeps what was said of an order with its basket: between outlets, back and forth, and after a kill', async () => {
  const phone = await atTwoOutlets()
  const { backend, open, services, disk } = phone
  // Taken before anything is said, as the measure for Corner Coffee: its wishes must still look
  // like this after the kitchen got notes, cutlery and a tip.
  const { wishes } = services.cart.state
  const first = await open.basket(KITCHEN)
  first.lines.notes = 'No nuts'
  first.lines.cutlery = true
  first.gifts.tip = 150
  const said = { notes: 'No nuts', cutlery: true, tip: 150 }

  const other = await open.basket(COFFEE)
  expect(services.cart.state.wishes).toMatchObject(wishes)
  other.lines.notes = 'Extra hot'
  // Goes straight to the checkout, without the basket screen in between, so the change of store
  // alone has to bring the kitchen's wishes back.
  await open.checkout(KITCHEN)
  expect(services.cart.state.wishes).toMatchObject(said)
  await open.menu(KITCHEN)
  await open.basket(KITCHEN)
  expect(services.cart.state.wishes).toMatchObject(said)

  // The new Map is a snapshot: what the second phone writes doesn't reach the first one's disk,
  // and the other way round.
  const next = await startPhone(backend, scriptedDisk(new Map(disk.values)))
  next.services.loading.reach('drawn')
  await Promise.all([next.services.customer.retrieve(), next.services.stores.list()])
  const again = screensOf(next)
  // Corner Coffee comes first, so that the kitchen's wishes must be found again after those of
  // another basket were in use.
  await again.basket(COFFEE)
  expect(next.services.cart.state.wishes.notes).toBe('Extra hot')
  await again.basket(KITCHEN)
  expect(next.services.cart.state.wishes).toMatchObject(said)
})

it('suggests to a basket only what goes well with it', async () => {
  const { open, services } = await atTwoOutlets()
  const menu = await open.menu(KITCHEN)
  await menu.cart.proceed()
  await passTime(QUIET)
  const ofKitchen = services.suggestedItems.retrieve([])
  // Guards the last check: with no suggestions for the kitchen, nothing could overlap and the test
  // would pass without proving anything.
  expect(ofKitchen).not.toEqual([])

  const list = new IncompleteBasketsCtrl(services, await visit(services, 'app.incomplete-baskets'))
  await passTime(QUIET)
  await list.viewBasket(list.baskets.find(({ store }) => store.id === COFFEE)!.basket)
  const basket = await open.basket(COFFEE)
  const names = basket.suggestions.items.map(({ name }) => name)
  // Compares by name and expects no overlap: none of the kitchen's suggestions may turn up in the
  // basket of Corner Coffee.
  expect(ofKitchen.filter(({ name }) => names.includes(name))).toEqual([])
})

it.each([false, true])(
  'begins the checkout on the day that was chosen on the menu, and comes back to it; the day is locked: %s',
  async (lockDateSelection) => {
    const { answers, open, services } = await atTwoOutlets({ lockDateSelection })
    const menu = await open.menu(KITCHEN)
    // Read before the day is chosen, so that the run with a locked day can add the same lines
    // again afterwards. The other run adds an empty list.
    const { lines } = services.cart.state
    const tomorrow = dayAt(new Date(), 1)
    answers.push([getDateString(tomorrow)])
    await menu.days.choose()
    await passTime(QUIET)
    services.cart.addToCart(lockDateSelection ? lines : [])
    await menu.cart.proceed()
    await passTime(QUIET)

    const { time, order } = await open.checkout(KITCHEN)
    // A function rather than a value, since the time is read once now and once more after the
    // clock has moved ten minutes.
    const asked = () => new Date(order.time!)
    expect(isSameDay(asked(), tomorrow)).toBe(true)
    expect(time.text).toMatch(/Tue 05 Jan/)
    // The clock moves on, the day doesn't.
    await passTime(600_000)
    expect(isSameDay(asked(), tomorrow)).toBe(true)

    // The way back: a new menu must still name the chosen day, and a second checkout opened from
    // there must begin on it too.
    const again = await open.menu(KITCHEN)
    expect(again.days.label).toBe('Tomorrow')
    const next = await open.checkout(KITCHEN)
    expect(isSameDay(new Date(next.order.time!), tomorrow)).toBe(true)
  },
)

const twoFloors = {
  meetingRooms: [1, 2].map((id) => ({ id, name: `Floor ${id}`, roomType: 'meeting_room' })),
  distributionPostcode: 'BS1',
  deliveryAddressChoice: 1,
}

/** When, where and by whom an order is had and paid. */
function plansOf({ services }: Phone, { order, payer, place, tenders }: CheckoutCtrl) {
  // The chosen method is read through a new controller, so it shows what is kept for this payer
  // and not what an earlier controller remembers.
  const { chosen } = new MethodsCtrl(services, payer)
  const { address, point } = place
  const { credit } = tenders.split
  // The order of these five matters: tests compare them by position, and one cuts off the last two
  // to leave out method and credit. A time that isn't set stays null instead of becoming a date in
  // 1970.
  return [
    order.time && new Date(order.time),
    point.chosen?.id,
    address.state.chosenId,
    chosen?.id,
    credit.amount,
  ]
}

it('keeps what people have chosen at the checkout with the basket, until it is ordered', async () => {
  const phone = await atTwoOutlets(twoFloors)
  const { answers, backend, open, services, disk } = phone
  await services.savedCards.refreshAll()
  const first = await open.checkout(KITCHEN)
  // In the order of `plansOf`: time, meeting room, address, payment method, credit. The room is
  // compared as the string '2', the address as the number 2, though its answer below is
  // 'address_2'.
  const chosen = [at('12:30', 'Tue'), '2', 2, 'pm_maya_mastercard', 100]
  // Queued in the order in which the four changes below ask. Swapping two of those calls would
  // hand an answer to the wrong question.
  answers.push(chosen[0], '2', 'address_2', 'pm_maya_mastercard')
  await first.time.change()
  await first.place.point.change()
  await first.place.address.change()
  await new MethodsCtrl(services, first.payer).choose()
  first.tenders.wishes.useCredit(100)

  await open.menu(KITCHEN)
  const { lines } = services.cart.state
  // The basket itself changes here: a copy of its first line goes in under a new id. The plans
  // must outlast that, as they belong to the basket and not to its exact lines.
  services.cart.addToCart([{ ...lines[0]!, id: 'more' }])
  await openBasket(services, { storeId: KITCHEN })
  expect(plansOf(phone, await open.checkout(KITCHEN))).toEqual(chosen)

  const next = await startPhone(backend, scriptedDisk(new Map(disk.values)))
  next.services.loading.reach('drawn')
  const { customer, savedCards, stores } = next.services
  // The saved cards are loaded as well, since `plansOf` also reads the chosen payment method.
  await Promise.all([customer.retrieve(), stores.list(), savedCards.refreshAll()])
  const again = await screensOf(next).checkout(KITCHEN)
  expect(plansOf(next, again)).toEqual(chosen)
  next.answers.push('Yes')
  await pay(next.services, again.payer, 'pm_maya_mastercard')
  await passTime(QUIET)
  // The last request counts. Its body is read from a clone, because a body can be read only once
  // and the recorded request should stay readable.
  const sent = backend.requestsTo('/trade/add').at(-1)!
  expect(await sent.clone().json()).toMatchObject({
    requestedCompletionTime: at('12:30', 'Tue').getTime(),
    meetingRoomId: 2,
    destinationPostcode: 'BS1 4QA',
    customerCredit: 100,
  })

  // The same lines in a new basket, after the order: time, address, card and credit are no longer
  // the chosen ones (10:10 instead of Tuesday 12:30, credit 1150 instead of 100). The meeting room
  // is still '2'.
  next.services.cart.fillCart({ storeId: KITCHEN, lines })
  const usual = [at('10:10'), '2', 1, 'pm_maya_visa', 1150]
  expect(plansOf(next, await screensOf(next).checkout(KITCHEN))).toEqual(usual)
})

/** What each allowance pays. */
const payers = ({ tenders }: CheckoutCtrl) => tenders.split.allowances.creditAllowanceMap

/** Who pays at the checkout, and what people hear there, once the app was killed. */
async function startAnew({ backend, disk }: Awaited<ReturnType<typeof atTwoOutlets>>) {
  // Each call copies the first phone's disk again, so a voucher that one restart gives up is still
  // there for the next restart to judge.
  const next = await startPhone(backend, scriptedDisk(new Map(disk.values)))
  next.services.loading.reach('drawn')
  await Promise.all([next.services.customer.retrieve(), next.services.stores.list()])
  const ctrl = await screensOf(next).checkout(KITCHEN)
  return [payers(ctrl), next.said()]
}

// In the maps of this test, key 9 is what the voucher pays and key 1 is what the company pays.
it('lets a voucher pay until its basket is ordered, also beside the company, or until it no longer holds', async () => {
  const phone = await atTwoOutlets()
  const { backend, open, services } = phone
  const first = await open.checkout(KITCHEN)
  await first.voucher.check('HARBOUR-TREAT')
  await open.basket(KITCHEN)
  const again = await open.checkout(KITCHEN)
  expect(payers(again)).toEqual({ 9: 300 })

  expect(await startAnew(phone)).toEqual([{ 9: 300 }, []])
  // The line is back before the price comes.
  backend.faults.set('/customer/employeeAllowance', { kind: 'offline' })
  backend.faults.set('/cart', { kind: 'late', milliseconds: 200 })
  // Runs on the fake clock, so it fires while `startAnew` passes time: the faults end after 100
  // ms, the late price comes after 200 ms. Failing to reach the backend must not be taken for an
  // invalid code, hence no message.
  setTimeout(() => backend.faults.clear(), 100)
  expect(await startAnew(phone)).toEqual([{}, []])
  const maya = personAt(backend.site, 'Maya')
  const { vouchers } = maya
  maya.vouchers = {}
  const ended = [{ 1: 800 }, ['The code you entered is invalid']]
  expect(await startAnew(phone)).toEqual(ended)
  // The voucher exists again but its 300 are spent, which must end like a voucher that is gone:
  // the company pays 800 and people hear why.
  maya.vouchers = { 'HARBOUR-TREAT': { ...vouchers['HARBOUR-TREAT']!, amountSpent: 300 } }
  expect(await startAnew(phone)).toEqual(ended)
  maya.vouchers = vouchers

  // `again` is the kitchen's checkout from before the restarts. The company now pays beside the
  // voucher there, while Corner Coffee below gets the company's 800 alone.
  again.tenders.wishes.useAllowance(maya.allowances[0]!, true)
  expect(payers(await open.checkout(COFFEE))).toEqual({ 1: 800 })
  const last = await open.checkout(KITCHEN)
  // A mistyped code is refused, and the payment below shows that it doesn't push out the voucher
  // that already holds.
  expect(await last.voucher.check('HARBOUR-TRAET')).toBe(false)
  await pay(services, last.payer, 'pm_maya_visa')
  await passTime(QUIET)
  const sent = backend.requestsTo('/trade/add').at(-1)!
  const paid = { couponId: 'HARBOUR-TREAT', creditAllowanceMap: { 1: 800, 9: 300 } }
  expect(await sent.clone().json()).toMatchObject(paid)
})

it.each([
  ['nobody pays', { closeHour: 14 }, {}],
  ['the company pays', {}, { 1: 800 }],
  ['nothing is left of what the company pays', { amountSpent: 800 }, { 1: 0 }],
])('brings a voucher back with its time, after a look at one at which %s', async (_what, company, others) => {
  const phone = await atTwoOutlets()
  const maya = personAt(phone.backend.site, 'Maya')
  // Each case alters the company's allowance before the checkout opens. With 800 spent it still
  // appears in the map, but pays 0.
  Object.assign(maya.allowances[0]!, company)
  maya.vouchers['HARBOUR-TREAT']!.closeHour = 14
  const ctrl = await phone.open.checkout(KITCHEN)
  await ctrl.voucher.check('HARBOUR-TREAT')
  const lookAt = async (time: string) => {
    phone.answers.push(at(time))
    await ctrl.time.change()
    await passTime(QUIET)
    return [payers(ctrl), phone.said()]
  }
  // 15:00 lies after the voucher's closing hour of 14, so it stops paying, but silently: it is out
  // of its time, not invalid.
  expect(await lookAt('15:00')).toEqual([others, []])
  expect(await startAnew(phone)).toEqual([others, []])
  // Back before 14 the voucher pays its 300 without the code being entered again, and it pays
  // alone in all three cases.
  expect(await lookAt('12:00')).toEqual([{ 9: 300 }, []])
})

it('begins with what an order had that is changed, and keeps what people choose in its place', async () => {
  const phone = await atTwoOutlets(twoFloors)
  const { answers, backend, open, services } = phone
  // The second address. The order below carries only its coordinates, so the expected address id 2
  // has to be found from the place.
  const [, studio] = await services.addresses.getCustomerAddresses()
  const { id } = backend.site.trades.place(Date.now(), ['Garden bowl'], {
    state: 1,
    requestedCompletionTime: at('13:00').getTime(),
    meetingRoomId: 1,
    deliveryDestination: { latitude: studio!.latitude, longitude: studio!.longitude },
  })
  const plans = async () => plansOf(phone, await open.checkout(KITCHEN)).slice(0, 3)
  await editOrder(services, new Lifetime(), await services.latestOrder.refreshOrder(id))
  await open.basket(KITCHEN)
  expect(await plans()).toEqual([at('13:00'), '1', 2])

  const { place, time } = await open.checkout(KITCHEN)
  answers.push(at('14:00'), '2', 'address_1')
  await time.change()
  await place.point.change()
  await place.address.change()
  // Opening the basket again must not bring back the 13:00, room 1 and address 2 of the original
  // order.
  await openBasket(services, { storeId: KITCHEN })
  expect(await plans()).toEqual([at('14:00'), '2', 1])

  const { days } = await open.menu(KITCHEN)
  answers.push([getDateString(at('0:00', 'Tue'))])
  await days.choose()
  // The menu changes only the day: 14:00 stays and moves to Tuesday. A time chosen at the checkout
  // afterwards replaces both, which leads back to 10:10 today.
  expect(await plans()).toEqual([at('14:00', 'Tue'), '2', 1])
  const last = await open.checkout(KITCHEN)
  answers.push(last.time.possibleTimes!.earliest)
  await last.time.change()
  expect(await plans()).toEqual([at('10:10'), '2', 1])
})

it('shows a changed order that was placed as the app was killed, and takes the basket for no new one', async () => {
  const phone = await atTwoOutlets()
  const { backend, open, services, disk } = phone
  const { id } = backend.site.trades.place(Date.now(), ['Garden bowl'], { state: 1 })
  await editOrder(services, new Lifetime(), await services.latestOrder.refreshOrder(id))
  await open.basket(KITCHEN)
  const { payer } = await open.checkout(KITCHEN)
  // The backend takes the changed order, but the phone doesn't learn of it, and with both order
  // lists offline it can't look it up either.
  backend.site.mishap.next = 'lost'
  backend.faults.set('/trade/latest', { kind: 'offline' })
  backend.faults.set('/trade/fullListBreakdown', { kind: 'offline' })
  // Not awaited, because the phone is given up while the payment is still under way.
  void pay(services, payer, 'pm_maya_visa')
  await passTime(QUIET)
  backend.faults.clear()

  const next = await startPhone(backend, scriptedDisk(new Map(disk.values)))
  next.services.loading.reach('drawn')
  await Promise.all([next.services.customer.retrieve(), next.services.stores.list()])
  await screensOf(next).checkout(KITCHEN)
  const [changed] = backend.site.trades.of(101)
  expect(changed).toMatchObject({ replaces: id })
  // Nothing is asked or announced; the checkout gives way to the page of the order that replaced
  // the old one.
  expect([next.shown, next.services.navigation.current]).toMatchObject([
    [],
    { name: 'app.latest-order', params: { orderId: changed!.id } },
  ])
})

it('keeps an order that is changed while people add to it, where the checkout is all that they see of it', async () => {
  const { backend, open, services } = await atTwoOutlets()
  Object.assign(services.buildings.getCurrentBuilding(), { isFreeIssue: true })
  const { id } = backend.site.trades.place(Date.now(), ['Garden bowl'], { state: 1 })
  await editOrder(services, new Lifetime(), await services.latestOrder.refreshOrder(id))
  const checkout = await open.checkout(KITCHEN)
  await checkout.addMore()
  await open.menu(KITCHEN)
  // `[{}]` demands exactly one line, whatever it holds: the line of the changed order, neither
  // lost nor doubled.
  expect(services.cart.state).toMatchObject({ lines: [{}], editOrderDetails: { originalOrder: { id } } })
})

it('asks before what is repeated takes the place of an open basket, where people add to it at the checkout', async () => {
  const { answers, open, services, shown } = await atTwoOutlets()
  const { cart, savedBaskets: kept } = services
  await kept.populateIncompleteCarts()
  const lunch = kept.baskets.find(({ storeId }) => storeId === KITCHEN)!
  cart.fillCart({ storeId: KITCHEN, lines: lunch.cart })
  for (const line of lunch.cart) cart.warn(line)()
  cart.accept(lunch.cart)
  const checkout = await open.checkout(KITCHEN)
  const asked = []
  for (const answer of ['No', 'Yes']) {
    answers.push(answer)
    await checkout.addMore()
    // `splice(0)` empties the list while counting, so each round counts its own questions. Both
    // answers cost one question; No keeps the saved basket, Yes removes it.
    asked.push([shown.splice(0).length, kept.baskets.some(({ id }) => id === lunch.id)])
  }
  expect(asked).toEqual([
    [1, true],
    [1, false],
  ])
})
