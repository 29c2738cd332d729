/*
 * Translates the groups of a deal into places with a least and a most number of dishes. Settings
 * by the deal's id can turn these places into several ways to fill it, and the code that forms
 * deals tries each way as a candidate of its own.
 */
import type { MealDeal, MealDealEligibilityGroup } from '../../src/catalogue/records/promotions'
import { QUANTITY_ALTERNATIVES, SHARED_GROUPS } from '../../src/foundation/settings/clients/mealDeals'

/** The number of dishes that a deal takes of a group. */
export interface DealPlace {
  group: MealDealEligibilityGroup
  least: number
  most: number
}

/** Ways in which a deal can be filled: for most there is one. */
export function waysToFill(deal: MealDeal): DealPlace[][] {
  // A demanded group takes at least one dish even if its minimum is 0, and a maximum of 0 also
  // counts as 1.
  const places = deal.menuItemModifierGroups.map((group) => ({
    group,
    least: group.optional ? 0 : group.minSelection || 1,
    most: group.maxSelection || 1,
  }))
  const alternative = QUANTITY_ALTERNATIVES[deal.id]
  const shared = SHARED_GROUPS[deal.id]
  const idOf = ({ group }: DealPlace) => group.eligibilityGroupId
  if (alternative) {
    const { primaryGroup, maximum, secondaryGroups } = alternative
    const withPrimary = (least: number, most: number) =>
      places.map((place) => (idOf(place) === primaryGroup ? { ...place, least, most } : place))
    // With a maximum of 3, a deal holds either one primary dish and the other groups, or two to
    // three primary dishes without the secondary groups.
    const withoutSecondary = withPrimary(2, maximum).filter((place) => !secondaryGroups.includes(idOf(place)))
    return [withPrimary(1, 1), withoutSecondary]
  }
  if (shared) {
    const isShared = (place: DealPlace) => shared.includes(idOf(place))
    // One way for each group that is not shared: with A, B and a shared C, these are A with C and
    // B with C.
    return places
      .filter((place) => !isShared(place))
      .map((chosen) => places.filter((place) => isShared(place) || place === chosen))
  }
  return [places]
}
