/*
 * Holds the rating form of one order and sends it. `submit` tidies the comment, checks the form
 * and sends it under `busy`, while `dismiss` reports that no rating was given. The two share
 * `hasSent`, which keeps a dismissal from following a rating that was already on its way.
 */
import { reactive } from 'vue'
import { handleInput } from '../../foundation/http/handleInput'
import { Busy } from '../../foundation/screens/Busy'
import type { Services } from '../../foundation/services'
import { deepClone } from '../../foundation/values/copy'
import type { Trade } from '../../orders/records/trade'
import { withStore } from '../../orders/tracking/completeTrade'
import { ratingAreas } from './ratingAreas'
import { MAX_COMMENT, starWords } from './starWords'

/** What the customer thinks of an order. */
export class RatingCtrl {
  /**
   * The areas are copied, since the form changes them and `ratingAreas` is shared by all ratings.
   */
  readonly state = reactive({
    stars: 0,
    areas: deepClone(ratingAreas),
    comment: '',
    isAnonymous: false,
  })
  readonly busy = new Busy()
  private hasSent = false

  constructor(
    private readonly use: Services,
    private readonly trade: Trade,
  ) {
    const { stores } = use
    // Fetches a store that isn't known yet; `order` takes it in once it is there, and does without
    // it if that fails.
    if (!stores.getStore(trade.storeId)) stores.retrieveStore(trade.storeId).catch(() => {})
  }

  get order(): Trade {
    return withStore(this.trade, this.use.stores.getStore(this.trade.storeId))
  }

  get words() {
    return starWords(this.state.stars)
  }

  get isComplete(): boolean {
    // The least length of the comment comes from `words`, and so changes with the number of stars.
    const { comment, stars } = this.state
    return stars > 0 && comment.trim().length >= this.words.minLength
  }

  /** True once the rating has arrived. Until then, what was written stays. */
  async submit(): Promise<boolean> {
    // Written back before the check, so the length that is checked is that of the text that is
    // sent.
    this.state.comment = handleInput(this.state.comment.trim())
    if (!this.mayBeSent()) return false
    const sent = await this.busy.run(() => this.send())
    // `run` may give undefined instead of a result, which counts as not sent.
    return sent ?? false
  }

  /**
   * The window goes without stars. Once some were on their way, nobody knows whether they have arrived, and they must
   * not be taken back.
   */
  dismiss(): void {
    if (this.hasSent) return
    // A rating of -1 stands for none given. If this fails, nobody is told.
    const nothing = { rating: -1, ratingAreas: [], ratingComments: '', anonymousRating: false }
    this.use.ratings.setTradeRating(this.trade.id, nothing).catch(() => {})
  }

  private mayBeSent(): boolean {
    const { commonAlerts, notices, texts } = this.use
    const { comment, stars } = this.state
    // The first failed check alone is told, in this order: stars, too long, too short.
    if (!stars) notices.toast(texts.t('PLEASE_LEAVE_A_RATING'))
    else if (comment.length > MAX_COMMENT)
      commonAlerts.inputLengthExceedsMaxPopup('LEAVE_A_COMMENT', MAX_COMMENT)
    else if (comment.length < this.words.minLength)
      void notices.alert(texts.t('RATINGS_TEXT_MISSING_POPUP'), texts.title('LEAVE_A_COMMENT'))
    else return true
    return false
  }

  private async send(): Promise<boolean> {
    const { actions, knownOrders, notices, ratings } = this.use
    const { areas, comment, isAnonymous, stars } = this.state
    // Set before the request and kept after a failure, because a lost answer doesn't show that the
    // rating was lost, too.
    this.hasSent = true
    try {
      await ratings.setTradeRating(this.trade.id, {
        rating: stars,
        ratingAreas: deepClone(areas),
        ratingComments: comment,
        anonymousRating: isAnonymous,
      })
    } catch (refusal) {
      notices.tellFailure('FAILED_TO_RATE', refusal)
      return false
    }
    // Reached only after success, so the phone's own copy of the order doesn't show a rating that
    // failed.
    knownOrders.rate(this.trade.id, stars)
    actions.record('submitted rating')
    return true
  }
}
