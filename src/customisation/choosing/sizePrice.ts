import type { MenuItem, MenuItemLevel } from '../../catalogue/records/menu'
import type { MenuItemPromotion } from '../../catalogue/records/promotions'

/** What a size costs, of a weighed dish for its unit, and what it cost without an offer. */
export function sizePrice(
  { priceByWeight, weightRate }: Pick<MenuItem, 'priceByWeight' | 'weightRate'>,
  level: Pick<MenuItemLevel, 'price'>,
  promotion?: Pick<MenuItemPromotion, 'fixedDiscount' | 'percentageDiscount'>,
): { price: number; before: number | null } {
  const before = Math.round(priceByWeight ? level.price * weightRate : level.price)
  const { fixedDiscount = 0, percentageDiscount = 0 } = promotion ?? {}
  if (fixedDiscount > 0) return { price: Math.max(before - fixedDiscount, 0), before }
  if (percentageDiscount > 0) return { price: Math.round(before * (1 - percentageDiscount)), before }
  return { price: before, before: null }
}
