import { everyChoice, type ChoiceGroup } from '../../catalogue/items/choiceGroups'
import { selectedLevel, type MenuItemData } from '../../catalogue/items/menuItemData'
import type { MenuItemLevel } from '../../catalogue/records/menu'
import type { Modifier } from '../../catalogue/records/modifiers'
import { stockOf } from '../../ordering/cart/quantity'
import { keptOnScale } from './weight'

/** The modifiers of a choice that a size offers, sold out or not. */
export function offeredModifiers(choice: ChoiceGroup, level: MenuItemLevel | null): Modifier[] {
  return modifiersOfSize(choice, level).filter(({ isActive }) => isActive)
}

/** If a size names modifiers of a group, it offers no others of it. */
function modifiersOfSize({ modifiers }: ChoiceGroup, level: MenuItemLevel | null): readonly Modifier[] {
  const named = modifiers.filter(({ id }) => level?.linkedModifiers.includes(id))
  return named.length ? named : modifiers
}

/** The dish in another size. If fewer are left of that, the number goes down. */
export function withSize(data: MenuItemData, level: MenuItemLevel): MenuItemData {
  const selectedQuantity = Math.min(data.selectedQuantity, stockOf(level))
  return fittedToSize({ ...data, selectedLevelId: level.id, selectedQuantity })
}

/** The dish without the choices that its size doesn't have. They don't come back with another size. */
export function fittedToSize(data: MenuItemData): MenuItemData {
  const level = selectedLevel(data)
  const kept = everyChoice(data.choices).map((choice) => {
    const units = data.selectedModifiers[choice.key] ?? {}
    const ids = modifiersOfSize(choice, level).map(({ id }) => id)
    return [choice.key, Object.fromEntries(ids.filter((id) => units[id]).map((id) => [id, units[id]]))]
  })
  return keptOnScale(data, { ...data, selectedModifiers: Object.fromEntries(kept) })
}
