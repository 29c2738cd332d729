import type { CustomerPromotion, MenuItemPromotions } from '../../src/catalogue/records/promotions'
import { sumOf } from '../../src/foundation/values/lists'
import type { BackendCartMealDeal, CartDiscount } from '../../src/ordering/prices/backendCart'
import type { PricedLine } from './lines'

interface Offer {
  fixedDiscount?: number
  /** Part that is taken off, as a fraction. */
  percentageDiscount?: number
}

/** Discount of an offer: an amount off, or else a part; never more than there is. */
const discountOf = ({ fixedDiscount = 0, percentageDiscount = 0 }: Offer, price: number): number =>
  Math.min(price, fixedDiscount > 0 ? fixedDiscount : Math.round(price * percentageDiscount))

export const dealDiscounts = (deals: readonly BackendCartMealDeal[]): CartDiscount[] =>
  deals.map(({ name, originalPrice, price }) => ({
    type: 'mealDeal',
    description: name,
    price: originalPrice - price,
  }))

/**
 * Discounts by offers on dishes, and then on the basket, for what is in no deal and no gift. `open`: number of these
 * units, by the place of their line.
 */
export function offerDiscounts(
  lines: readonly PricedLine[],
  open: readonly number[],
  onItems: MenuItemPromotions,
  onBasket: readonly CustomerPromotion[],
): CartDiscount[] {
  const offered = lines.map((line, at) => {
    const price = line.unitPrice * open[at]!
    const offer = onItems[line.size?.dish.id ?? 0]
    return { line, offer, price, off: offer ? discountOf(offer, price) : 0 }
  })
  const items = offered.flatMap(({ offer, off }) =>
    offer ? [{ type: offer.type, description: offer.name, price: off }] : [],
  )
  const basket = onBasket.map((offer) => {
    const covered = offered.filter(
      ({ line }) => offer.allItems || offer.validItems?.includes(line.size?.dish.id ?? 0),
    )
    const price = discountOf(
      offer,
      sumOf(covered, (one) => one.price - one.off),
    )
    return { type: offer.type ?? '', description: offer.name, price }
  })
  return [...items, ...basket].filter(({ price }) => price > 0)
}
