import { sumOf } from '../../foundation/values/lists'
import type { MenuItemLevel } from '../records/menu'
import { MEAL_DEAL_DISCOUNT, type MealDeal, type MealDealEligibilityGroup } from '../records/promotions'
import { chosenGroups, type ChosenModifier } from './chosenModifiers'
import { exact } from './exact'
import { selectedLevel, type MenuItemData } from './menuItemData'
import { calculateModifierPrices } from './priceBands'
import { kilocalories } from './kilocalories'

/**
 * A deal as it is put together: the configured items of each group, by the group's id. `selectedQuantity` counts how
 * many of an item the group holds. Two groups that offer the same item each have their own.
 */
export interface MealDealData {
  readonly mealDeal: MealDeal
  readonly selectedItems: Readonly<Record<number, readonly MenuItemData[]>>
}

interface DealItem {
  level: MenuItemLevel | null
  /** Chosen modifiers without the nested ones, which a deal leaves out. */
  modifiers: ChosenModifier[]
  quantity: number
  premiumCharge: number
}

function dealItems({ mealDeal, selectedItems }: MealDealData): DealItem[] {
  return mealDeal.menuItemModifierGroups.flatMap((group) =>
    (selectedItems[group.eligibilityGroupId] ?? []).map((data) => ({
      level: selectedLevel(data),
      modifiers: chosenGroups(data.choices, data.selectedModifiers)
        .filter(({ isNested }) => !isNested)
        .flatMap(({ chosen }) => chosen),
      quantity: data.selectedQuantity || 1,
      premiumCharge: premiumOf(group, data.selectedLevelId),
    })),
  )
}

/** Surcharge of a group for this size; 0 when it doesn't list the size. */
export function premiumOf(group: MealDealEligibilityGroup, levelId: number | null): number {
  return group.menuItemData.find((entry) => entry.menuItemLevelId === levelId)?.premiumCharge ?? 0
}

/** Price of a deal. Several units of one item in a group count once: the deal is for the group, not for the units. */
export function calculateMealDealPrice(data: MealDealData): number {
  const items = dealItems(data)
  const levels = sumOf(items, ({ level }) => level?.price ?? 0)
  const premiums = sumOf(items, ({ premiumCharge }) => premiumCharge)
  const modifiers = sumOf(
    items.flatMap((item) => item.modifiers),
    ({ modifier, quantity }) => calculateModifierPrices(modifier, quantity).currentTotalPrice,
  )
  const base = data.mealDeal.includesModifiers ? levels + modifiers : levels
  return levels + modifiers - mealDealDiscount(data.mealDeal, base, premiums)
}

/** Discount of a deal on `base`, the price of what it covers. `premiums`: the surcharges of its dearer items. */
export function mealDealDiscount(deal: MealDeal, base: number, premiums: number): number {
  switch (deal.discountType) {
    case MEAL_DEAL_DISCOUNT.fixed:
      return Math.min(base, (deal.fixedDiscount ?? 0) - premiums)
    case MEAL_DEAL_DISCOUNT.percentage:
      return Math.round(exact(base * (deal.percentageDiscount ?? 0))) - premiums
    case MEAL_DEAL_DISCOUNT.none:
      return 0
    default: {
      const discount = base - (deal.price + premiums)
      return deal.allowOvercharge ? discount : Math.max(discount, 0)
    }
  }
}

/** Whole kilocalories of all units. */
export function calculateMealDealCalorie(data: MealDealData): number {
  const ofItem = ({ level, modifiers, quantity }: DealItem) =>
    (kilocalories(level?.energyLevels ?? []) ?? 0) * quantity +
    sumOf(modifiers, (chosen) => (kilocalories(chosen.modifier.energyLevels) ?? 0) * chosen.quantity)
  return Math.round(exact(sumOf(dealItems(data), ofItem)))
}
