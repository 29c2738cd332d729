import type { Account } from './accounts'

/** What somebody does on a provider's page. Without one of them, nobody hears anything. */
export type PaymentEnd = 'paid' | 'declined' | 'cancelled'

interface HostedProvider {
  name: string
  /** Of the cloud documents by which it tells of a payment, and their fields for its reference and its state. */
  collection: string
  key: string
  state: string
  ends: Record<PaymentEnd, string>
}

/** Those that take money on a page or with a kit of their own. */
const providers = {
  multisafepay: {
    name: 'MultiSafepay',
    collection: 'multisafepayPayments',
    key: 'orderId',
    state: 'financialStatus',
    ends: { paid: 'completed', declined: 'declined', cancelled: 'cancelled' },
  },
} as const satisfies Record<string, HostedProvider>

interface HostedPayment {
  id: string
  account: Account
  provider: HostedProvider
  /** In the lowest unit. */
  amount: number
  currency: string
  end?: PaymentEnd
  /** The app has told of it, and may buy credit for it once. */
  isSaved?: boolean
}

/** What customers were asked to pay by a provider itself. */
export class HostedPayments {
  private readonly payments = new Map<string, HostedPayment>()

  begin(
    account: Account,
    provider: keyof typeof providers,
    { amount = 0, currencyCode = 'GBP' }: { amount?: number; currencyCode?: string },
  ): HostedPayment {
    const id = `${provider}-${crypto.randomUUID()}`
    const payment = { id, account, provider: providers[provider], amount, currency: currencyCode }
    this.payments.set(id, payment)
    return payment
  }

  find = (id: string | undefined): HostedPayment | undefined => this.payments.get(id ?? '')

  /** Credit is sold for what was paid, and once. Null: this is no such payment. */
  spend(id: string): boolean | null {
    const payment = this.payments.get(id)
    if (!payment) return null
    const { isSaved = false } = payment
    payment.isSaved = false
    return isSaved
  }
}
