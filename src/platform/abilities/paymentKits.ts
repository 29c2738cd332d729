/** A list of what a customer can pay with, as Adyen's kit gives it. */
export interface AdyenMethods {
  storedPaymentMethods?: {
    id: string
    type: string
    brand?: string
    lastFour?: string
    expiryMonth?: string
    expiryYear?: string
  }[]
  paymentMethods?: { type: string }[]
  applePayAvailable?: boolean
  googlePayAvailable?: boolean
}

/** `setUp` is what the backend sends for it, and means nothing to the app. */
export interface AdyenKit {
  getPaymentMethods(setUp: object): Promise<AdyenMethods>
  /** Shows its own sheet. Gives a code, such as `Authorised`. Rejects when the payment has failed. */
  startPayment(setUp: object): Promise<string>
  /** By this link, a bank leads back to the app. */
  handleReturn(address: string): void
}

export interface WorldlineKit {
  /** Shows its own sheet. `msg` tells how it ended. Rejects when it fails. */
  open(request: object): Promise<{ msg?: string } | null>
}

export interface RazorpayKit {
  /** Shows its own sheet. */
  open(options: object): Promise<RazorpayAnswer>
}

export interface RazorpayAnswer {
  event: 'payment.success' | 'payment.cancel'
  data: { razorpay_payment_id?: string; razorpay_order_id?: string; razorpay_signature?: string }
}

/** The plugins with which payment providers take money themselves. Null: the build lacks it. */
export interface PaymentKits {
  readonly adyen: AdyenKit | null
  readonly worldline: WorldlineKit | null
  readonly razorpay: RazorpayKit | null
}
