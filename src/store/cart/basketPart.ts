import type { PricedCart } from '../../ordering/prices/pricedCart'

/** All lines of one dish, or all deals of one kind. */
export type BasketPart = { itemId: number } | { dealId: number }

/** A dish shows with all its units, whatever deals take of them. */
export function basketPart(
  { lines, mealDeals }: Pick<PricedCart, 'lines' | 'mealDeals'>,
  part: BasketPart,
): Pick<PricedCart, 'lines' | 'mealDeals'> {
  if ('dealId' in part) return { lines: [], mealDeals: mealDeals.filter(({ id }) => id === part.dealId) }
  return {
    lines: lines
      .filter(({ item }) => item?.id === part.itemId)
      .map((line) => ({ ...line, left: { quantity: line.quantity, price: line.price } })),
    mealDeals: [],
  }
}
