import { subcategoriesOf } from '../catalogue/menu/menuLookUps'
import type { Services } from '../foundation/services'

/** How much of a part of a menu a customer may have in one day. The basket isn't counted. */
export class SubcategoryLimitService {
  constructor(private readonly use: Services) {}

  isSubcategoryMaxItemsReached(subcategoryId: number, max: number): boolean {
    return isReached(this.use.orders.getSubcategoryQuantityMap(), subcategoryId, max)
  }

  /** Whether nothing more can be ordered in the store that day. */
  isStoreSubcategoryMaxItemsReached(storeId: number, day = new Date()): boolean {
    const ordered = this.use.orders.getSubcategoryQuantityMap(day)
    // Spares building the menu.
    if (!ordered.size) return false
    const subcategories = subcategoriesOf(this.use.menus.getStoreMenu(storeId))
    return (
      subcategories.length > 0 &&
      subcategories.every(
        ({ id, maxNumberItemsAllowedPerBasket: max }) => max > 0 && isReached(ordered, id, max),
      )
    )
  }
}

const isReached = (ordered: ReadonlyMap<number, number>, subcategoryId: number, max: number): boolean =>
  (ordered.get(subcategoryId) ?? -Infinity) >= max
