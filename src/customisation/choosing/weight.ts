import { chosenIn } from '../../catalogue/items/chosenModifiers'
import type { MenuItemData } from '../../catalogue/items/menuItemData'
import type { Modifier } from '../../catalogue/records/modifiers'
import { calculateReverseWeightInGrams, calculateWeightInGrams } from '../../foundation/values/measures'

/** The food alone, from what the scale shows of it in the chosen box or on the chosen plate. */
export function weighed(data: MenuItemData, scaleGrams: number): MenuItemData {
  return { ...data, weightInGrams: calculateWeightInGrams(scaleGrams, containerOf(data), 'g') }
}

/** The scale shows what it showed, whatever the food is said to lie in now. */
export function keptOnScale(before: MenuItemData, after: MenuItemData): MenuItemData {
  const { weightInGrams } = before
  if (!weightInGrams || containerOf(before) === containerOf(after)) return after
  return weighed(after, calculateReverseWeightInGrams(weightInGrams, containerOf(before)))
}

function containerOf({ choices, selectedModifiers }: MenuItemData): Modifier | undefined {
  return choices
    .filter(({ group }) => group.isWeightContainer)
    .flatMap((choice) => chosenIn(choice, selectedModifiers))[0]?.modifier
}
