import type { MenuItemData } from '../../catalogue/items/menuItemData'
import { generateSmallUUID } from '../../foundation/values/ids'
import type { CartLine } from '../../ordering/cart/cartLine'
import { lineOf } from '../../ordering/cart/lineOf'

/** A line for each dish. Their batch keeps them together, and apart from the same deal chosen again. */
export function dealLines(mealDealId: number, dishes: readonly MenuItemData[]): CartLine[] {
  const batchId = generateSmallUUID()
  return dishes.map((dish) => lineOf(dish, { mealDealId, batchId })).filter((line) => line !== null)
}
