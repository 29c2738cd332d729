/*
 * Serves the site's lists about food and records which allergens a customer reacts to.
 */
import { body, signedIn, type Family } from '../family'

const nutrition: Family = (app, site) => {
  app.post('/nutrition/allergensV2', (c) => c.json(site.nutrition.allergens))
  app.get('/nutrition/dietaryLabels', (c) => c.json(site.nutrition.dietaryLabels))
  app.get('/nutrition/cuisines', (c) => c.json(site.nutrition.cuisines))
  app.get('/nutrition/additives', (c) => c.json(site.nutrition.additives))
  app.post('/nutrition/allergenPreference', async (c) => {
    const { allergenId = 0, allergic = false } = await body<{ allergenId: number; allergic: boolean }>(c)
    const { customer } = signedIn(c)
    // The earlier entry for this allergen goes first, so a new answer replaces it. An answer of
    // false is kept as an entry too, not removed.
    customer.allergies = [
      ...customer.allergies.filter((known) => known.allergenId !== allergenId),
      { allergenId, allergic },
    ]
    return c.json({ success: true })
  })
}

export default nutrition
