import { sumOf } from '../../foundation/values/lists'
import { calculateModifierGroupPrices, calculateModifierPrices } from './priceBands'
import { chosenGroups, type ChosenGroup } from './chosenModifiers'
import type { MenuItemLevel } from '../records/menu'
import { selectedLevel, type MenuItemData } from './menuItemData'

/** The price of an item in its parts, in the lowest denomination of the store's currency. */
export interface ItemPrice {
  /** Price of one unit with its modifiers, without deposits. */
  unitPrice: number
  recycleDeposit: number
  cateringDeposit: number
  /** Surcharge of a meal deal for the item. */
  premiumCharge: number
  /** Price of the whole line with its deposits. */
  selectedItemTotalPrice: number
}

/** The price of an item as it is configured; null until a size is chosen. */
export function itemPrice(data: MenuItemData): ItemPrice | null {
  const level = selectedLevel(data)
  if (!level) return null
  const { menuItem, selectedQuantity, weightInGrams } = data
  const { price, recycleDeposit, cateringDeposit } = level
  const modifiers = modifierCharge(chosenGroups(data.choices, data.selectedModifiers))
  // The price of one unit of weight shows until the item is weighed.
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

/**
 * Price of all units with their deposits. `extras`: the price of the choices in each. The price of a weighed item is
 * for a kilogram.
 */
export function lineTotal(
  { price, recycleDeposit, cateringDeposit }: MenuItemLevel,
  extras: number,
  quantity: number,
  weightInGrams: number,
): number {
  const plain = weightInGrams ? Math.floor((price * weightInGrams) / 1000) : price
  return (plain + extras + recycleDeposit + cateringDeposit) * quantity
}

/** Price of the modifiers. A group with bands prices its units together, any other one by one. */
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
