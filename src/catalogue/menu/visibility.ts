import type { MenuItem } from '../records/menu'
import type { MealDeal, MealDealEligibilityGroup } from '../records/promotions'

/** Who looks at a menu. */
export interface MenuViewer {
  /** Kiosk tablets have a scale beside them, so they show weighed items everywhere. */
  isKioskTablet: boolean
  customerGroupIds: readonly number[]
}

type Visibility = Pick<MenuItem, 'hidden' | 'hideFromCustomer'>
type Judged = Pick<MenuItem, 'menuItemLevels' | 'priceByWeight' | 'menuItemCustomerGroupIds'> &
  Partial<Visibility>

/** An item whose sizes are all sold out is still shown; one that is meant for other customers is neither. */
export function itemVisibility(item: Judged, viewer: MenuViewer, overridePriceByWeight = false): Visibility {
  const groups = item.menuItemCustomerGroupIds
  if (groups.length && !groups.some((id) => viewer.customerGroupIds.includes(id)))
    return { hidden: true, hideFromCustomer: true }
  return {
    hidden: item.hidden || item.menuItemLevels.every((level) => level.hidden),
    hideFromCustomer: item.priceByWeight && !viewer.isKioskTablet && !overridePriceByWeight,
  }
}

/** Which of a deal's groups have something to choose, and whether that makes up the deal. */
export function mealDealVisibility(deal: MealDeal, isShown: (menuItemId: number) => boolean): MealDeal {
  const groups = deal.menuItemModifierGroups.map((group) => ({
    ...group,
    isActive: group.menuItemData.some(({ menuItemId }) => isShown(menuItemId)),
  }))
  const isComplete = (group: MealDealEligibilityGroup) =>
    group.menuItemData.length > 0 && (group.optional || group.isActive)
  const isActive = deal.subsubcategories
    ? groups.some((group) => group.isActive)
    : groups.length > 0 && groups.every(isComplete)
  return { ...deal, menuItemModifierGroups: groups, isActive }
}
