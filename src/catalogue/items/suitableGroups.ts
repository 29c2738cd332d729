import type { Avoids } from '../nutrition/avoidance'
import type { MenuItem, MenuItemModifierGroup } from '../records/menu'
import type { Modifier, ModifierGroup } from '../records/modifiers'
import { isMenuItemModifierGroupsLinked, linkedGroup, type ModifierGroups } from './choiceGroups'

/** Groups in which nobody can choose what the customer avoids. */
export function suitableGroups(groups: ModifierGroups, avoids: Avoids | null): ModifierGroups {
  if (!avoids) return groups
  const isAvoided = ({ allergens }: Modifier) => allergens?.some(avoids) ?? false
  const suitable = (group: ModifierGroup) =>
    group.modifiers.some(isAvoided)
      ? {
          ...group,
          modifiers: group.modifiers.map((each) => (isAvoided(each) ? { ...each, isActive: false } : each)),
        }
      : group
  return new Map([...groups].map(([id, group]) => [id, suitable(group)]))
}

type Links = Pick<MenuItem, 'menuItemModifierGroups' | 'menuItemModifierGroupsMultipleSelect'>

/**
 * Whether all required choices of a dish can still be made. Groups that the store itself has emptied ask for nothing;
 * one that allergies have emptied does: without its choice, the kitchen would take what it always takes.
 */
export function canMeetChoices(item: Links, groups: ModifierGroups, suitable: ModifierGroups): boolean {
  const canMeet = (links: readonly MenuItemModifierGroup[], least: number) =>
    links
      .filter((link) => isMenuItemModifierGroupsLinked(linkedGroup(link, groups)))
      .every((link) => {
        const group = linkedGroup(link, suitable)!
        return unitsLeft(group) >= Math.max(group.minLimit, least)
      })
  return canMeet(item.menuItemModifierGroups, 1) && canMeet(item.menuItemModifierGroupsMultipleSelect, 0)
}

function unitsLeft(group: ModifierGroup): number {
  return group.modifiers.reduce((sum, modifier) => sum + (modifier.isActive ? modifier.maxQuantity : 0), 0)
}
