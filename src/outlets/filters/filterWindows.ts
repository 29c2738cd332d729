import type { Services } from '../../foundation/services'
import type { OpenWindow } from '../../platform/platform'
import RatingSheet from './RatingSheet.vue'

type Uses = Pick<Services, 'platform'>

/** 0 turns the filter off; undefined leaves it as it is. */
export function openRatingFilter({ platform }: Uses, minimum: number): OpenWindow<number> {
  return platform.windows.open(RatingSheet, { minimum })
}
