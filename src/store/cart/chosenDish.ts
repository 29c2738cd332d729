import type { PricedCart } from '../../ordering/prices/pricedCart'

/** A dish in the basket, in whatever ways it was chosen, or a kind of deal. */
export type ChosenDish = { itemId: number } | { dealId: number }

/** All lines of a dish, or all deals of a kind. Units that deals have taken are included. */
export function linesOf(
  { lines, mealDeals }: Pick<PricedCart, 'lines' | 'mealDeals'>,
  dish: ChosenDish,
): Pick<PricedCart, 'lines' | 'mealDeals'> {
  if ('dealId' in dish) return { lines: [], mealDeals: mealDeals.filter(({ id }) => id === dish.dealId) }
  return {
    lines: lines
      .filter(({ item }) => item?.id === dish.itemId)
      .map((line) => ({ ...line, left: { quantity: line.quantity, price: line.price } })),
    mealDeals: [],
  }
}
