import { expect, it } from 'vitest'
import { startBackend } from '../../testing/backend'
import { startSignedIn } from '../../testing/phone'
import type { TradeMenuItemLevel } from '../orders/history/recentOrders'

const store = 11

it('closes a store for today once every part of its menu has reached its limit', async () => {
  const backend = startBackend()
  const parts = backend.site.menus.get(store)!.menu.flatMap(({ menuSubcategories }) => menuSubcategories)
  for (const part of parts) Object.assign(part, { maxNumberItemsAllowedPerBasket: 2 })
  const { services } = await startSignedIn('session-of-maya', backend)
  const { menus, orders, stores, subcategoryLimits } = services
  await Promise.all([stores.list(), menus.download(store)])

  const now = Date.now() / 1000
  const order = (quantity: number, actualCompletionTime = now) => {
    const levels = parts.map(({ menuItems }) => menuItems[0]!.menuItemLevels[0]!.id)
    orders.state.lines = levels.map(
      (menuItemLevelId) => ({ menuItemLevelId, quantity, actualCompletionTime }) as TradeMenuItemLevel,
    )
  }
  const isClosed = () => subcategoryLimits.isStoreSubcategoryMaxItemsReached(store)

  expect(isClosed()).toBe(false)
  order(1)
  expect(isClosed()).toBe(false)
  order(2)
  expect(isClosed()).toBe(true)
  expect(subcategoryLimits.isStoreSubcategoryMaxItemsReached(12)).toBe(false)
  orders.state.lines = orders.state.lines.slice(1)
  expect(isClosed()).toBe(false)
  order(2, now - 24 * 60 * 60)
  expect(isClosed()).toBe(false)
})
