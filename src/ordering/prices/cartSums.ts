import { sumOf } from '../../foundation/values/lists'
import type { CartDiscount, CartFee } from './backendCart'
import type { PricedCart } from './pricedCart'
import type { PriceProfile } from './priceProfiles'

export const discountsOf = (
  { discounts }: Pick<PricedCart, 'discounts'>,
  { listsDealDiscounts }: PriceProfile,
): CartDiscount[] =>
  discounts.filter(({ price, type }) => price > 0 && (listsDealDiscounts || type !== 'mealDeal'))

const total = (fees: readonly CartFee[]) => sumOf(fees, ({ price }) => price)

/** What a price is made of. */
export function cartSums(cart: PricedCart, profile: PriceProfile) {
  const lines = sumOf(cart.lines, ({ price }) => price)
  const delivery = total(cart.deliveryFees)
  const cutlery = total(cart.cutleryFees)
  const service = total(cart.serviceFees)
  const deposits = cart.recycleDeposit + cart.cateringDeposit
  const merchant = profile.sumsMerchantDiscount ? cart.merchantDiscountAmount : 0
  const discounts = total(cart.freeItems) + total(discountsOf(cart, profile)) + merchant
  const subtotal = lines + delivery + cutlery + service + deposits - discounts
  return { lines, delivery, cutlery, service, deposits, discounts, subtotal }
}
