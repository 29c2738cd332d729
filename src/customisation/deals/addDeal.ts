import type { MenuItemData } from '../../catalogue/items/menuItemData'
import type { MealDeal } from '../../catalogue/records/promotions'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import { generateSmallUUID } from '../../foundation/values/ids'
import { lineOf } from '../../ordering/cart/lineOf'
import { ItemAdding } from '../adding/ItemAdding'
import { itemPolicies } from '../itemPolicy'

/**
 * Puts all dishes of a deal into the basket, or none. Their `batchId` keeps them apart from those of the same deal
 * chosen again. False: something is missing, or a question was answered with no.
 */
export async function addDeal(
  use: Services,
  life: Lifetime,
  { id: mealDealId }: MealDeal,
  dishes: readonly MenuItemData[],
): Promise<boolean> {
  const { actions, cart, menus } = use
  actions.record('Add to cart attempt')
  const storeId = (dishes[0] && menus.getStoreIdOfMenuItem(dishes[0].menuItem)) ?? NaN
  const adding = new ItemAdding(use, life, itemPolicies.wholeDeal, storeId)
  const fit: MenuItemData[] = []
  for (const dish of dishes) {
    const ready = await adding.forDeal(dish)
    if (!ready) return false
    fit.push(ready)
  }
  for (const dish of fit) if (!(await adding.confirm(dish))) return false
  if (life.ended) return false
  actions.record('Add to cart meal deal')
  const batchId = generateSmallUUID()
  const lines = fit.map((dish) => lineOf(dish, { mealDealId, batchId }))
  cart.addToCart(lines.filter((line) => line !== null))
  return true
}
