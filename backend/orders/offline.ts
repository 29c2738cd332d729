import { ORDER_TYPE } from '../../src/catalogue/records/orderTypes'
import { ORDER_STATE } from '../../src/orders/records/orderStates'
import type { CloudRecord } from '../../src/platform/platform'
import type { Site } from '../site/site'
import { placeOrder } from './placeOrder'
import type { OrderRequest } from './request'

const COLLECTION = 'offlineTrades'

interface QueuedOrder {
  authToken?: string
  orderDetails?: OrderRequest
}

/** Makes one order of each document that a phone has queued while it had no network. */
export function placeQueuedOrders(site: Site): () => void {
  return site.cloud.watchQuery(COLLECTION, [], ({ id, record }) => {
    place(site, id, record)
    void site.cloud.remove(`${COLLECTION}/${id}`)
  })
}

function place(site: Site, offlineId: string, record: CloudRecord): void {
  const { authToken, orderDetails = {} } = (record.data ?? {}) as QueuedOrder
  const customerId = site.offlineCredentials.customerOf(authToken)
  const account = site.accounts.find(({ customer }) => customer.id === customerId)
  if (!account) return
  const { requestedCompletionTime = 0 } = orderDetails
  const order = {
    ...orderDetails,
    offlineId,
    // The time that was chosen may have passed while the order was queued.
    requestedCompletionTime: requestedCompletionTime > Date.now() ? requestedCompletionTime : undefined,
  }
  // The order is known by its own name, in case it had arrived before the phone queued it.
  const reply = placeOrder(site, account, order)
  if (reply.trade) site.trades.change(reply.trade.id, { offlineId })
  // The customer was told that the order is placed, so it must be found among theirs.
  if (!reply.successful)
    site.trades.add((id) => ({
      id,
      offlineId,
      attempt: offlineId,
      customerId: account.customer.id,
      buildingId: account.customer.building,
      storeId: Number(orderDetails.storeId),
      type: orderDetails.type ?? ORDER_TYPE.orderAhead,
      state: ORDER_STATE.outOfStock,
      submitTime: Date.now(),
      requestedCompletionTime,
      comments: reply.message,
      tradeItems: [],
    }))
}
