import type { StoreRecord } from '../site/stores'

/** Discount of an outlet for paying so much by a gift card of its brand. */
export const giftCardDiscount = ({ vanteeDiscountRate }: StoreRecord, amount: number): number =>
  Math.round(amount * (vanteeDiscountRate ?? 0))
