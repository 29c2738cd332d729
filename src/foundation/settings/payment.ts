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

/** Store countries where card payments with Freedompay need no 3-D Secure step. */
export const FREEDOMPAY_3DS_EXEMPTED_COUNTRIES: readonly string[] = ['CA', 'US']
