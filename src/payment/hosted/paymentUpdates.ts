import type { CloudRecord } from '../../platform/platform'

/** `told`: the record itself says more. */
export type PaymentEnd = 'paid' | 'cancelled' | 'failed' | 'told'

/** Where the result of a payment on a provider's own page appears, and what it says. */
export interface PaymentUpdateSource {
  /** Of the cloud documents. */
  collection: string
  /** The field with the payment's reference. Null: the document is named after it. */
  key: string | null
  /** The field that tells how the payment stands, and those of its values that end the wait. Without it, any record does. */
  state?: string
  ends?: Readonly<Partial<Record<string, PaymentEnd>>>
  /** Without this field it isn't a result yet. */
  needs?: string
  /** Of the backend, which is asked now and then, too. The reference follows, or `askBy`. */
  status?: string
  /** In milliseconds. */
  patience: number
}

/** What has become of an order that the backend places once it is paid. */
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

/** What a document, or an answer of the backend, says of the payment; null: nothing that ends the wait. */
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
