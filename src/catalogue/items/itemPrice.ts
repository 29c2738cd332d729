import { sumOf } from '../../foundation/values/lists'
import { calculateModifierGroupPrices, calculateModifierPrices } from './priceBands'
import { chosenGroups, type ChosenGroup } from './chosenModifiers'
import { selectedLevel, type MenuItemData } from './menuItemData'

/** All amounts in the lowest denomination of the store's currency. */
export interface ItemPrice {
  /** One unit with its modifiers, without deposits. */
  unitPrice: number
  recycleDeposit: number
  cateringDeposit: number
  /** What a meal deal adds for the item. */
  premiumCharge: number
  /** The whole line with its deposits. */
  selectedItemTotalPrice: number
}

/** Null until a size is chosen. */
export function itemPrice(data: MenuItemData): ItemPrice | null {
  const level = selectedLevel(data)
  if (!level) return null
  const { menuItem, selectedQuantity, weightInGrams } = data
  const { price, recycleDeposit, cateringDeposit } = level
  const deposits = recycleDeposit + cateringDeposit
  const modifiers = modifierCharge(chosenGroups(data.choices, data.selectedModifiers))
  const total = () => {
    // The price of a weighed item is for a kilogram; until it is weighed, the price of one unit of weight is shown.
    if (weightInGrams)
      return (Math.floor((price * weightInGrams) / 1000) + modifiers + deposits) * selectedQuantity
    if (menuItem.priceByWeight) return price * menuItem.weightRate + deposits
    return (price + modifiers + deposits) * selectedQuantity
  }
  return {
    unitPrice: price + modifiers,
    recycleDeposit,
    cateringDeposit,
    premiumCharge: selectedQuantity * (level.premiumCharge ?? 0),
    selectedItemTotalPrice: total(),
  }
}

/** A group with bands prices its units together, any other one by one. */
function modifierCharge(groups: readonly ChosenGroup[]): number {
  const charges = groups.map(({ choice, chosen }) =>
    choice.group.priceBands.length
      ? calculateModifierGroupPrices(choice.group, chosen).currentTotalPrice
      : sumOf(
          chosen,
          ({ modifier, quantity }) => calculateModifierPrices(modifier, quantity).currentTotalPrice,
        ),
  )
  return sumOf(charges, (charge) => charge)
}
