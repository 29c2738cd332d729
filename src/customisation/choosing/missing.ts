import { isOrderable, type ChoiceGroup } from '../../catalogue/items/choiceGroups'
import { chosenGroups, chosenIn } from '../../catalogue/items/chosenModifiers'
import { isOffered, selectedLevel, type MenuItemData } from '../../catalogue/items/menuItemData'
import { unitsIn } from './choices'

/** Whether there are sizes, and none is chosen. */
export const isSizeMissing = (data: MenuItemData): boolean =>
  !selectedLevel(data) && data.menuItem.menuItemLevels.some(isOffered)

/** Whether the kitchen has run out of the dish, or of the chosen size. */
export const isSoldOut = (data: MenuItemData): boolean =>
  data.menuItem.hidden || !!selectedLevel(data)?.hidden

/** Whether a modifier must be chosen, but none is that can still be had. The kitchen would take another one instead. */
export const isChoiceMissing = ({ selectedModifiers }: MenuItemData, choice: ChoiceGroup): boolean =>
  choice.isSingle && !chosenIn(choice, selectedModifiers).some(({ modifier }) => isOrderable(modifier))

/** The first of these choices that is missing. Choices nested in them may be left out, but not be sold out. */
export function firstMissingChoice(data: MenuItemData, choices = data.choices): ChoiceGroup | undefined {
  const answered = chosenGroups(choices, data.selectedModifiers).map(({ choice }) => choice)
  return [...choices, ...answered].find((choice) => isChoiceMissing(data, choice))
}

/** Whether several modifiers can be chosen, and there are fewer than there must be. */
export const isTooFew = (data: MenuItemData, choice: ChoiceGroup): boolean =>
  !choice.isSingle && unitsIn(data, choice) < choice.group.minLimit

/** Whether a size is missing, or one modifier of a single choice: without them, a dish can't be ordered. */
export const isIncomplete = (data: MenuItemData, choices = data.choices): boolean =>
  isSizeMissing(data) || !!firstMissingChoice(data, choices)
