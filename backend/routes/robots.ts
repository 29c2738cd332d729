import { body, signedIn, type Family } from '../family'

/** Robots that bring food. Their lid opens only where they have arrived. */
const robots: Family = (app, site) => {
  const rideOf = (c: Parameters<typeof signedIn>[0], tradeId: unknown) =>
    site.trades
      .of(signedIn(c).customer.id)
      .find(({ id, deliveryJob }) => id === Number(tradeId) && deliveryJob?.provider === 'Kiwi')

  app.post('/kiwi/toggleLid', async (c) => {
    const order = rideOf(c, (await body<{ tradeId: number }>(c)).tradeId)
    return c.json({ success: order?.ride === 'arrived' })
  })
  app.post('/kiwi/getDeliveryStatus', async (c) => {
    const order = rideOf(c, (await body<{ tradeId: number }>(c)).tradeId)
    return c.json(order ?? { error: 'No robot brings this order' })
  })
}

export default robots
