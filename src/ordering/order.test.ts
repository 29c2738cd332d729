import { expect, test, vi } from 'vitest'
import { startPhone } from '../../testing/phone'
import { normaliseStore } from '../catalogue/stores/normaliseStore'
import { startNewOrder } from './startNewOrder'

test('only another type of order empties the cart, and only when nobody keeps it', async () => {
  const { services } = await startPhone()
  const { events, orderType } = services
  const emptied = vi.fn(() => orderType.getOrderType())
  events.on('cartOutdated', emptied)
  orderType.setOrderType(7)
  orderType.setOrderType(4, true)
  expect(emptied).not.toHaveBeenCalled()
  orderType.setOrderType(3)
  expect(emptied).toHaveReturnedWith(4)
  expect(orderType.getOrderType()).toBe(3)
})

test('a guest who goes on to sign in keeps the changes of the cart; a new customer starts without', async () => {
  const { quantityChanges, session } = (await startPhone()).services
  const change = { menuItemLevelId: 5, quantityChange: -1, timeStamp: 1 }
  quantityChanges.getQuantityChangeMap().push(change)
  await session.continueToLogin()
  await session.completeSignIn('session-of-maya', 'password')
  expect(quantityChanges.getQuantityChangeMap()).toEqual([change])
  await session.endSession('menu')
  expect(quantityChanges.getQuantityChangeMap()).toEqual([])
})

const ahead = { hasOfficeCollection: true }
test.each([
  ['the only store that prepares orders', [ahead, {}], 'app.store'],
  ['one with a choice of its own', [{ ...ahead, selectionRequiredCheckout: true }], 'app.home'],
  ['one with several counters', [{ ...ahead, splitCollectionPoint: true }], 'app.home'],
  ['two', [ahead, ahead], 'app.home'],
])('a new order begins at %s', async (_case, stores, screen) => {
  const { services } = await startPhone()
  vi.spyOn(services.stores, 'getStores').mockReturnValue(
    stores.map((store, id) => normaliseStore({ id, ...store }, 0)),
  )
  services.orderType.setOrderType(3)
  startNewOrder(services)
  await vi.waitFor(() => expect(services.navigation.current?.name).toBe(screen))
  expect(services.orderType.getOrderType()).toBe(7)
})
