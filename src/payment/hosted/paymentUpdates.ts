import type { CloudRecord } from '../../platform/platform'

/** The end of a payment. `told`: the record itself says more. */
export type PaymentEnd = 'paid' | 'cancelled' | 'failed' | 'told'

/** The place where the result of a payment on a provider's own page appears, and how to read it. */
export interface PaymentUpdateSource {
  /** Name of the cloud documents. */
  collection: string
  /** Field with the payment's reference. Null: the document is named after it. */
  key: string | null
  /** Field that tells how the payment stands, with the values that end the wait. Missing: any record ends it. */
  state?: string
  ends?: Readonly<Partial<Record<string, PaymentEnd>>>
  /** Field without which a record isn't a result yet. */
  needs?: string
  /** Path at the backend, which is asked now and then, too. The reference follows, or `askBy`. */
  status?: string
  /** Milliseconds to wait. */
  patience: number
}

/** Source that says what has become of an order that the backend places once it is paid. */
export const tradeUpdates = {
  collection: 'tradeUpdates',
  key: 'paymentId',
  status: '/trade/getPaymentStatus?paymentId=',
} as const satisfies Partial<PaymentUpdateSource>

export interface PaymentUpdate {
  end: PaymentEnd
  state: string
  record: CloudRecord
}

/** The end of a payment in a document, or in an answer of the backend; null: nothing that ends the wait. */
export function readUpdate(
  { ends = {}, needs, state }: PaymentUpdateSource,
  record: CloudRecord | null,
): PaymentUpdate | null {
  if (!state) return record && { end: 'told', state: '', record }
  const value = record?.[state]
  if (!record || typeof value !== 'string' || (needs && !record[needs])) return null
  const end = Object.hasOwn(ends, value) && ends[value]
  return end ? { end, state: value, record } : null
}
