/*
 * Holds what people enter on the feedback sheet and sends it as one rating of the app. submit
 * turns back without stars, and otherwise lets send run under busy. A refusal is told and leaves
 * the entries as they are.
 */
import { reactive } from 'vue'
import { Busy } from '../../../foundation/screens/Busy'
import type { Services } from '../../../foundation/services'
import { deepClone } from '../../../foundation/values/copy'
import { appFeedbackRatingAreas } from '../../../placedOrders/rating/ratingAreas'

/** What people think of the app and the site. */
export class FeedbackCtrl {
  /**
   * The areas are cloned because the constant is shared: what is ticked in one sheet would
   * otherwise still be ticked in the next.
   */
  readonly state = reactive({
    stars: 0,
    areas: deepClone(appFeedbackRatingAreas),
    comment: '',
    isAnonymous: false,
  })
  readonly busy = new Busy()

  constructor(private readonly use: Services) {
    use.actions.record('open app feedback')
  }

  /** Sends the feedback. True: it has arrived, and people can be thanked. */
  async submit(): Promise<boolean> {
    const { notices, texts } = this.use
    if (!this.state.stars) {
      notices.toast(texts.t('PLEASE_LEAVE_A_RATING'))
      return false
    }
    // run may answer undefined instead of a result, which counts as not sent.
    return (await this.busy.run(() => this.send())) ?? false
  }

  private async send(): Promise<boolean> {
    const { actions, notices, ratings, texts } = this.use
    const { areas, comment, isAnonymous, stars } = this.state
    actions.record('submit app feedback')
    try {
      await ratings.setAppRating({
        rating: stars,
        ratingAreas: areas,
        ratingComments: comment,
        anonymousRating: isAnonymous,
      })
    } catch (refusal) {
      notices.tellFailure('FAILED_TO_RATE', refusal)
      return false
    }
    notices.toast(texts.t('THANK_YOU_FOR_APP_FEEDBACK'))
    return true
  }
}
