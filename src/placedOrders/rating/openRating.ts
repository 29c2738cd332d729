import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import type { Trade } from '../../orders/records/trade'
import { askForReview } from './askForReview'
import { pauseEnd, pauseReasons, pauses } from './pauses'
import PauseSheet from './PauseSheet.vue'
import { RatingCtrl } from './RatingCtrl'
import RatingSheet from './RatingSheet.vue'

/**
 * Lets people say what they think of an order. With `asks` nobody has asked for the window: they may be spared it for a
 * while, and leaving the screen is an answer too. Resolves with the stars that they have given.
 */
export async function openRating(
  use: Services,
  life: Lifetime,
  order: Trade,
  asks = false,
): Promise<number | undefined> {
  const answer = await life.openOne(() => {
    const ctrl = new RatingCtrl(use, order)
    const window = use.platform.windows.open(RatingSheet, { asks, ctrl })
    window.answer.then(
      () => (asks || !life.ended) && ctrl.dismiss(),
      () => {},
    )
    return window
  })
  if (answer === 5) void askForReview(use)
  if (answer !== 'skip') return answer
  await pauseRatings(use, life)
  return undefined
}

/** Whoever closes the window has chosen what stands first. */
async function pauseRatings(use: Services, life: Lifetime): Promise<void> {
  const { orderToRate, platform, ratings } = use
  const choice = await life.openOne(() => platform.windows.open(PauseSheet, {}))
  if (life.ended) return
  const { days, reason } = choice ?? { days: pauses[0]!.days, reason: pauseReasons[0]!.id }
  const end = pauseEnd(Date.now(), days)
  ratings.setRatingPreference(end, reason).catch(() => {})
  orderToRate.updateLatestToRateLastRefresh(end)
}
