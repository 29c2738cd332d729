import { sumOf } from '../../foundation/values/lists'
import { calculateModifierGroupPrices, calculateModifierPrices } from './priceBands'
import { chosenGroups, type ChosenGroup } from './chosenModifiers'
import type { MenuItemLevel } from '../records/menu'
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
  const modifiers = modifierCharge(chosenGroups(data.choices, data.selectedModifiers))
  // Until it is weighed, the price of one unit of weight is shown.
  const isUnweighed = menuItem.priceByWeight && !weightInGrams
  return {
    unitPrice: price + modifiers,
    recycleDeposit,
    cateringDeposit,
    premiumCharge: selectedQuantity * (level.premiumCharge ?? 0),
    selectedItemTotalPrice: isUnweighed
      ? price * menuItem.weightRate + recycleDeposit + cateringDeposit
      : lineTotal(level, modifiers, selectedQuantity, weightInGrams),
  }
}

/** Units with their deposits. `extras`: what the choices add to each. The price of a weighed item is for a kilogram. */
export function lineTotal(
  { price, recycleDeposit, cateringDeposit }: MenuItemLevel,
  extras: number,
  quantity: number,
  weightInGrams: number,
): number {
  const plain = weightInGrams ? Math.floor((price * weightInGrams) / 1000) : price
  return (plain + extras + recycleDeposit + cateringDeposit) * quantity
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
