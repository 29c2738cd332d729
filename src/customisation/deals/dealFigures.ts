import { itemPrice } from '../../catalogue/items/itemPrice'
import { calculateMealDealCalorie, calculateMealDealPrice } from '../../catalogue/items/mealDealPrice'
import type { MenuItemData } from '../../catalogue/items/menuItemData'
import { discountTypeOf, MEAL_DEAL_DISCOUNT, type MealDeal } from '../../catalogue/records/promotions'
import type { Store } from '../../catalogue/records/store'
import type { Services } from '../../foundation/services'
import { sumOf } from '../../foundation/values/lists'
import { takesSeveral, type Picks } from './picks'

interface Choice {
  readonly deal: MealDeal
  readonly store: Store
  readonly picks: { readonly all: Picks; readonly isComplete: boolean }
}

/**
 * The price of a deal; empty where it isn't shown. A deal with a price of its own costs at least that until all is
 * chosen. If the kitchen makes a dish only in numbers and the deal takes one, the others are paid extra.
 */
export function dealPrice({ currency, customer, texts }: Services, { deal, store, picks }: Choice): string {
  if (store.pricesHidden) return ''
  if (deal.hasMealPlanTender && customer.load()?.tesselRealId) return texts.t('ONE_VOUCHER')
  const hasOwnPrice = discountTypeOf(deal) === MEAL_DEAL_DISCOUNT.dealPrice
  const least = hasOwnPrice && !picks.isComplete ? deal.price : 0
  const single = deal.menuItemModifierGroups.filter((group) => !takesSeveral(group))
  const only = single.map(({ eligibilityGroupId: id }) => [id, picks.all[id] ?? []] as const)
  const selectedItems = { ...unitByUnit(picks.all), ...Object.fromEntries(only) }
  const beside = only
    .flatMap(([, dishes]) => dishes)
    .filter(({ selectedQuantity }) => selectedQuantity > 1)
    .map((dish) => itemPrice({ ...dish, selectedQuantity: dish.selectedQuantity - 1 }))
  const amount =
    calculateMealDealPrice({ mealDeal: deal, selectedItems }) +
    sumOf(beside, (price) => price?.selectedItemTotalPrice ?? 0)
  return amount || least || picks.isComplete ? currency.format(Math.max(amount, least), store.currency) : ''
}

/** The calories of a deal; 0 for those who don't want to see them. */
export const dealCalories = (
  { customer }: Services,
  { deal, picks }: Pick<Choice, 'deal' | 'picks'>,
): number =>
  customer.load()?.showCalories
    ? calculateMealDealCalorie({ mealDeal: deal, selectedItems: unitByUnit(picks.all) })
    : 0

/** Each unit as a dish of its own, as prices and calories count them. */
function unitByUnit(picks: Picks): Picks {
  const unitsOf = (dish: MenuItemData) =>
    Array.from({ length: dish.selectedQuantity }, () => ({ ...dish, selectedQuantity: 1 }))
  return Object.fromEntries(Object.entries(picks).map(([id, dishes]) => [id, dishes.flatMap(unitsOf)]))
}

/** What a size adds to the price of its deal, or takes off. Empty: nothing. */
export const premiumText = (premium: number, money: (amount: number) => string): string =>
  premium ? `(${premium > 0 ? '+' : '−'}${money(Math.abs(premium))})` : ''
