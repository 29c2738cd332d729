/*
 * Answers the app's questions about a robot delivery, once rideOf has made sure that the order is
 * the customer's own and that a robot brings it.
 */
import type { Context } from 'hono'
import { body, ownOrder, type Env, type Family } from '../family'

/** Robots that bring food. Their lid opens only where they have arrived. */
const robots: Family = (app, site) => {
  // Gives null for any other order, which the lid's route turns into success: false and the status
  // route into an error text.
  const rideOf = async (c: Context<Env>) => {
    const order = ownOrder(c, site, (await body<{ tradeId: number }>(c)).tradeId)
    return order?.deliveryJob?.provider === 'Kiwi' ? order : null
  }

  app.post('/kiwi/toggleLid', async (c) => {
    const order = await rideOf(c)
    return c.json({ success: order?.ride === 'arrived' })
  })
  app.post('/kiwi/getDeliveryStatus', async (c) => {
    const order = await rideOf(c)
    return c.json(order ?? { error: 'No robot brings this order' })
  })
}

export default robots
