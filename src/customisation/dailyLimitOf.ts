import type { MenuItemData } from '../catalogue/items/menuItemData'
import type { Services } from '../foundation/services'
import type { DailyLimit } from './choosing/amount'

/** The limit for a dish's part of the menu; null: none. The line that is being changed doesn't count. */
export function dailyLimitOf(
  { cart, cartTotals }: Services,
  { menuItem, lineId, inDeals }: Pick<MenuItemData, 'menuItem' | 'lineId' | 'inDeals'>,
): DailyLimit | null {
  const limit = cartTotals.menu.dailyLimit(menuItem.menuSubcategoryId)
  if (!limit) return null
  const own = lineId === null ? 0 : (cart.getCartItem(lineId)?.quantity ?? 0) - inDeals
  return {
    max: limit.max,
    taken: cartTotals.getSubcategoryQuantityWithCart(menuItem.menuSubcategoryId) - own,
  }
}
