import type { Family } from '../family'

/** Offers beyond the plain menu. */
const promotions: Family = (app) => {
  app.get('/customer/promotions', (c) => c.json([]))
  app.get('/customer/mealDeals', (c) => c.json([]))
  app.get('/customer/hasDiscountPromotion', (c) => c.json(false))
  app.post('/announcements/list', (c) => c.json([]))
  app.post('/subscriptions/list', (c) => c.json([]))
}

export default promotions
