import type { Account } from './accounts'

/** What a person decides on a provider's page. */
export type PaymentEnd = 'paid' | 'declined' | 'cancelled'

interface HostedProvider {
  name: string
  folder: string
  /** Path at which phones ask what became of a payment; empty: they can't ask. */
  status: string
  /**
   * Name of the cloud documents by which the provider reports a payment, with their fields for its reference and its
   * state.
   */
  collection: string
  key: string
  state: string
  ends: Record<PaymentEnd, string> & { kept?: string }
}

const plugin = {
  status: '',
  collection: 'pluginPayments',
  key: 'id',
  state: 'end',
  ends: { paid: 'paid', declined: 'declined', cancelled: 'cancelled' },
}

/** Providers that take money on a page or with a kit of their own. */
export const hostedProviders = {
  multisafepay: {
    name: 'MultiSafepay',
    folder: 'multisafePay',
    status: 'getPaymentStatus',
    collection: 'multisafepayPayments',
    key: 'orderId',
    state: 'financialStatus',
    ends: { paid: 'completed', declined: 'declined', cancelled: 'cancelled' },
  },
  adyen: {
    name: 'Adyen',
    folder: 'adyen',
    status: '',
    collection: 'adyenPayments',
    key: 'merchantReference',
    state: 'eventCode',
    ends: { paid: 'AUTHORISATION', declined: 'AUTHORISATION_REFUSED', cancelled: 'CANCELLATION' },
  },
  nets: {
    name: 'Nets',
    folder: 'nets',
    status: 'getPaymentStatus',
    collection: 'netsPayments',
    key: 'paymentId',
    state: 'event',
    ends: {
      paid: 'payment.charge.created.v2',
      declined: 'payment.charge.failed',
      cancelled: 'payment.cancel.created',
      kept: 'payment.checkout.completed',
    },
  },
  /** For these two, the plugin tells the phone what became of a payment. */
  worldline: { ...plugin, name: 'Worldline', folder: 'worldline' },
  razorpay: { ...plugin, name: 'Razorpay', folder: 'razorpay' },
  worldlineswiss: {
    name: 'Worldline',
    folder: 'worldlineswiss',
    status: 'getPaymentStatus',
    collection: 'worldlineswissPayments',
    key: 'requestId',
    state: 'status',
    ends: { paid: 'COMPLETED', declined: 'DECLINED', cancelled: 'CANCELLED' },
  },
  worldlineblue: {
    name: 'Worldline',
    folder: 'worldlineblue',
    status: 'getHostedCheckoutStatus',
    collection: 'worldlinebluePayments',
    key: 'merchantReference',
    state: 'status',
    ends: { paid: 'CAPTURED', declined: 'REJECTED', cancelled: 'CANCELLED' },
  },
} as const satisfies Record<string, HostedProvider>

interface HostedPayment {
  id: string
  account: Account
  provider: HostedProvider
  /** Amount in the lowest unit. */
  amount: number
  currency: string
  /** True: the provider keeps a card, and nothing is paid. */
  keepsCard?: boolean
  /** Address of an app in which people agree. */
  bankApp?: string
  /** Name of a saved card, such as `visa 4242`. */
  card?: string
  end?: PaymentEnd
  /** True: the app has reported the payment, and may buy credit for it once. */
  isSaved?: boolean
}

/** Payments for which a provider itself has asked customers. */
export class HostedPayments {
  private readonly payments = new Map<string, HostedPayment>()

  begin(
    account: Account,
    provider: keyof typeof hostedProviders,
    { amount = 0, currencyCode = 'GBP' }: { amount?: number; currencyCode?: string },
    more: Pick<HostedPayment, 'bankApp' | 'card' | 'keepsCard'> = {},
  ): HostedPayment {
    const id = `${provider}-${crypto.randomUUID()}`
    const payment = {
      id,
      account,
      provider: hostedProviders[provider],
      amount,
      currency: currencyCode,
      ...more,
    }
    this.payments.set(id, payment)
    return payment
  }

  /** Finds a payment. Razorpay gives names of its own to them. */
  find = (id: string | null | undefined): HostedPayment | undefined =>
    this.payments.get((id ?? '').replace(/^pay-/, ''))

  /** Gives the customer the card that a provider's page has taken. */
  keepCard(
    { cards, customer }: Account,
    provider: 'nets' | 'worldlineswiss',
    id: string | undefined,
  ): boolean {
    const payment = this.find(id)
    if (!payment?.isSaved || payment.account.customer !== customer) return false
    payment.isSaved = false
    const year = (new Date().getFullYear() + 4) % 100
    const card = { id: `card-${id}`, brand: 'visa', last4: '1881', endDate: `12${year}` }
    cards[provider] = [...(cards[provider] ?? []), card]
    return true
  }

  /** Uses up a payment for credit, which is sold for it once. Null: this is no such payment. */
  spend(id: string): boolean | null {
    const payment = this.find(id)
    if (!payment) return null
    const { isSaved = false } = payment
    payment.isSaved = false
    return isSaved
  }
}
