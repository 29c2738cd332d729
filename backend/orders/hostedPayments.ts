import type { Account } from '../site/accounts'
import type { PaymentEnd } from '../site/HostedPayments'
import type { Site } from '../site/site'
import { placeOrder, type OrderReply } from './placeOrder'
import type { OrderRequest } from './request'

/** An order that waits for its payment on a provider's own page. */
export interface AwaitedOrder {
  account: Account
  /** The order with the provider's number. */
  request: OrderRequest & { paymentProviderId?: number }
}

/** Ends a payment on the provider's page, paid or not. The provider reports it once. */
export async function endHostedPayment(site: Site, id: string, end: PaymentEnd): Promise<void> {
  const payment = site.hostedPayments.find(id)
  if (!payment || payment.end) return
  payment.end = end
  const { account, amount, card, currency, keepsCard, provider } = payment
  const { collection, ends, key, name, state } = provider
  if (end === 'paid' && !keepsCard)
    site.statement.add(account, { id, by: card ?? name, amount, currency, what: site.partner.record.name })
  await site.cloud.set(`${collection}/${id}`, {
    [key]: id,
    [state]: (end === 'paid' && keepsCard && ends.kept) || ends[end],
    pspReference: `psp-${id}`,
    transactionJson: { [key]: id },
  })
  await settleHostedPayment(site, id, end === 'paid')
}

/** Makes the order that has waited for this payment. Phones hear of it from the cloud, or ask for it. */
export async function settleHostedPayment(site: Site, paymentId: string, isPaid: boolean): Promise<void> {
  const awaited = site.awaitedOrders.get(paymentId)
  if (!awaited) return
  site.awaitedOrders.delete(paymentId)
  const { account, request } = awaited
  const reply: OrderReply = isPaid
    ? placeOrder(site, account, { ...request, uuid: paymentId })
    : { successful: false, message: 'The payment was refused' }
  if (!reply.successful) refundHostedPayment(site, paymentId)
  await site.cloud.set(updateOf(paymentId), {
    paymentId,
    pspId: request.paymentProviderId ?? 0,
    successful: reply.successful,
    tradeResponseJsonString: JSON.stringify(reply),
  })
}

/** Gives money back that a provider has taken for an order that isn't made. */
export function refundHostedPayment(
  { hostedPayments, statement }: Site,
  paymentId: string | null | undefined,
): void {
  const payment = hostedPayments.find(paymentId)
  if (payment?.end !== 'paid') return
  payment.end = 'cancelled'
  statement.giveBack(payment.id, payment.amount)
}

export const updateOf = (paymentId: string) => `tradeUpdates/${paymentId}`
