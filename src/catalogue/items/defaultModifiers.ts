import type { MenuItem } from '../records/menu'
import { defaultModifierOf, linkedGroup, type ModifierGroups } from './choiceGroups'
import type { ChosenModifier } from './chosenModifiers'
import { startingUnits, type Quantities } from './startingChoices'

/**
 * The modifiers that count for the figures and allergens on an item's card: the menu's defaults, or those that the
 * customer chose in the `lastOrder` of the item.
 */
export function defaultModifiers(
  item: Pick<MenuItem, 'menuItemModifierGroups' | 'menuItemModifierGroupsMultipleSelect'>,
  groups: ModifierGroups,
  lastOrder: Quantities = new Map(),
): ChosenModifier[] {
  const single = item.menuItemModifierGroups.flatMap((link) => {
    const group = linkedGroup(link, groups)
    const modifier = group && defaultModifierOf(group, link, lastOrder)
    return modifier ? [{ modifier, quantity: 1 }] : []
  })
  const preferred = lastOrder.size ? lastOrder : null
  const several = item.menuItemModifierGroupsMultipleSelect
    .flatMap((link) => linkedGroup(link, groups)?.modifiers ?? [])
    .map((modifier) => ({ modifier, quantity: startingUnits(modifier, preferred) }))
    .filter(({ quantity }) => quantity > 0)
  return [...single, ...several]
}
