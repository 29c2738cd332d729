/** Why the card provider refuses, in words for the customer. */
export interface CardProblem {
  message?: string
}

/** A field for a new card. Nobody but the provider sees what is typed into it. */
export interface CardField {
  mount(place: HTMLElement): void
  /** Lets the provider keep the card. */
  handleCardSetup(
    clientSecret: string,
  ): Promise<{ error: CardProblem } | { error?: undefined; setupIntent: { payment_method: string } }>
  /** The field is a page of its own, which keeps the keyboard open when people tap elsewhere. */
  hideKeyboard(): void
  destroy(): void
}

/** The card provider's library. It asks by itself what a customer's bank wants to know. */
export interface CardLibrary {
  /** `language`: such as `en`, or `auto`. */
  createCardField(language: string): CardField
  handleCardPayment(
    clientSecret: string,
  ): Promise<{ error: CardProblem } | { error?: undefined; paymentIntent: { id: string } }>
}

export interface CardLibraries {
  /** `account`: of an outlet that takes its money itself. Rejects when the library can't be had. */
  open(publishableKey: string, account?: string): Promise<CardLibrary>
}

/** How a card was checked. The backend gets it whole. */
export type CardCheck = Record<string, unknown> & {
  /** `Success`: the card was taken. */
  result?: string
}

/** The fields for a card that Judopay keeps. Nobody but Judopay sees what is typed into them. */
export interface VaultForm {
  /** Has the card's bank agree, which may ask the customer something. Rejects when the card can't be read. */
  preauthorise(reference: string, request: object): Promise<CardCheck>
  destroy(): void
}

export interface CardVault {
  /** Draws the fields into the element with this id. Rejects when the library can't be had. */
  open(account: { token: string; isSandbox: boolean }, place: string, look: object): Promise<VaultForm>
}

export const APPLE_PAY_READY = 'This device can make payments and has a supported card'
export const APPLE_PAY_WITHOUT_CARD = 'This device can make payments but has no supported cards'

export interface ApplePayRequest {
  /** What is paid, and to whom. Amounts are in major units. */
  items: { label: string; amount: number }[]
  merchantIdentifier: string
  /** ISO code in capitals, as that of the country. */
  currencyCode: string
  countryCode: string
  billingAddressRequirement: 'none' | 'all'
  shippingAddressRequirement: 'none'
  shippingType: 'store'
}

/** Apple's sheet, as the card provider opens it. */
export interface ApplePay {
  setPublishableKey(key: string): Promise<void>
  /** Resolves, or rejects, with one of the messages above or with another one. */
  canMakePayments(): Promise<string>
  /** Rejects when the person closes the sheet. It stays open until the payment is completed. */
  makePaymentRequest(request: ApplePayRequest): Promise<{ paymentMethod: string }>
  completeLastTransaction(status: 'success' | 'failure'): Promise<void>
}

export interface JudopaySheetRequest extends Omit<ApplePayRequest, 'billingAddressRequirement'> {
  billingAddressRequirement: 'none'
  supportedNetworks: readonly string[]
  merchantCapabilities: readonly string[]
  paymentMethods: readonly string[]
  /** `preauth`: the money is only reserved. */
  transactionType: 'sale' | 'preauth'
  judoId: string
  judoApiToken: string
  judoApiSecret: string
  yourConsumerReference: string
  yourPaymentReference: string
  /** Amount in major units. */
  amount: string
}

/** Apple's sheet, as Judopay opens it. It takes the money itself. */
export interface JudopayApplePay extends Pick<ApplePay, 'completeLastTransaction'> {
  /** Whether a card of these networks can pay. */
  canMakePayments(networks: readonly string[], capabilities: readonly string[]): Promise<boolean>
  /** Rejects when the person closes the sheet, or their bank refuses. */
  makePaymentRequest(request: JudopaySheetRequest): Promise<{
    receiptId: string
    cardScheme?: string
    cardLastFour?: string
    paymentMethodTypeCard?: string
  }>
}

/** Google's sheet, as the card provider opens it. */
export interface GooglePay {
  setKey(key: string): Promise<void>
  /** False: it is set up, but can't pay. Rejects where there is none. */
  isReadyToPay(): Promise<boolean>
  /** The amount is in major units. Answers with a token. */
  requestPayment(amount: string, currencyCode: string): Promise<string>
  /** Google's own button, which fills its place. Missing: the app draws one. */
  createButton?(tap: () => void): HTMLElement
}

export interface FreedompayAppleRequest extends ApplePayRequest {
  supportedNetworks: readonly string[]
  merchantCapabilities: readonly string[]
}

/** Apple's sheet, as Freedompay opens it. */
export interface FreedompayApplePay extends Pick<ApplePay, 'completeLastTransaction'> {
  /** Rejects when no such card can pay, and says why, like `ApplePay`. */
  canMakePayments(networks: readonly string[], capabilities: readonly string[]): Promise<unknown>
  /** Rejects when the person closes the sheet. */
  makePaymentRequest(request: FreedompayAppleRequest): Promise<{
    paymentData: string
    paymentMethodNetwork?: string
    /** Such as `Visa 4242`. */
    paymentMethodDisplayName?: string
    billingNameFirst?: string
    billingNameLast?: string
    billingPostalCode?: string
    billingAddressStreet?: string
  }>
}

/** Google's sheet, as Freedompay opens it. It answers in JSON. */
export interface FreedompayGooglePay {
  /** Rejects when it can't pay. */
  canMakePayments(): Promise<unknown>
  makePaymentRequest(request: {
    merchantId: string
    gateway: string
    gpMerchantName: string
    gpMerchantId: string
    purpose: string
    /** Amount in major units. */
    amount: string
    countryCode: string
    currencyCode: string
  }): Promise<string>
}

/** The phone's own wallet. Null: the phone has none of this kind. */
export interface WalletSheets {
  readonly applePay: ApplePay | null
  readonly googlePay: GooglePay | null
  readonly judopay: JudopayApplePay | null
  readonly freedompayApple: FreedompayApplePay | null
  readonly freedompayGoogle: FreedompayGooglePay | null
}
