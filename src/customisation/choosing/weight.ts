import { chosenIn } from '../../catalogue/items/chosenModifiers'
import type { MenuItemData } from '../../catalogue/items/menuItemData'
import type { Modifier } from '../../catalogue/records/modifiers'
import { calculateReverseWeightInGrams, calculateWeightInGrams } from '../../foundation/values/measures'

/** The dish with the weight of the food alone: what the scale shows, without the chosen box or plate. */
export function weighed(data: MenuItemData, scaleGrams: number): MenuItemData {
  return { ...data, weightInGrams: calculateWeightInGrams(scaleGrams, containerOf(data), 'g') }
}

/** Works out the weight of the food for another box or plate. What the scale showed stays the same. */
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
