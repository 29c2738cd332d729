/*
 * Describes how the outcome of a payment is learned: both listed end states mean paid, none a
 * failure.
 */
import type { PaymentUpdateSource } from '../hosted/paymentUpdates'

export const worldlineswissUpdates = {
  collection: 'worldlineswissPayments',
  key: null,
  state: 'status',
  ends: { COMPLETED: 'paid', SUCCESS: 'paid' },
  status: '/worldlineswiss/getPaymentStatus?requestId=',
  patience: 300_000,
} as const satisfies PaymentUpdateSource
