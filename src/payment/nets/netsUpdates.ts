import type { PaymentUpdateSource } from '../hosted/paymentUpdates'

const nets = {
  collection: 'netsPayments',
  key: 'paymentId',
  state: 'event',
  status: '/nets/getPaymentStatus?paymentId=',
  patience: 300_000,
}

const charged = { 'payment.charge.created': 'paid', 'payment.charge.created.v2': 'paid' } as const

/** What its events mean depends on what was asked for. */
export const netsUpdates = {
  newCard: { ...nets, ends: { 'payment.checkout.completed': 'paid' } },
  /** On its page, people may try again after a refusal. */
  page: { ...nets, ends: charged },
  savedCard: { ...nets, ends: { ...charged, 'payment.charge.failed': 'failed' } },
} as const satisfies Record<string, PaymentUpdateSource>
