import {
  ADYEN_UPDATE_TIMEOUT,
  MULTISAFEPAY_PAYMENT_STATUS,
  MULTISAFEPAY_TIMEOUT,
  NETS_PAYMENT_STATUS,
  NETS_TIMEOUT,
  WORLDLINEBLUE_PAYMENT_STATUS,
  WORLDLINEBLUE_TIMEOUT,
  WORLDLINESWISS_TIMEOUT,
} from '../../foundation/settings/payment'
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

const nets = {
  collection: 'netsPayments',
  key: 'paymentId',
  state: 'event',
  status: '/nets/getPaymentStatus?paymentId=',
  patience: NETS_TIMEOUT,
}

const netsCharged = {
  [NETS_PAYMENT_STATUS.PAYMENT_CHARGE_CREATED]: 'paid',
  [NETS_PAYMENT_STATUS.PAYMENT_CHARGE_CREATED_V2]: 'paid',
} as const

const multisafepay = MULTISAFEPAY_PAYMENT_STATUS
const worldlineblue = WORLDLINEBLUE_PAYMENT_STATUS

/** What has become of an order that the backend places once it is paid. */
export const tradeUpdates = {
  collection: 'tradeUpdates',
  key: 'paymentId',
  status: '/trade/getPaymentStatus?paymentId=',
} as const satisfies Partial<PaymentUpdateSource>

export const paymentUpdates = {
  multisafepay: {
    collection: 'multisafepayPayments',
    key: 'orderId',
    state: 'financialStatus',
    ends: {
      [multisafepay.COMPLETED]: 'paid',
      [multisafepay.CANCELLED]: 'cancelled',
      [multisafepay.EXPIRED]: 'failed',
      [multisafepay.DECLINED]: 'failed',
    },
    status: '/multisafePay/getPaymentStatus?orderId=',
    patience: MULTISAFEPAY_TIMEOUT,
  },
  worldlineblue: {
    collection: 'worldlinebluePayments',
    key: 'merchantReference',
    state: 'status',
    ends: {
      [worldlineblue.CAPTURED]: 'paid',
      [worldlineblue.CANCELLED]: 'cancelled',
      [worldlineblue.REJECTED]: 'failed',
    },
    status: '/worldlineblue/getHostedCheckoutStatus?hostedCheckoutId=',
    patience: WORLDLINEBLUE_TIMEOUT,
  },
  netsCard: { ...nets, ends: { [NETS_PAYMENT_STATUS.PAYMENT_CHECKOUT_COMPLETED]: 'paid' } },
  /** On its page, people may try again after a refusal. */
  netsTopUp: { ...nets, ends: netsCharged },
  netsCardCharge: {
    ...nets,
    ends: { ...netsCharged, [NETS_PAYMENT_STATUS.PAYMENT_CHARGE_FAILED]: 'failed' },
  },
  worldlineswiss: {
    collection: 'worldlineswissPayments',
    key: null,
    state: 'status',
    ends: { COMPLETED: 'paid', SUCCESS: 'paid' },
    status: '/worldlineswiss/getPaymentStatus?requestId=',
    patience: WORLDLINESWISS_TIMEOUT,
  },
  adyen: {
    collection: 'adyenPayments',
    key: 'merchantReference',
    state: 'eventCode',
    ends: { AUTHORISATION: 'paid' },
    needs: 'pspReference',
    patience: ADYEN_UPDATE_TIMEOUT,
  },
} as const satisfies Record<string, PaymentUpdateSource>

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
