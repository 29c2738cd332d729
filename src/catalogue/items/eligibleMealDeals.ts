import type { MenuItem } from '../records/menu'
import type { MealDeal } from '../records/promotions'

export interface EligibleMealDeal {
  obj: MealDeal
  mealDealId: number
  eligibilityGroupId: number
  menuItemLevelId: number
}

/**
 * The deals in which an item can be chosen, one entry for each of its levels and deal. Deals paid with a
 * meal-plan voucher aren't offered from an item.
 */
export function eligibleMealDeals(item: MenuItem, deals: readonly MealDeal[]): EligibleMealDeal[] {
  const levels = new Set(item.menuItemLevels.map(({ id }) => id))
  return deals
    .filter((deal) => !deal.hasMealPlanTender)
    .flatMap((deal) => {
      const listed = new Map<number, EligibleMealDeal>()
      for (const { eligibilityGroupId, menuItemData } of deal.menuItemModifierGroups)
        for (const { menuItemLevelId } of menuItemData)
          if (levels.has(menuItemLevelId) && !listed.has(menuItemLevelId))
            listed.set(menuItemLevelId, {
              obj: deal,
              mealDealId: deal.id,
              eligibilityGroupId,
              menuItemLevelId,
            })
      return [...listed.values()]
    })
}
