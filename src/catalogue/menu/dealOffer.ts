import { UNLISTED_MEAL_DEAL_IDS } from '../../foundation/settings/clients/mealDeals'
import type { MealDeal, MealDealEligibilityGroup } from '../records/promotions'

/** The state of a dish in a deal. `unsuitable`: it fails allergies, filters or search, whether it is served or not. */
export type DishOffer = 'offered' | 'unsuitable' | 'unserved'

type OfferOf = (menuItemId: number) => DishOffer | null

/**
 * Deals that stand on the menu as cards: those that aren't served are greyed, those that don't suit the customer left
 * out.
 */
export function dealCards(deals: readonly MealDeal[], offerOf: OfferOf): MealDeal[] {
  const cards = deals.flatMap((deal) => {
    const left = whatIsLeft(deal, offerOf)
    return left === 'unsuitable' ? [] : [{ ...deal, hidden: left === 'unserved' }]
  })
  return cards.some((deal) => !deal.hidden) ? cards : []
}

function whatIsLeft({ menuItemModifierGroups: groups }: MealDeal, offerOf: OfferOf): DishOffer {
  if (!groups.length) return 'unsuitable'
  const missing = groups
    .filter((group) => !group.optional)
    .map((group) => group.menuItemData.map(({ menuItemId }) => offerOf(menuItemId)))
    .find((offers) => !offers.includes('offered'))
  if (!missing) return 'offered'
  return missing.includes('unserved') ? 'unserved' : 'unsuitable'
}

/** Deals of a store that lists each of them like a part of its menu. */
export function listedDeals(deals: readonly MealDeal[], offerOf: OfferOf): MealDeal[] {
  const isFilled = (group: MealDealEligibilityGroup) =>
    group.menuItemData.some(({ menuItemId }) => offerOf(menuItemId) === 'offered')
  return deals.filter(({ id, subsubcategories, menuItemModifierGroups: groups }) => {
    if (UNLISTED_MEAL_DEAL_IDS.includes(id)) return false
    // The dishes of such a deal are ordered one by one.
    if (subsubcategories) return groups.some(isFilled)
    const isComplete = groups.every(
      (group) => group.menuItemData.length && (group.optional || isFilled(group)),
    )
    return groups.length > 0 && isComplete
  })
}
