import type { MenuItemPromotion } from '../records/promotions'

export type PriceOffer = Pick<MenuItemPromotion, 'fixedDiscount' | 'percentageDiscount'>

/** Price after an offer, with fractions. An amount off goes before a part. */
export function offerPrice(price: number, { fixedDiscount = 0, percentageDiscount = 0 }: PriceOffer): number {
  if (fixedDiscount > 0) return Math.max(price - fixedDiscount, 0)
  return percentageDiscount > 0 ? price * (1 - percentageDiscount) : price
}
