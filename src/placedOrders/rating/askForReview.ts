/*
 * Decides whether a customer is asked to review the app, and keeps what came of it. The customer's
 * stored flags, the phone's way of asking and the backend's word are checked in that order, and
 * the first that speaks against it ends the matter silently. Then the store's own prompt or a
 * dialog of the app takes over. Both go through `report`, which sends the answer and stores the
 * merged state on the customer, where the next call reads it.
 */
import type { Services } from '../../foundation/services'
import { aFlag, aText, each, recordOf } from '../../foundation/values/reader'
import type { ReviewState } from './RatingService'

const reviewReader = recordOf<ReviewState>({
  ...each(aFlag, 'reviewOptOut?', 'hasAlreadyReviewed?'),
  'lastReviewPromptAttempt?': aText,
})

/** Asks whoever is happy to say so in the phone's app store, if the backend finds that it is time. */
export async function askForReview(use: Services): Promise<void> {
  const { hasAlreadyReviewed, reviewOptOut } = use.customer.load() ?? {}
  if (hasAlreadyReviewed || reviewOptOut) return
  const way = await use.platform.review.way()
  if (way === 'none') return
  // A request that fails counts as a no.
  const reply = await use.ratings.shouldPromptReview().catch(() => null)
  if (reply?.shouldPromptReview !== true) return
  await (way === 'inApp' ? letStoreAsk(use) : offerStorePage(use))
}

async function letStoreAsk(use: Services): Promise<void> {
  const { actions, platform } = use
  actions.record('Launch in-app review attempt')
  try {
    await platform.review.ask((status) => {
      const lastReviewPromptAttempt = new Date().toISOString()
      actions.record('Launched in-app review', { status, lastReviewPromptAttempt })
      void report(use)
    })
  } catch (error) {
    actions.record('Error launching in-app review', { err: String(error) }, false, true)
  }
}

async function offerStorePage(use: Services): Promise<void> {
  const { actions, edition, platform, terms, texts } = use
  const answer = await platform.dialogs.alert({
    title: texts.t('REVIEW'),
    message: texts.t('WOULD_YOU_MIND_RATING__APP_', { app: edition.state.splashScreenPartnerName }),
    buttons: [
      { text: texts.t('NOT_NOW'), answer: 'notNow', role: 'cancel' },
      { text: texts.t('NEVER'), answer: 'never' },
      { text: texts.t('YES'), answer: 'yes' },
    ],
  })
  // Reported before the store opens, so that the answer is kept even if opening it throws. "Not
  // now" sends both flags as false, which leaves the way open for another question.
  await report(use, { reviewOptOut: answer === 'never', hasAlreadyReviewed: answer === 'yes' })
  if (answer !== 'yes') return
  try {
    terms.openAppStore()
    actions.record('Successfully launched store review attempt')
  } catch (error) {
    actions.record('Error launching store app', { err: String(error) })
  }
}

/** The backend decides when to ask again. */
async function report({ actions, customer, ratings }: Services, answer: ReviewState = {}): Promise<void> {
  try {
    const reply = await ratings.reviewPromptAttempted(answer, reviewReader)
    // The reply wins over the answer. A key that it lacks keeps the answer's value.
    const { hasAlreadyReviewed, lastReviewPromptAttempt, reviewOptOut } = { ...answer, ...reply }
    await customer.change({ hasAlreadyReviewed, lastReviewPromptAttempt, reviewOptOut })
  } catch {
    actions.record('Error notifying server of review attempt', {}, false, true)
  }
}
