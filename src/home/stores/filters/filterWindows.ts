import type { Services } from '../../../foundation/services'
import type { OpenWindow } from '../../../platform/platform'
import type { PriceRange } from './priceRange'
import PriceRangeSheet from './PriceRangeSheet.vue'
import RatingSheet from './RatingSheet.vue'

type Uses = Pick<Services, 'platform'>

/** 0 turns the filter off; undefined leaves it as it is. */
export function openRatingFilter({ platform }: Uses, minimum: number): OpenWindow<number> {
  return platform.windows.open(RatingSheet, { minimum })
}

/** `most` ends the scale. The whole scale turns the filter off (`narrowsPrices`); undefined leaves it as it is. */
export function openPriceRangeFilter(
  { platform }: Uses,
  filter: { range: PriceRange; most: number; symbol: string },
): OpenWindow<PriceRange> {
  return platform.windows.open(PriceRangeSheet, filter)
}
