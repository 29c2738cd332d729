import type { MealDealData } from '../../catalogue/items/mealDealPrice'
import type { MenuItemData } from '../../catalogue/items/menuItemData'
import type { MealDeal, MealDealEligibilityGroup } from '../../catalogue/records/promotions'
import { QUANTITY_ALTERNATIVES, SHARED_GROUPS } from '../../foundation/settings/clients/mealDeals'
import { sumOf } from '../../foundation/values/lists'

/** The chosen dishes of a deal, by the group's id. */
export type Picks = MealDealData['selectedItems']

export const takesSeveral = ({ maxSelection = 1 }: MealDealEligibilityGroup): boolean => maxSelection > 1

export const pickOf = (
  picks: Picks,
  { eligibilityGroupId }: MealDealEligibilityGroup,
  menuItemId: number,
): MenuItemData | undefined => picks[eligibilityGroupId]?.find(({ menuItem }) => menuItem.id === menuItemId)

const unitsIn = (picks: Picks, { eligibilityGroupId }: MealDealEligibilityGroup): number =>
  sumOf(picks[eligibilityGroupId] ?? [], ({ selectedQuantity }) => selectedQuantity)

/**
 * Adds a dish to a group, or changes it there. Null: the group doesn't take so many. If it takes only one dish, the new
 * one replaces the old one, in the smallest number that the kitchen makes.
 */
export function withPick(picks: Picks, group: MealDealEligibilityGroup, dish: MenuItemData): Picks | null {
  if (!takesSeveral(group)) {
    const selectedQuantity = Math.max(dish.menuItem.minQuantity ?? 0, 1)
    return { ...picks, [group.eligibilityGroupId]: [{ ...dish, selectedQuantity }] }
  }
  const changed = { ...withoutPick(picks, group, dish.menuItem.id) }
  const indexOf = ({ menuItem }: MenuItemData) =>
    group.menuItemData.findIndex(({ menuItemId }) => menuItemId === menuItem.id)
  changed[group.eligibilityGroupId] = [...(changed[group.eligibilityGroupId] ?? []), dish].toSorted(
    (a, b) => indexOf(a) - indexOf(b),
  )
  return unitsIn(changed, group) > (group.maxSelection ?? 1) ? null : changed
}

export function withoutPick(
  picks: Picks,
  { eligibilityGroupId }: MealDealEligibilityGroup,
  menuItemId: number,
): Picks {
  const others = picks[eligibilityGroupId]?.filter(({ menuItem }) => menuItem.id !== menuItemId) ?? []
  return { ...picks, [eligibilityGroupId]: others }
}

/** Whether the deal needs something of the group, whatever people choose in the others. */
export function isIndispensable({ id }: MealDeal, group: MealDealEligibilityGroup): boolean {
  const isShared = SHARED_GROUPS[id]?.includes(group.eligibilityGroupId) ?? true
  const isSecondary = QUANTITY_ALTERNATIVES[id]?.secondaryGroups.includes(group.eligibilityGroupId)
  return !group.optional && !!group.minSelection && isShared && !isSecondary
}

/** Whether the group has as many dishes as it must, and no more than it may. */
export function isFilled(picks: Picks, group: MealDealEligibilityGroup): boolean {
  const units = unitsIn(picks, group)
  if (!takesSeveral(group)) return units > 0
  return units >= (group.minSelection || 1) && units <= (group.maxSelection || 1)
}

interface Verdict {
  isComplete: boolean
  /** What stays chosen. Groups that are ruled out lose their dishes. */
  picks: Picks
  /** The ids of groups that other choices rule out. */
  struck: readonly number[]
}

/** Applies the rules of a deal to what was chosen. */
export function judged({ id, menuItemModifierGroups: groups }: MealDeal, picks: Picks): Verdict {
  const alternative = QUANTITY_ALTERNATIVES[id]
  const primary = groups.find(({ eligibilityGroupId }) => eligibilityGroupId === alternative?.primaryGroup)
  const shared = SHARED_GROUPS[id]
  const either = groups.filter(({ eligibilityGroupId }) => shared && !shared.includes(eligibilityGroupId))
  const taken = either.find((group) => isFilled(picks, group))

  const struck = [
    ...(alternative && primary && unitsIn(picks, primary) > 1 ? alternative.secondaryGroups : []),
    ...(taken ? either.filter((group) => group !== taken) : []).map((group) => group.eligibilityGroupId),
  ]
  const isMet = (group: MealDealEligibilityGroup) =>
    group.optional || struck.includes(group.eligibilityGroupId) || isFilled(picks, group)
  return {
    isComplete: groups.every(isMet) && (!either.length || !!taken),
    picks: Object.fromEntries(Object.entries(picks).filter(([groupId]) => !struck.includes(Number(groupId)))),
    struck,
  }
}
