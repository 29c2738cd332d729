import { APPLE_PAY_READY } from '../abilities/payments'
import type {
  ApplePay,
  ApplePayRequest,
  FreedompayApplePay,
  FreedompayGooglePay,
  GooglePay,
  JudopayApplePay,
  JudopaySheetRequest,
  WalletSheets,
} from '../platform'

/** A phone's wallet whose person a test decides. */
export class ScriptedWalletSheets implements WalletSheets {
  /** What the phone says of Apple's wallet; an error is a refusal with that message. Null: it has none. */
  apple: string | Error | null = null
  /** Whether Google's wallet can pay; null: the phone has none. */
  google: boolean | null = null
  /** What the sheets give in turn, then always a payment. An error closes the sheet. */
  readonly paid: (string | Error)[] = []
  /** What was asked for, and how Apple's sheets ended. */
  readonly requests: (ApplePayRequest | JudopaySheetRequest | { amount: string; currencyCode: string })[] = []
  readonly completed: string[] = []

  get applePay(): ApplePay | null {
    const { apple } = this
    return apple === null
      ? null
      : {
          setPublishableKey: async () => {},
          canMakePayments: () => (apple instanceof Error ? Promise.reject(apple) : Promise.resolve(apple)),
          makePaymentRequest: async (request) => ({ paymentMethod: this.pay(request, 'pm_apple') }),
          completeLastTransaction: async (status) => void this.completed.push(status),
        }
  }

  get googlePay(): GooglePay | null {
    const { google } = this
    return google === null
      ? null
      : {
          setKey: async () => {},
          isReadyToPay: async () => google,
          requestPayment: async (amount, currencyCode) => this.pay({ amount, currencyCode }, 'tok_google'),
        }
  }

  /** Apple's wallet has a card that can pay. */
  setUpApplePay(): void {
    this.apple = APPLE_PAY_READY
  }

  /** Apple's sheet, as Freedompay opens it. */
  get freedompayApple(): FreedompayApplePay | null {
    return this.apple === null
      ? null
      : {
          canMakePayments: async () => {
            if (this.apple !== APPLE_PAY_READY) throw new Error(String(this.apple))
          },
          makePaymentRequest: async (request) => ({
            paymentData: this.pay(request, 'data'),
            paymentMethodNetwork: 'Visa',
            paymentMethodDisplayName: 'Visa 4242',
            billingNameFirst: '',
            billingNameLast: '',
            billingPostalCode: '',
            billingAddressStreet: '',
          }),
          completeLastTransaction: async (status) => void this.completed.push(status),
        }
  }

  /** Google's sheet, as Freedompay opens it. */
  get freedompayGoogle(): FreedompayGooglePay | null {
    return this.google === null
      ? null
      : {
          canMakePayments: () => (this.google ? Promise.resolve() : Promise.reject(new Error('No card'))),
          makePaymentRequest: async (request) => this.pay(request, '{}'),
        }
  }

  /** Apple's sheet, as Judopay opens it. */
  get judopay(): JudopayApplePay | null {
    return this.apple === null
      ? null
      : {
          canMakePayments: async () => this.apple === APPLE_PAY_READY,
          makePaymentRequest: async (request) => ({
            receiptId: this.pay(request, 'receipt'),
            cardScheme: 'Visa',
            cardLastFour: '4242',
          }),
          completeLastTransaction: async (status) => void this.completed.push(status),
        }
  }

  private pay(request: ScriptedWalletSheets['requests'][0], usual: string): string {
    this.requests.push(request)
    const paid = this.paid.shift() ?? usual
    if (paid instanceof Error) throw paid
    return paid
  }
}
