import { ORDER_STATE } from '../../src/orders/records/orderStates'
import { body, ownOrder, refuse, signedIn, type Family } from '../family'
import {
  refundHostedPayment,
  settleHostedPayment,
  updateOf,
  type AwaitedOrder,
} from '../orders/hostedPayments'
import { placeOrder } from '../orders/placeOrder'
import type { OrderRequest } from '../orders/request'
import { accepted } from '../orders/steps'
import { cancelOrder } from '../orders/withdraw'

/** Orders from the customer's press to the kitchen. */
const orders: Family = (app, site) => {
  app.post('/trade/add', async (c) => {
    const [request, account] = [await body<OrderRequest>(c), signedIn(c)]
    const reply = site.mishap.around(() => placeOrder(site, account, request))
    if (!reply.successful) refundHostedPayment(site, request.paymentChargeId)
    return c.json(reply)
  })
  app.post('/trade/cancel', async (c) => {
    const { tradeId } = await body<{ tradeId: number }>(c)
    return c.json(cancelOrder(site, signedIn(c), Number(tradeId)))
  })
  /** Has the kitchen begin, since the customer is there. */
  app.post('/trade/resume', async (c) => {
    const { tradeId } = await body<{ tradeId: number }>(c)
    const order = ownOrder(c, site, tradeId)
    if (order?.state !== ORDER_STATE.waitingForCustomer)
      return c.json({ successful: false, message: 'This order isn’t waiting for you' })
    return c.json({ successful: true, trade: site.trades.change(order.id, accepted()) })
  })

  /** Keeps an order until the provider says that it has been paid. */
  app.post('/trade/saveOrderDetail', async (c) => {
    const request = await body<AwaitedOrder['request']>(c)
    const reference = request.paymentChargeId ?? refuse(400, 'A payment reference is needed')
    site.awaitedOrders.set(reference, { account: signedIn(c), request })
    // A saved card has paid already.
    const { end } = site.hostedPayments.find(reference) ?? {}
    if (end) await settleHostedPayment(site, reference, end === 'paid')
    return c.json({ success: true })
  })
  app.get('/trade/getPaymentStatus', async (c) => {
    signedIn(c)
    const update = await site.cloud.get(updateOf(c.req.query('paymentId') ?? ''))
    return c.json({ success: update !== null, ...update })
  })
  app.post('/trade/findByChargeId', async (c) => {
    const { chargeId } = await body<{ chargeId: string }>(c)
    const trade = site.trades
      .of(signedIn(c).customer.id)
      .find((order) => order.chargeId !== undefined && order.chargeId === chargeId)
    return c.json(trade ? { successful: true, trade } : { successful: false })
  })

  /** The basket that a till has rung up, behind the code that it shows. */
  app.post('/trade/retrieveEposTradeCart', async (c) => {
    const { qrCode = '' } = await body<{ qrCode: string }>(c)
    signedIn(c)
    return c.json(site.tillBaskets[qrCode] ?? {})
  })

  /** A credential that places the orders of a phone without a network, and is good for nothing else. */
  app.get('/trade/offlineCredential', (c) => c.json(site.offlineCredentials.issue(signedIn(c).customer.id)))
  /** Names of queued orders that have become orders. */
  app.get('/trade/syncedOfflineId', (c) => {
    const asked = (c.req.query('offlineIds') ?? '').split(',')
    const placed = site.trades.of(signedIn(c).customer.id).flatMap(({ offlineId }) => offlineId ?? [])
    return c.json(placed.filter((id) => asked.includes(id)))
  })
}

export default orders
