import { expect, test } from 'vitest'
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
  expect([orders.hasAtLeastOneOrder(), orders.getTotalTimeSaved()]).toEqual([false, 0])
  expect(orders.getLastOrderedMenuItemLevelsMap().size + orders.state.favouriteOrderIds.length).toBe(0)
})

test('an answer without content leaves what is known, and no favourites', async () => {
  const { services, backend } = await startSignedIn()
  const { orders, orderHistory } = services
  await orders.lastOrderedMenuItemLevels()
  await orders.timeSaved()
  expect(await orderHistory.list()).toMatchObject([[{ changes: { oldMeetingRoom: 'Level 2 counter' } }, {}]])
  backend.faults.set('*', { kind: 'malformed', body: '{}' })
  await expect(orderHistory.list()).rejects.toThrow('no list')
  backend.faults.set('*', { kind: 'malformed', body: 'null' })
  await expect(orders.lastOrderedMenuItemLevels()).rejects.toBe(false)
  expect(await orderHistory.list()).toEqual([])
  await orders.timeSaved()
  expect(orders.getLastOrderedMenuItemLevelsMap().size).toBeGreaterThan(0)
  expect(orders.getTotalTimeSaved()).toBe(720)
  expect(await orders.lastTenOrders()).toEqual([])
})

test.each([
  ['{"success":true,"tradeIdList":[4,5]}', [4, 5]],
  ['{"success":true,"tradeIdList":[],"tradeId":"42"}', [42]],
  ['{"success":true}', []],
  ['{"tradeIdList":[4]}', []],
  ['null', []],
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
  await expect(services.orders.fetchFavouriteOrder()).rejects.toBe(false)
  expect(services.orders.state.favouriteOrderIds).toEqual([])
})
