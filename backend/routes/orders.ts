import { ORDER_STATE } from '../../src/ordering/records/orderStates'
import { body, refuse, signedIn, type Family } from '../family'
import { placeOrder } from '../orders/placeOrder'
import type { OrderRequest } from '../orders/request'
import { cancelOrder } from '../orders/withdraw'

/** Orders from the customer's press to the kitchen. */
const orders: Family = (app, site) => {
  app.post('/trade/add', async (c) => {
    const [request, account] = [await body<OrderRequest>(c), signedIn(c)]
    return c.json(site.mishap.around(() => placeOrder(site, account, request)))
  })
  app.post('/trade/cancel', async (c) => {
    const { tradeId } = await body<{ tradeId: number }>(c)
    return c.json(cancelOrder(site, signedIn(c), Number(tradeId)))
  })
  /** The customer is there: the kitchen begins. */
  app.post('/trade/resume', async (c) => {
    const { tradeId } = await body<{ tradeId: number }>(c)
    const order = site.trades.of(signedIn(c).customer.id).find(({ id }) => id === Number(tradeId))
    if (order?.state !== ORDER_STATE.waitingForCustomer)
      return c.json({ successful: false, message: 'This order isn’t waiting for you' })
    return c.json({
      successful: true,
      trade: site.trades.change(order.id, { state: 3, responseTime: Date.now() }),
    })
  })

  /** Kept until the provider says that it has been paid. */
  app.post('/trade/saveOrderDetail', async (c) => {
    const detail = await body<OrderRequest>(c)
    signedIn(c)
    site.orderDetails.set(detail.paymentChargeId ?? refuse(400, 'A payment reference is needed'), detail)
    return c.json({ success: true })
  })
  const paidWith = (customerId: number, reference: unknown) =>
    site.trades.of(customerId).find(({ chargeId }) => chargeId !== undefined && chargeId === reference)
  app.post('/trade/findByChargeId', async (c) => {
    const { chargeId } = await body<{ chargeId: string }>(c)
    const trade = paidWith(signedIn(c).customer.id, chargeId)
    return c.json(trade ? { successful: true, trade } : { successful: false })
  })
  app.get('/trade/getPaymentStatus', (c) =>
    c.json({ success: paidWith(signedIn(c).customer.id, c.req.query('paymentId')) !== undefined }),
  )

  /** What a till has rung up, behind the code that it shows. */
  app.post('/trade/retrieveEposTradeCart', async (c) => {
    const { qrCode = '' } = await body<{ qrCode: string }>(c)
    signedIn(c)
    return c.json(site.tillBaskets[qrCode] ?? {})
  })

  /** Places the orders that the phone queues without a network, and is good for nothing else. */
  app.get('/trade/offlineCredential', (c) => c.json(site.offlineCredentials.issue(signedIn(c).customer.id)))
  /** Which queued orders have become orders. */
  app.get('/trade/syncedOfflineId', (c) => {
    const asked = (c.req.query('offlineIds') ?? '').split(',')
    const placed = site.trades.of(signedIn(c).customer.id).flatMap(({ offlineId }) => offlineId ?? [])
    return c.json(placed.filter((id) => asked.includes(id)))
  })
}

export default orders
