import { subcategoriesOf } from '../catalogue/menu/menuLookUps'
import type { Services } from '../foundation/services'
import { isSameDay } from '../foundation/values/time'

type Uses = Pick<Services, 'menus' | 'orders'>

/** How much of a part of a menu a customer may have in one day. The basket isn't counted. */
export class SubcategoryLimitService {
  constructor(private readonly use: Uses) {}

  isSubcategoryMaxItemsReached(subcategoryId: number, max: number): boolean {
    return isReached(this.orderedOn(new Date()), subcategoryId, max)
  }

  /** Nothing more can be ordered in the store that day. */
  isStoreSubcategoryMaxItemsReached(storeId: number, day = new Date()): boolean {
    const ordered = this.orderedOn(day)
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

  /** Units by subcategory. */
  private orderedOn(day: Date): Map<number, number> {
    const { menus, orders } = this.use
    const ordered = new Map<number, number>()
    for (const { actualCompletionTime, menuItemLevelId, quantity } of orders.state.lines) {
      if (!isSameDay(new Date(actualCompletionTime * 1000), day)) continue
      const item = menus.getMenuItem(menus.getMenuItemLevel(menuItemLevelId)?.menuItemId)
      if (item) ordered.set(item.menuSubcategoryId, (ordered.get(item.menuSubcategoryId) ?? 0) + quantity)
    }
    return ordered
  }
}

const isReached = (ordered: ReadonlyMap<number, number>, subcategoryId: number, max: number): boolean =>
  (ordered.get(subcategoryId) ?? -Infinity) >= max

declare module '../foundation/services' {
  interface Services {
    readonly subcategoryLimits: SubcategoryLimitService
  }
}
