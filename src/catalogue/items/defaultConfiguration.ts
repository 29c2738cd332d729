import type { MenuItem } from '../records/menu'
import type { ModifierGroups } from './choiceGroups'
import type { ChosenModifier } from './chosenModifiers'

/** The modifiers that the figures and allergens on an item's card stand for. */
export function defaultModifiers(
  item: Pick<MenuItem, 'menuItemModifierGroups' | 'menuItemModifierGroupsMultipleSelect'>,
  groups: ModifierGroups,
): ChosenModifier[] {
  const modifiersOf = (link: { modifierGroup: { id: number } }) =>
    groups.get(link.modifierGroup.id)?.modifiers ?? []
  const single = item.menuItemModifierGroups.flatMap((link) =>
    modifiersOf(link)
      .filter(({ id }) => id === link.defaultModifier?.id)
      .map((modifier) => ({ modifier, quantity: 1 })),
  )
  const several = item.menuItemModifierGroupsMultipleSelect
    .flatMap(modifiersOf)
    .map((modifier) => ({
      modifier,
      quantity: Math.max(modifier.defaultQuantity ?? 0, modifier.minQuantity),
    }))
    .filter(({ quantity }) => quantity > 0)
  return [...single, ...several]
}
