import { openChoices, type Choice } from '../../../foundation/screens/choose'
import type { Services } from '../../../foundation/services'
import type { OpenWindow } from '../../../platform/platform'
import type { PriceRange } from './priceRange'
import PriceRangeSheet from './PriceRangeSheet.vue'
import RatingSheet from './RatingSheet.vue'

type Uses = Pick<Services, 'platform'>

/** An empty id turns the filter off. */
export function openOrderMethodFilter(
  use: Pick<Services, 'platform' | 'texts'>,
  methods: readonly Choice[],
  chosen: string,
): OpenWindow<string[]> {
  const { texts } = use
  const choices = [{ id: '', name: texts.t('SELECT_ALL') }, ...methods]
  return openChoices(use, { title: texts.t('ORDER_METHOD'), choices, chosen: [chosen] })
}

/** For the chip that opens the next window. */
export const ratingText = ({ texts }: Pick<Services, 'texts'>, minimum: number): string =>
  minimum > 0 ? `${texts.t('OVER')} ${minimum}` : texts.t('RATINGS')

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
