import type { MenuItem, MenuItemLevel } from '../../catalogue/records/menu'
import type { MealDeal, MealDealEligibilityGroup } from '../../catalogue/records/promotions'
import { QUANTITY_ALTERNATIVES } from '../../foundation/settings/clients/mealDeals'

/** A dish as a group of a deal offers it. */
export interface DealDish {
  item: MenuItem
  /** The sizes that the group has, sold out or not. */
  sizes: readonly MenuItemLevel[]
}

export interface OfferedGroup {
  group: MealDealEligibilityGroup
  dishes: readonly DealDish[]
}

type DishOf = (id: number) => MenuItem | null

/** The groups of a deal in the order of display. `dishOf`: null for what isn't on offer. */
export function offeredGroups(deal: MealDeal, dishOf: DishOf = () => null): OfferedGroup[] {
  const alternative = QUANTITY_ALTERNATIVES[deal.id]
  return deal.menuItemModifierGroups
    .toSorted((a, b) => (a.ordinality ?? 0) - (b.ordinality ?? 0))
    .map((group) => ({
      group:
        group.eligibilityGroupId === alternative?.primaryGroup
          ? { ...group, maxSelection: alternative.maximum }
          : group,
      dishes: dishesOf(group, dishOf),
    }))
}

function dishesOf({ menuItemData: entries }: MealDealEligibilityGroup, dishOf: DishOf): DealDish[] {
  const listed = new Set(entries.map(({ menuItemLevelId }) => menuItemLevelId))
  return [...new Set(entries.map(({ menuItemId }) => menuItemId))].flatMap((id) => {
    const item = dishOf(id)
    const sizes = item?.menuItemLevels.filter((size) => listed.has(size.id) && !size.hiddenManually)
    return item && sizes?.length ? { item, sizes } : []
  })
}

/** Whether something that must be chosen can't be had. */
export const isUnavailable = (deal: MealDeal, dishOf?: DishOf): boolean =>
  offeredGroups(deal, dishOf).some(({ group, dishes }) => !group.optional && !dishes.length)

export const isGone = ({ sizes }: DealDish): boolean => sizes.every(({ hidden }) => hidden)
