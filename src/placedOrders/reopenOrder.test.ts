/*
 * Tests how a placed order gets back into the basket, either to be changed (`editOrder`) or to be
 * ordered again (`reorder`). Orders are placed directly on the simulated backend, whose menus the
 * tests then alter to sell out dishes or change recipes. The results are read from the cart, the
 * saved baskets, the dialogs and the navigation. Much of it is about what must survive: the
 * original order, baskets that people had begun, and the cart when nothing can be taken up.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { changeMenu } from '../../backend/site/menus'
import { allergens } from '../../backend/site/menus/allergens'
import { itemNamed } from '../../backend/site/offers'
import { ORDER_STATE } from '../orders/records/orderStates'
import { settled } from '../../testing/clock'
import { startSignedIn } from '../../testing/phone'
import { Lifetime } from '../foundation/screens/Lifetime'
import { confirmAllergies } from '../ordering/cart/allergyQuestions'
import { finishOrder } from '../payment/orders/finishOrder'
import { OrderActions } from './page/OrderActions'
import { OrderPageCtrl } from './page/OrderPageCtrl'
import { editOrder, reorder } from './reopenOrder'

const KITCHEN = 11

let phone: Awaited<ReturnType<typeof startSignedIn>>
beforeEach(async () => {
  phone = await startSignedIn()
  await phone.services.stores.list()
})

const place = (dishes: string[], state: number) =>
  phone.backend.site.trades.place(Date.now(), dishes, { state })
const levelOf = (dish: string) => itemNamed(phone.backend.site.menus, KITCHEN, dish).menuItemLevels[0]!
/**
 * Changes the backend's menu only; the phone doesn't know of it until it loads the menu again.
 */
const sellOut = (dish: string) => changeMenu(phone.backend.site, KITCHEN, () => (levelOf(dish).hidden = true))
/**
 * Names come from the menu that the phone has now, so a line whose item isn't in it shows up as
 * undefined.
 */
const inCart = () => {
  const { cart, cartTotals } = phone.services
  return cart.state.lines.map((line) => cartTotals.menu.of(line)?.item.name)
}

test('two taps open one basket with all that the order has, and the order stands until it is placed', async () => {
  const { services } = phone
  // A basket of the same kitchen, begun before the edit. It has to outlive everything that
  // follows.
  const begun = { id: 'begun', storeId: KITCHEN, orderType: 7, cart: [{ menuItemLevelId: 1, quantity: 1 }] }
  await services.storage.setCustomData('savedCartObjects', [begun])
  const { id } = place(['Garden bowl', 'Falafel wrap'], 1)
  const life = new Lifetime()
  const { known } = new OrderPageCtrl(services, life, id)
  const actions = new OrderActions(services, life, () => known.value)
  // The page loads the order by itself; until it is known, there is nothing to edit.
  await vi.waitFor(() => expect(actions.canEdit).toBe(true))
  // Both taps start together. If each filled the cart, there would be four lines instead of two.
  await Promise.all([actions.edit(), actions.edit()])
  expect(inCart()).toEqual(['Garden bowl', 'Falafel wrap'])
  expect(services.cart.state.editOrderDetails?.originalOrder.id).toBe(id)
  expect(services.navigation.trail.map(({ name }) => name).slice(-2)).toEqual([
    'app.before-home',
    'app.store-basket',
  ])
  expect(known.value?.trade.state).toBe(1)

  // The last wraps of the kitchen are in this order: they stay in it.
  changeMenu(phone.backend.site, KITCHEN, () =>
    Object.assign(levelOf('Falafel wrap'), { inventoryLevel: 0, toggleHideActive: true }),
  )
  await services.menus.refresh(KITCHEN)
  // The wrap has an inventory of 0, and still the check finds nothing to object to, as the order
  // already holds it.
  expect(services.cart.checkQuantityRestrictions()).toBe(false)
  // Saves the edit as a basket of its own, next to the one begun earlier, so that `isLeft` can
  // show that going back removes it again.
  services.cart.saveIncompleteCart()
  await settled()

  // Whoever goes back leaves the order as it is, and the next basket replaces nothing.
  const isLeft = () => {
    expect(services.cart.state).toMatchObject({ lines: [], editOrderDetails: null })
    expect(services.savedBaskets.baskets.map((basket) => basket.id)).toEqual(['begun'])
  }
  expect(services.savedBaskets.baskets).toMatchObject([
    { editOrderDetails: { originalOrder: { id } } },
    { id: 'begun' },
  ])
  services.navigation.back()
  await settled()
  isLeft()
  // Whoever can't get to the basket leaves the order as it is, too.
  const go = vi.spyOn(services.navigation, 'go').mockRejectedValueOnce(new TypeError('The line is cut'))
  await actions.edit()
  expect(go).toHaveBeenCalledOnce()
  isLeft()
  life.end()
})

test('the basket that people had begun stays while they change an order there, and once it is placed or over', async () => {
  const { services } = phone
  const { cart, latestOrder, navigation, savedBaskets, storage } = services
  const begun = { id: 'begun', storeId: KITCHEN, orderType: 7, cart: [{ menuItemLevelId: 1, quantity: 1 }] }
  await storage.setCustomData('savedCartObjects', [begun])
  const order = await latestOrder.refreshOrder(place(['Garden bowl'], 1).id)
  const saved = () => savedBaskets.baskets.map(({ id }) => id)

  await editOrder(services, new Lifetime(), order)
  cart.saveIncompleteCart()
  await settled()
  // The id is kept to prove later that the same basket is taken up again, and not a new one made
  // from the order.
  const changed = cart.state.cartId
  // People change more of the order another time.
  cart.incrementCartItem(cart.state.lines[0]!.id)
  cart.wish({ place: '2' })
  // Moves the cart on to another store, so that the second edit can't simply find its lines still
  // there.
  cart.begin({ storeId: 12 })
  await editOrder(services, new Lifetime(), order)
  // The order itself has one bowl. A quantity of 2 and the wish can only come from the saved
  // basket.
  expect(cart.state).toMatchObject({ cartId: changed, lines: [{ quantity: 2 }], wishes: { place: '2' } })
  cart.endEdit()
  await settled()
  // Both baskets are there, should the app be killed now.
  expect(await storage.getCustomData('savedCartObjects')).toMatchObject([{ id: changed }, { id: 'begun' }])
  // Finishing names the edited basket by its id, so that one goes and the other basket of the same
  // kitchen stays.
  finishOrder(services, { cartId: changed, dishes: cart.state.lines }, order)
  await navigation.go('app.latest-order', { orderId: order.id })
  await settled()
  expect(saved()).toEqual(['begun'])
})

test('an order is repeated with what can still be had of it, and without what people are allergic to', async () => {
  const { services, shown } = phone
  // Of four dishes two remain: the wrap is sold out, and the brownie falls to the allergen
  // warning.
  const order = place(['Garden bowl', 'Falafel wrap', 'Miso salmon bowl', 'Almond brownie'], ORDER_STATE.done)
  sellOut('Falafel wrap')
  await reorder(services, new Lifetime(), await services.latestOrder.refreshOrder(order.id))
  // The warning comes first, and what couldn't be had is told after it.
  expect(shown.map(({ title }) => title)).toEqual(['Allergen Warning', 'Reorder'])
  expect(inCart()).toEqual(['Garden bowl', 'Miso salmon bowl'])
  await settled()
  expect(services.savedBaskets.baskets).toMatchObject([{ storeId: KITCHEN, fromReorderTradeId: order.id }])
  expect(services.navigation.current?.name).toBe('app.store-basket')
})

test('a recipe that changes while people answer for another dish gets a question of its own', async () => {
  const { services, shown } = phone
  const { latestOrder, menus, notices } = services
  const order = place(['Garden bowl', 'Almond brownie'], ORDER_STATE.done)
  // Stands in for the first question and changes the bowl's recipe while it is open. Returning
  // true accepts the brownie. As the phone's own dialogs aren't involved, `shown` stays empty.
  vi.spyOn(notices, 'confirm').mockImplementationOnce(async () => {
    changeMenu(phone.backend.site, KITCHEN, () => (levelOf('Garden bowl').allergens = allergens(['nuts'], 1)))
    await menus.refresh(KITCHEN)
    return true
  })
  await reorder(services, new Lifetime(), await latestOrder.refreshOrder(order.id))
  expect([inCart(), shown]).toEqual([['Garden bowl', 'Almond brownie'], []])
  phone.answers.push('Yes')
  // The first call asks about the nuts that the bowl has gained. The second finds that answered,
  // so two calls show one message.
  expect([await confirmAllergies(services), await confirmAllergies(services)]).toEqual([true, true])
  expect(shown.map(({ message }) => message)).toEqual([expect.stringMatching(/^Nuts, in Garden bowl/)])
})

test('where nobody can tell what is in a repeated order, people are asked once: when they pay', async () => {
  const { answers, backend, services, shown } = phone
  // Without allergen data, repeating the order asks nothing; the single question for both dishes
  // comes from `confirmAllergies`.
  backend.faults.set('/nutrition/allergensV2', { kind: 'offline' })
  const order = place(['Garden bowl', 'Miso salmon bowl'], ORDER_STATE.done)
  await reorder(services, new Lifetime(), await services.latestOrder.refreshOrder(order.id))
  expect([inCart(), shown]).toEqual([['Garden bowl', 'Miso salmon bowl'], []])
  answers.push('Yes')
  expect(await confirmAllergies(services)).toBe(true)
  expect(shown.map(({ message }) => message)).toEqual([expect.stringMatching(/^Nobody knows/)])
})

test('who repeats an order by the menu of their last visit hears that its recipes may have changed', async () => {
  // Puts the menu on the phone's disk, which the second start below shares. With the menu list
  // offline, that copy is all there is to go by.
  await phone.services.menus.download(KITCHEN)
  const { id } = place(['Garden bowl'], ORDER_STATE.done)
  const { backend, disk } = phone
  const { answers, services, shown } = await startSignedIn('session-of-maya', backend, disk)
  await services.stores.list()
  backend.faults.set('/menu/listV4', { kind: 'offline' })
  await reorder(services, new Lifetime(), await services.latestOrder.refreshOrder(id))
  answers.push('No')
  // A no holds back the payment without settling the matter. Once the backend answers again, the
  // next call passes with no further question, so the count of dialogs stays at 1.
  expect(await confirmAllergies(services)).toBe(false)
  expect(shown.map(({ message }) => message)).toEqual([expect.stringMatching(/^Nobody knows/)])
  backend.faults.clear()
  expect([await confirmAllergies(services), shown.length]).toEqual([true, 1])
})

test('an order that is repeated takes the place of what people have chosen there only if they say so', async () => {
  const { answers, services, shown } = phone
  const { cart, latestOrder, savedBaskets, storage } = services
  const chosen = { id: 'chosen', storeId: KITCHEN, orderType: 7, cart: [{ menuItemLevelId: 1, quantity: 1 }] }
  // Two baskets at different stores: only the one at the kitchen of the repeated order is at
  // stake, and "coffee" has to stay throughout.
  await storage.setCustomData('savedCartObjects', [chosen, { ...chosen, id: 'coffee', storeId: 12 }])
  const order = await latestOrder.refreshOrder(place(['Garden bowl'], ORDER_STATE.done).id)
  const again = async (...answered: string[]) => {
    answers.push(...answered)
    await reorder(services, new Lifetime(), order)
    await settled()
    // Gives the number of dialogs in this round, as `splice` empties the list, and the ids of the
    // saved baskets.
    return [shown.splice(0).length, savedBaskets.baskets.map(({ id }) => id)]
  }
  expect(await again('No')).toEqual([1, ['chosen', 'coffee']])
  // After a yes the new basket takes the place of "chosen". It comes from a repeated order itself,
  // so the third round replaces it without a question.
  expect(await again('Yes')).toEqual([1, [cart.state.cartId, 'coffee']])
  // A repeated order can be had again at any time.
  expect(await again()).toEqual([0, [cart.state.cartId, 'coffee']])
})

// The order has one juice and two glasses of the same wine. A single question covers both:
// "Continue" leaves 3 lines, "Cancel" only the juice. Editing asks nothing and keeps all 3.
test.each([
  ['is asked once whether they are old enough', reorder, ['Continue'], ['Age Restrictions 18+'], 3],
  ['who isn’t gets the rest', reorder, ['Cancel'], ['Age Restrictions 18+'], 1],
  ['who changes an order was asked before', editOrder, [], [], 3],
])('whoever orders alcohol again %s', async (_case, takeUp, answered, asked, left) => {
  const { answers, backend, services, shown } = phone
  const dishes = ['Orange juice', 'Harbour white', 'Harbour white']
  const { id } = backend.site.trades.place(Date.now(), dishes, { state: ORDER_STATE.done, storeId: 13 })
  answers.push(...answered)
  await takeUp(services, new Lifetime(), await services.latestOrder.refreshOrder(id))
  expect(shown.map(({ title }) => title)).toEqual(asked)
  expect(inCart()).toHaveLength(left)
})

test('what can’t be repeated leaves the basket as it was', async () => {
  const { backend, services, shown } = phone
  const done = place(['Garden bowl'], ORDER_STATE.done)
  const cooking = place(['Garden bowl'], 3)
  // An order type and a store that differ from those of most orders below, so that a switch made
  // too early would show in the comparison at the end.
  services.orderType.setOrderType(2)
  services.cart.fillCart({ storeId: 12 })
  const before = { ...services.cart.state }
  const again = async ({ id }: { id: number }) =>
    reorder(services, new Lifetime(), await services.latestOrder.refreshOrder(id))

  // Each attempt fails for a reason of its own, in the order of the titles below. The order
  // matters: the offline menu is cleared again, but the sold-out dish and the mocked stores stay
  // in force, so each later obstacle has to show before the ones already there.
  await again(cooking)
  backend.faults.set('/menu/listV4', { kind: 'offline' })
  await again(backend.site.trades.change(place(['Garden bowl'], ORDER_STATE.done).id, { storeId: 12 })!)
  backend.faults.clear()
  sellOut('Garden bowl')
  await again(done)
  vi.spyOn(services.stores, 'getStores').mockReturnValue([])
  await again(done)
  vi.spyOn(services.stores, 'getStore').mockReturnValue(undefined)
  await again(done)
  expect(shown.map(({ title }) => title)).toEqual([
    'Processing Order',
    'Reorder Unsuccessful',
    'All Items Are Unavailable',
    'Store Temporarily Unavailable',
    'You Are Currently Not At This Site',
  ])
  // Five failed attempts have changed neither the cart nor the order type, and nobody was taken to
  // the basket.
  expect([services.cart.state, services.orderType.getOrderType()]).toEqual([before, 2])
  expect(services.navigation.current?.name).toBe('app.before-home')
})
