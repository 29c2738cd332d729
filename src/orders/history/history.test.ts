/*
 * Runs the services for past orders, order history and order requests against a test backend whose
 * replies can be replaced path by path. Each test starts signed in, loads what it needs, and then
 * changes a reply, the network or the storage to see which state survives. The first load matters,
 * since a later answer may come from the stored copy, and the services keep their own state
 * besides.
 */
import { expect, test, vi } from 'vitest'
import { settled } from '../../../testing/clock'
import { startSignedIn } from '../../../testing/phone'

test('the customer’s past orders are known until they sign out', async () => {
  const { services } = await startSignedIn()
  const { orders } = services
  await Promise.all([
    orders.lastTenOrders(),
    orders.lastOrderedMenuItemLevels(),
    orders.fetchFavouriteOrder(),
    orders.timeSaved(),
  ])
  expect(orders.hasAtLeastOneOrder()).toBe(true)
  const [line] = orders.state.lines
  expect([...orders.getLastOrderedMenuItemLevelsMap().values()]).toContain(line!.menuItemLevelId)
  expect(orders.state.favouriteOrderIds).toEqual([line!.id])
  expect(orders.getTotalTimeSaved()).toBe(720)

  await services.session.endSession('menu')
  // Signing out puts a fresh empty state in place of the old one, so lines, levels, favourites and
  // saved time go together.
  expect([orders.hasAtLeastOneOrder(), orders.getTotalTimeSaved()]).toEqual([false, 0])
  expect(orders.getLastOrderedMenuItemLevelsMap().size + orders.state.favouriteOrderIds.length).toBe(0)
})

test('an answer without content leaves what is known', async () => {
  const { services, backend } = await startSignedIn()
  const { orders, orderHistory } = services
  const { trades } = backend.site
  const [order, before] = trades.of(101)
  trades.change(order!.id, { replaces: before!.id })
  const known = [await orders.lastOrderedMenuItemLevels(), await orders.lastTenOrders()]
  await orders.timeSaved()
  expect(await orderHistory.list()).toMatchObject([
    [
      {
        changes: {
          addedItems: [{ menuItemName: 'Miso salmon bowl', quantity: 1 }],
          removedItems: [],
        },
      },
    ],
  ])
  await settled()
  // From here every path answers with null, yet the lists stay equal to the known ones and the
  // saved time stays 720.
  backend.faults.set('*', { kind: 'malformed', body: 'null' })
  expect([await orders.lastOrderedMenuItemLevels(), await orders.lastTenOrders()]).toEqual(known)
  expect(await orderHistory.list()).toHaveLength(1)
  await orders.timeSaved()
  expect(orders.getTotalTimeSaved()).toBe(720)
  services.storage.clearStorage()
  // With the stored copy gone too, there is no answer left. The method rejects before it assigns a
  // new map, so the levels learned earlier remain readable.
  await expect(orders.lastOrderedMenuItemLevels()).rejects.toBe(false)
  expect(orders.getLastOrderedMenuItemLevelsMap().size).toBeGreaterThan(0)
})

// A filled list wins. An empty one falls back to the single id, where the text "42" becomes the
// number 42. Without success even a filled list counts for nothing.
test.each([
  ['{"success":true,"tradeIdList":[4,5]}', [4, 5]],
  ['{"success":true,"tradeIdList":[],"tradeId":"42"}', [42]],
  ['{"success":true}', []],
  ['{"tradeIdList":[4]}', []],
])('favourite orders in %s', async (body, ids) => {
  const { services, backend } = await startSignedIn()
  await services.orders.fetchFavouriteOrder()
  backend.faults.set('/trade/getFavouriteOrder', { kind: 'malformed', body })
  expect(await services.orders.fetchFavouriteOrder()).toEqual(ids)
})

test('favourite orders that can’t be had are none', async () => {
  const { services, network } = await startSignedIn()
  await services.orders.fetchFavouriteOrder()
  network.switchTo(false)
  services.storage.clearStorage()
  // The caller learns of the failure, but the state is emptied as well: favourites from the first
  // fetch must not outlive it.
  await expect(services.orders.fetchFavouriteOrder()).rejects.toBe(false)
  expect(services.orders.state.favouriteOrderIds).toEqual([])
})

test('what was ordered shows first on the menu, and a dish opens as it was ordered last', async () => {
  const { services } = await startSignedIn()
  const { menus, modifiers, orders } = services
  await Promise.all([services.stores.list(), menus.download(11), modifiers.retrieveModifierClasses(11)])
  const [first, second] = menus
    .getStoreMenu(11)
    .flatMap(({ menuSubcategories }) => menuSubcategories)
    .flatMap(({ id, menuItems }) => (id > 0 ? menuItems : []))
    .filter((item) => !item.hidden && !item.menuItemModifierGroups.length)
    .filter((item) => !item.menuItemModifierGroupsMultipleSelect.length)
  const [small, other] = [first!.menuItemLevels[0]!.id, second!.menuItemLevels[0]!.id]
  const { id: modifierId } = modifiers.getModifierClasses(11)[0]!.modifiers[0]!
  // The menu can't find this modifier, so a line that has it is no longer orderable as it was.
  const withdrawn = { modifierId: 999_999, quantity: 1 }
  const row = (id: number, menuItemLevelId: number, selectedModifierObjects: object[] = []) => ({
    id,
    menuItemLevelId,
    selectedModifierObjects,
    quantity: 1,
    storeId: 11,
  })
  // Both rows with id 3 form one order of two lines. The spy gives these rows directly, so no
  // reader fills in the fields they lack.
  vi.spyOn(services.accountBackend, 'cached').mockResolvedValue([
    row(3, other),
    row(3, small, [withdrawn]),
    row(2, small, [{ modifierId, quantity: 1 }]),
    row(1, 7),
  ])
  await orders.lastTenOrders()
  // Level ids are gathered in a set and sorted as numbers: the two rows with the same level count
  // once, which leaves three ids from four rows.
  expect(menus.state.favouriteMenuItemLevelIds).toEqual([7, small, other].toSorted((a, b) => a - b))
  // The newer line of this dish is skipped for its withdrawn choice and doesn't claim the dish, so
  // the line of order 2 is taken.
  expect(orders.getLastFewOrdersMap().get(first!.id)).toMatchObject({ modifierObjects: [{ modifierId }] })
  // The order itself still keeps both lines, as recent orders aren't filtered by what can be had
  // today.
  expect(orders.getLastFewOrders()[0]!.lines).toHaveLength(2)
})

test('a favourite is marked, and the same tap takes the mark away', async () => {
  const { backend, services } = await startSignedIn()
  const { orders } = services
  const [order] = await orders.lastTenOrders()
  const before = await orders.fetchFavouriteOrder()
  await orders.setFavouriteOrder(order!.id)
  expect(orders.state.favouriteOrderIds.includes(order!.id)).toBe(!before.includes(order!.id))
  // The mark is changed only after the backend has agreed. If the refused call changed it too, the
  // next call would not lead back to the first state.
  backend.faults.set('*', { kind: 'refused', status: 500 })
  await expect(orders.setFavouriteOrder(order!.id)).rejects.toEqual({})
  backend.faults.clear()
  await orders.setFavouriteOrder(order!.id)
  expect(new Set(orders.state.favouriteOrderIds)).toEqual(new Set(before))
})

test('an order in a reply is whole, and only a payment that arrived counts', async () => {
  const { backend, services } = await startSignedIn()
  const { orderRequests } = services
  backend.faults.set('/trade/cancel', {
    kind: 'malformed',
    body: '{"successful":true,"trade":{"id":7,"rating":4}}',
  })
  expect(await orderRequests.cancelOrder(7)).toEqual({
    successful: true,
    trade: expect.objectContaining({ id: 7, customerRating: 4, tradeItems: [] }) as object,
  })
  backend.faults.set('/trade/resume', { kind: 'malformed', body: 'null' })
  expect(await orderRequests.resumeOrder(7)).toEqual({})
  // A reply without success becomes a rejection that carries the reply itself.
  await expect(orderRequests.getPaymentStatus('none')).rejects.toEqual({ success: false })
  backend.faults.set('/trade/getPaymentStatus', { kind: 'malformed', body: '{"success":true}' })
  expect(await orderRequests.getPaymentStatus('one')).toEqual({ success: true })
})
