import { body, signedIn, storeOf, type Family } from '../family'
import { busyUntil } from '../orders/busy'
import { priceBasket, type PricingRequest } from '../pricing/priceBasket'

type CartRequest = PricingRequest & { storeId: number }

/** Prices of baskets, before they are ordered. */
const cart: Family = (app, site) => {
  app.post('/cart', async (c) => {
    const request = await body<CartRequest>(c)
    const [store, account] = [storeOf(site, request.storeId), signedIn(c)]
    return c.json(site.mishap.aroundPrice(() => priceBasket(site, store, account, request).cart))
  })
  /** Number of its dishes that the customer's rewards would pay. */
  app.post('/cart/freeRewardsCount', async (c) => {
    const request = await body<CartRequest>(c)
    const [store, account] = [storeOf(site, request.storeId), signedIn(c)]
    const price = (redeemRewards: boolean) =>
      priceBasket(site, store, account, { ...request, redeemRewards }).cart
    const [without, withRewards] = [price(false), price(true)]
    return c.json({
      freeItemsCount: withRewards.freeItems.length - without.freeItems.length,
      rewardsPrice: without.cartPrice - withRewards.cartPrice,
    })
  })
  app.post('/cart/checkStoreBusyAtTime', async (c) => {
    const { storeId, orderDate = '' } = await body<{ storeId: number; orderDate: string }>(c)
    const asked = Date.parse(orderDate) || Date.now()
    const { minutesBehind = 0 } = site.tills[Number(storeId)] ?? {}
    const earliest = minutesBehind && Date.now() + minutesBehind * 60_000
    const free = busyUntil(storeOf(site, storeId), site.trades.at(Number(storeId)), asked, earliest)
    return c.json({ storeTooBusy: free > asked, busyUntilTimeMillis: free })
  })
}

export default cart
