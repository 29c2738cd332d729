/** Payment providers by the number that buildings and cards carry. */
export const paymentProviders = {
  1: 'STRIPE',
  2: 'JUDOPAY',
  3: 'FREEDOMPAY',
  4: 'WORLDPAY',
  5: 'WORLDLINE',
  6: 'SQUARE',
  7: 'RAZORPAY',
  8: 'ADYEN',
  9: 'MULTISAFEPAY',
  10: 'WORLDLINEBLUE',
  11: 'NETS',
  12: 'WORLDLINESWISS',
} as const

export type PaymentProviderId = keyof typeof paymentProviders
export type PaymentProvider = (typeof paymentProviders)[PaymentProviderId]

/** How long a payment on a hosted page is awaited, in milliseconds. */
export const MULTISAFEPAY_TIMEOUT = 300_000
export const ADYEN_UPDATE_TIMEOUT = 300_000
export const NETS_TIMEOUT = 300_000
export const WORLDLINESWISS_TIMEOUT = 300_000
export const WORLDLINEBLUE_TIMEOUT = 900_000

export const MULTISAFEPAY_PAYMENT_STATUS = {
  COMPLETED: 'completed',
  CANCELLED: 'cancelled',
  EXPIRED: 'expired',
  DECLINED: 'declined',
} as const

export const WORLDLINEBLUE_PAYMENT_STATUS = {
  CAPTURED: 'CAPTURED',
  CANCELLED: 'CANCELLED',
  REJECTED: 'REJECTED',
} as const

/** Worldline blue's page may take meal vouchers for orders. */
export const IS_PLUXEE_ENABLED = true

export const NETS_PAYMENT_STATUS = {
  PAYMENT_CREATED: 'payment.created',
  PAYMENT_CHECKOUT_COMPLETED: 'payment.checkout.completed',
  PAYMENT_CANCEL_FAILED: 'payment.cancel.failed',
  PAYMENT_CANCEL_CREATED: 'payment.cancel.created',
  PAYMENT_CHARGE_CREATED: 'payment.charge.created',
  PAYMENT_CHARGE_CREATED_V2: 'payment.charge.created.v2',
  PAYMENT_CHARGE_FAILED: 'payment.charge.failed',
} as const

export const ADYEN_PAYMENT_TYPE = { WALLET: 1 } as const

/** What Worldline's checkout is opened with, beside the build's `WORLDLINE_MERCHANT_LOGO_URL`. */
export const worldlineConfig = {
  deviceId: 'ANDROIDSH2',
  PRIMARY_COLOR_CODE: '#FFFFFF',
  SECONDARY_COLOR_CODE: '#FFFFFF',
  BUTTON_COLOR_CODE_1: '#FFFFFF',
  BUTTON_COLOR_CODE_2: '#FFFFFF',
  paymentMode: 'all',
} as const

export const worldlineErrorCodes = {
  Success: '0300',
  Initiated: '0398',
  Failure: '0399',
  Awaited: '0396',
  Aborted: '0392',
} as const

/** Store countries where card payments with Freedompay need no 3-D Secure step. */
export const FREEDOMPAY_3DS_EXEMPTED_COUNTRIES: readonly string[] = ['CA', 'US']
