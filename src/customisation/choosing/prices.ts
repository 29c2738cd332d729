import type { ChoiceGroup } from '../../catalogue/items/choiceGroups'
import { chosenIn } from '../../catalogue/items/chosenModifiers'
import type { MenuItemData } from '../../catalogue/items/menuItemData'
import { calculateModifierGroupPrices, calculateModifierPrices } from '../../catalogue/items/priceBands'
import type { Modifier } from '../../catalogue/records/modifiers'
import { unitsOf } from './choices'

type Choices = Pick<MenuItemData, 'selectedModifiers'>

/** Amounts in the lowest unit; 0 isn't shown. */
export interface ShownPrice {
  /** The price of all chosen units. */
  total: number
  /** The price of one more unit. */
  each: number
}

/** The prices beside a modifier. If the group has a price of its own, they show only for units beyond it. */
export function modifierPrice(data: Choices, choice: ChoiceGroup, modifier: Modifier): ShownPrice {
  if (choice.isSingle) return { total: 0, each: calculateModifierPrices(modifier, 1).nextItemPrice }
  const units = unitsOf(data, choice, modifier)
  if (choice.group.priceBands.length) {
    const isUsedUp = pricesOfGroup(data, choice).limitReached
    return { total: 0, each: isUsedUp && units !== 1 ? modifier.price : 0 }
  }
  const { currentTotalPrice, nextItemPrice } = calculateModifierPrices(modifier, units)
  return { total: currentTotalPrice, each: units === 1 ? 0 : nextItemPrice }
}

/** The prices beside the name of a group that prices its units together. */
export function groupPrice(data: Choices, choice: ChoiceGroup): ShownPrice {
  const { currentTotalPrice, nextItemPrice, quantity } = pricesOfGroup(data, choice)
  return { total: currentTotalPrice, each: quantity ? nextItemPrice : 0 }
}

const pricesOfGroup = ({ selectedModifiers }: Choices, choice: ChoiceGroup) =>
  calculateModifierGroupPrices(choice.group, chosenIn(choice, selectedModifiers))
