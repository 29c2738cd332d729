import type { Account } from '../site/accounts'
import type { Site } from '../site/site'
import { placeOrder, type OrderReply } from './placeOrder'
import type { OrderRequest } from './request'

/** An order that waits for its payment on a provider's own page. */
export interface AwaitedOrder {
  account: Account
  /** With the provider's number. */
  request: OrderRequest & { paymentProviderId?: number }
}

/** The provider tells how the payment went. Phones hear it from the cloud, or ask for it. */
export async function settleHostedPayment(site: Site, paymentId: string, isPaid: boolean): Promise<void> {
  const awaited = site.awaitedOrders.get(paymentId)
  if (!awaited) return
  site.awaitedOrders.delete(paymentId)
  const { account, request } = awaited
  const reply: OrderReply = isPaid
    ? placeOrder(site, account, { ...request, uuid: paymentId })
    : { successful: false, message: 'The payment was refused' }
  await site.cloud.set(updateOf(paymentId), {
    paymentId,
    pspId: request.paymentProviderId ?? 0,
    successful: reply.successful,
    tradeResponseJsonString: JSON.stringify(reply),
  })
}

export const updateOf = (paymentId: string) => `tradeUpdates/${paymentId}`
