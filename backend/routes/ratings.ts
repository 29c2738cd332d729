/*
 * Finds the next order to rate, stores the ratings that come back, and keeps track of when people
 * want to be asked. Order ratings go into the customer's own trade, app ratings into a list of the
 * site, and the pause and review flags onto the account, where the next question reads them.
 */
import { ORDER_STATE } from '../../src/orders/records/orderStates'
import { body, ownOrder, refuse, signedIn, type Family } from '../family'

/** Ratings of orders and of the app. */
const ratings: Family = (app, site) => {
  /** The order to rate. People who have asked for a pause get none. */
  app.post('/trade/latestToRate', (c) => {
    const { customer, ratingsPausedUntil } = signedIn(c)
    const orders = ratingsPausedUntil > Date.now() ? [] : site.trades.of(customer.id)
    // Only finished orders without a rating qualify, and the first in the list wins; null tells
    // the app that there is nothing to ask.
    return c.json(orders.find(({ state, rating }) => state === ORDER_STATE.done && !rating) ?? null)
  })
  app.post('/trade/rate', async (c) => {
    const {
      tradeId,
      rating,
      ratingComments = '',
    } = await body<{
      tradeId: number
      rating: number
      ratingComments: string
    }>(c)
    const order = ownOrder(c, site, tradeId) ?? refuse(404, 'There is no such order')
    site.trades.change(order.id, { rating, ratingComments })
    return c.json({ success: true })
  })
  app.post('/trade/ratingPreference', async (c) => {
    const { pauseUntilTime = 0 } = await body<{ pauseUntilTime: number }>(c)
    // The pause is a moment in milliseconds, compared with Date.now() above. Leaving it out stores
    // 0, which lies in the past and so ends a pause.
    signedIn(c).ratingsPausedUntil = pauseUntilTime
    return c.json({ success: true })
  })

  app.post('/support/rateApp', async (c) => {
    signedIn(c)
    site.appRatings.push(await body(c))
    return c.json({ success: true })
  })
  app.get('/customer/shouldPromptReview', (c) => {
    const { reviewOptOut, hasAlreadyReviewed } = signedIn(c).customer
    return c.json({ shouldPromptReview: !reviewOptOut && !hasAlreadyReviewed })
  })
  app.post('/customer/reviewPromptAttempted', async (c) => {
    const { customer } = signedIn(c)
    const sent = await body<{ reviewOptOut: boolean; hasAlreadyReviewed: boolean }>(c)
    // A flag that the app leaves out keeps its present value: sending only reviewOptOut doesn't
    // reset hasAlreadyReviewed.
    const { reviewOptOut = customer.reviewOptOut, hasAlreadyReviewed = customer.hasAlreadyReviewed } = sent
    Object.assign(customer, { reviewOptOut, hasAlreadyReviewed, lastReviewPromptAttempt: Date.now() })
    return c.json({ lastReviewPromptAttempt: Date.now(), reviewOptOut, hasAlreadyReviewed })
  })
}

export default ratings
