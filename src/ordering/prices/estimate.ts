import { sumOf } from '../../foundation/values/lists'
import type { BackendCartMealDeal } from './backendCart'

/** What the cart may cost while nobody can say: `localTotal` knows no deals, so the last price's deals stand for them. */
export const estimate = (
  localTotal: number,
  deals: readonly Pick<BackendCartMealDeal, 'price' | 'originalPrice'>[],
): number => Math.round(localTotal) - sumOf(deals, ({ price, originalPrice }) => originalPrice - price)
