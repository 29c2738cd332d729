/*
 * Completes a received meal deal from the outside in: first the deal, then its groups, then their
 * items, because each list must exist before it can be mapped. The completed groups also yield a
 * set of item ids. The check for hidden items looks ids up in that set instead of walking the
 * groups.
 */
import { applyDefaults, isFalse, type Defaults } from '../../foundation/values/applyDefaults'
import { SUBSUBCATEGORY_MEAL_DEAL_IDS } from '../../foundation/settings/clients/mealDeals'
import type { Received } from '../records/menu'
import type { MealDeal, MealDealEligibilityGroup, MealDealEligibleItem } from '../records/promotions'

const itemDefaults: Defaults<MealDealEligibleItem> = { premiumCharge: 0 }

const groupDefaults: Defaults<MealDealEligibilityGroup> = {
  menuItemData: { missing: isFalse, value: () => [] },
}

const dealDefaults: Defaults<MealDeal> = {
  subsubcategories: ({ id }) => SUBSUBCATEGORY_MEAL_DEAL_IDS.includes(id),
  hideItemsFromMenu: false,
  hasMealPlanTender: false,
  menuItemModifierGroups: { missing: isFalse, value: () => [] },
}

export function completeMealDeal(received: Received<MealDeal>): MealDeal {
  const deal = applyDefaults(received as Partial<MealDeal>, dealDefaults)
  const menuItemModifierGroups = deal.menuItemModifierGroups.map((sent) => {
    const group = applyDefaults(sent, groupDefaults)
    return { ...group, menuItemData: group.menuItemData.map((item) => applyDefaults(item, itemDefaults)) }
  })
  // Collected from the completed groups, whose lists are filled in. Groups offering items 7, 8 and
  // 7 give the set {7, 8}, so an item shared between groups counts once.
  const items = menuItemModifierGroups.flatMap((group) => group.menuItemData)
  return { ...deal, menuItemModifierGroups, mealDealItemIdSet: new Set(items.map((item) => item.menuItemId)) }
}

/** Whether the item is only sold as a part of one of these deals. */
export function isHiddenByMealDeal(mealDeals: readonly MealDeal[], menuItemId: number): boolean {
  return mealDeals.some((deal) => deal.hideItemsFromMenu && deal.mealDealItemIdSet.has(menuItemId))
}
