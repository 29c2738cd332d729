import type { PaymentUpdateSource } from '../hosted/paymentUpdates'

const nets = {
  collection: 'netsPayments',
  key: 'paymentId',
  state: 'event',
  status: '/nets/getPaymentStatus?paymentId=',
  patience: 300_000,
}

const charged = { 'payment.charge.created': 'paid', 'payment.charge.created.v2': 'paid' } as const

/** Ends of a payment by the provider's events, whose meaning depends on what was asked for. */
export const netsUpdates = {
  newCard: { ...nets, ends: { 'payment.checkout.completed': 'paid' } },
  /** People may try again on the page after a refusal, so only success counts. */
  page: { ...nets, ends: charged },
  savedCard: { ...nets, ends: { ...charged, 'payment.charge.failed': 'failed' } },
} as const satisfies Record<string, PaymentUpdateSource>
