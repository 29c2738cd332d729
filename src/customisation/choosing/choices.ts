import type { ChoiceGroup } from '../../catalogue/items/choiceGroups'
import { chosenIn, type Units } from '../../catalogue/items/chosenModifiers'
import type { MenuItemData } from '../../catalogue/items/menuItemData'
import type { Modifier } from '../../catalogue/records/modifiers'
import { sumOf } from '../../foundation/values/lists'
import { keptOnScale } from './weight'

/** Chooses this modifier in place of any other of the group. */
export function withOnly(data: MenuItemData, choice: ChoiceGroup, { id }: Modifier): MenuItemData {
  return keptOnScale(data, withUnits(data, choice, { [id]: 1 }))
}

/** The dish with one more unit of a modifier; null: the group takes no more. */
export function withOneMore(
  data: MenuItemData,
  choice: ChoiceGroup,
  modifier: Modifier,
): MenuItemData | null {
  const units = unitsOf(data, choice, modifier)
  if (units >= modifier.maxQuantity) return data
  const { maxLimit } = choice.group
  if (maxLimit > 0 && unitsIn(data, choice) >= maxLimit) return null
  return withUnits(data, choice, { ...data.selectedModifiers[choice.key], [modifier.id]: units + 1 })
}

/** Takes back one unit of a modifier, or all of them at its least number. */
export function withOneLess(data: MenuItemData, choice: ChoiceGroup, modifier: Modifier): MenuItemData {
  const units = unitsOf(data, choice, modifier)
  const fewer = units <= Math.max(modifier.minQuantity, 1) ? 0 : units - 1
  return withUnits(data, choice, { ...data.selectedModifiers[choice.key], [modifier.id]: fewer })
}

export const unitsOf = (
  { selectedModifiers }: Pick<MenuItemData, 'selectedModifiers'>,
  { key }: ChoiceGroup,
  { id }: Modifier,
): number => selectedModifiers[key]?.[id] ?? 0

/** All units of a group together. */
export const unitsIn = (
  { selectedModifiers }: Pick<MenuItemData, 'selectedModifiers'>,
  choice: ChoiceGroup,
): number => sumOf(chosenIn(choice, selectedModifiers), ({ quantity }) => quantity)

const withUnits = (data: MenuItemData, { key }: ChoiceGroup, units: Units): MenuItemData => ({
  ...data,
  selectedModifiers: { ...data.selectedModifiers, [key]: units },
})
