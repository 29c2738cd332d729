/*
 * Hands out the offers kept in the site's state, and adds survey answers to it for people who are
 * signed in.
 */
import { body, signedIn, type Family } from '../family'
import { promotionsOf } from '../site/offers'

/** Offers beyond the plain menu. */
const promotions: Family = (app, site) => {
  app.get('/customer/promotions', (c) => c.json(promotionsOf(signedIn(c).customer.id)))
  app.post('/customer/surveySubmission', async (c) => {
    signedIn(c)
    site.surveyAnswers.push(await body(c))
    return c.json({ success: true })
  })
  // The deals are keyed by number while the query holds text, hence the conversion; a store
  // without deals gets an empty list.
  app.get('/customer/mealDeals', (c) => c.json(site.mealDeals.get(Number(c.req.query('storeId'))) ?? []))
  app.get('/building/menuItemPromotions', (c) => c.json(site.itemPromotions))
  app.get('/building/firstOrderDiscountMenuItems', (c) => c.json(site.firstOrderDiscount))
  app.get('/customer/hasDiscountPromotion', (c) => c.json(false))
}

export default promotions
