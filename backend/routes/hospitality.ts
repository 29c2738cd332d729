import { body, signedIn, type Family } from '../family'
import { placeOrder, type OrderReply } from '../orders/placeOrder'
import type { OrderRequest } from '../orders/request'
import { cancelOrder } from '../orders/withdraw'

const replyOf = ({ successful, ...more }: OrderReply) => ({ success: successful, ...more })

/** Orders for events that are paid after the event. */
const hospitality: Family = (app, site) => {
  app.post('/hospitality/saveOrder', async (c) => {
    const { orderJson = {} } = await body<{ orderJson: OrderRequest }>(c)
    return c.json(replyOf(placeOrder(site, signedIn(c), orderJson, true)))
  })
  /** Replaces an order by the changed one. */
  app.post('/hospitality/editOrder', async (c) => {
    const { orderId, deleteOrder, orderJson } = await body<{
      orderId: number
      deleteOrder: boolean
      orderJson: OrderRequest | null
    }>(c)
    const [account, previousTradeId] = [signedIn(c), Number(orderId)]
    if (deleteOrder) return c.json(replyOf(cancelOrder(site, account, previousTradeId)))
    return c.json(replyOf(placeOrder(site, account, { ...orderJson, previousTradeId }, true)))
  })
}

export default hospitality
