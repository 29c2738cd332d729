import { expect, test, vi } from 'vitest'
import { startPhone } from '../../testing/phone'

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

test('what a screen hands back is taken once', async () => {
  const { backParams } = (await startPhone()).services
  backParams.setParam('orderNotes', 'no onions')
  const taken = backParams.getAllParams()
  backParams.clear()
  expect([taken, backParams.getAllParams()]).toEqual([{ orderNotes: 'no onions' }, {}])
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
