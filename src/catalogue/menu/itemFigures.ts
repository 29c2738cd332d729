import { weightUnitToGramsRate } from '../../foundation/measures'
import type { MenuItem } from '../records/menu'

type Priced = Pick<MenuItem, 'menuItemLevels' | 'priceByWeight'>

/** Of the cheapest size, sold out or not; of a weighed item for its unit of weight. Null without sizes. */
export function getMinPriceForMenuItem({ menuItemLevels, priceByWeight }: Priced): number | null {
  let grams = weightUnitToGramsRate()
  const prices = menuItemLevels.map(({ price, netWeightUnit }) => {
    if (netWeightUnit) grams = weightUnitToGramsRate(netWeightUnit)
    return Math.round(priceByWeight ? (price * grams) / 1000 : price)
  })
  return prices.length ? Math.min(...prices) : null
}

/** Of the first size that has one. */
export function getDefaultDepositForMenuItem({ menuItemLevels }: Pick<MenuItem, 'menuItemLevels'>): number {
  const deposits = menuItemLevels.map((level) => level.recycleDeposit + level.cateringDeposit)
  return deposits.find((deposit) => deposit > 0) ?? 0
}
