import type { MenuItem, MenuItemLevel } from '../../catalogue/records/menu'
import { offerPrice, type PriceOffer } from '../../catalogue/promotions/offerPrice'

/** What a size costs, of a weighed dish for its unit, and what it cost without an offer. */
export function sizePrice(
  { priceByWeight, weightRate }: Pick<MenuItem, 'priceByWeight' | 'weightRate'>,
  level: Pick<MenuItemLevel, 'price'>,
  offer: PriceOffer = {},
): { price: number; before: number | null } {
  const before = Math.round(priceByWeight ? level.price * weightRate : level.price)
  const price = Math.round(offerPrice(before, offer))
  return { price, before: price < before ? before : null }
}
