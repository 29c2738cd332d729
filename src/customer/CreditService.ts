import { shallowReactive } from 'vue'
import { saysNo, unlessRefused } from '../foundation/http/reply'
import type { Services } from '../foundation/services'
import { aFlag, aNumber, aText, each, listOf, listOrNothing, recordOf } from '../foundation/values/reader'
import type { CreditRenewal } from './records'

export const NO_REFERENCE = -1

export interface CreditEvent {
  timestampOfEvent: number
  /** Text key that says what has changed the balance. */
  eventPrefix: string
  /** The order's number, for example, or `NO_REFERENCE`. */
  eventReference: number
  amountModified: number
}

/** The answer to a top-up. Some cards need a further step of the person. */
export interface CreditPurchaseReply {
  successful?: boolean
  message?: string
  requires_action?: boolean
  payment_intent_client_secret?: string
}

const balanceReader = recordOf<{ creditAmount: number }>({ creditAmount: aNumber })

const historyReader = recordOf<{ creditEvents: CreditEvent[] }>({
  creditEvents: listOrNothing(
    recordOf<CreditEvent>({
      eventPrefix: aText,
      ...each(aNumber, 'timestampOfEvent', 'amountModified'),
      eventReference: { ...aNumber, nothing: () => NO_REFERENCE },
    }),
  ),
})

interface RenewalReply {
  successful?: boolean
  message?: string
  creditRenewal?: Partial<CreditRenewal>
  creditRenewals?: Partial<CreditRenewal>[]
}

/** The backend may leave settings out. The screen fills them in from what the site offers. */
const renewalReader = recordOf<Partial<CreditRenewal>>({
  'active?': aFlag,
  ...each(aNumber, 'amount?', 'threshold?', 'paymentProviderId?'),
  'token?': aText,
})

const renewalsReader = recordOf<RenewalReply>({
  'successful?': aFlag,
  'message?': aText,
  'creditRenewal?': renewalReader,
  'creditRenewals?': listOf(renewalReader),
})

/** Folder of the backend's paths for automatic top-ups. */
export type RenewalKeeper = 'customer' | 'freedompay' | 'judopay'

/** Money that the customer has paid in, by hand or automatically. Amounts are in the lowest unit. */
export class CreditService {
  /** The latest known balance; null before the first. */
  readonly state = shallowReactive({ balance: null as number | null })
  private buying = false
  /** How often credit was added. */
  private additions = 0

  constructor(private readonly use: Services) {
    use.events.on('userLogOut', () => {
      this.state.balance = null
      this.additions = 0
    })
  }

  /** The balance, perhaps from the phone's stored copy, which shows until the backend has answered. */
  async getCreditAmount(): Promise<{ creditAmount: number } | null> {
    const reply = await this.use.accountBackend.cached('/customer/creditAmount', balanceReader)
    this.state.balance ??= reply?.creditAmount ?? null
    return reply
  }

  /** Asks the backend for the balance, never the phone's stored copy. */
  async refreshBalance(): Promise<void> {
    const { additions } = this
    const reply = await this.use.accountBackend.get('/customer/creditAmount', balanceReader)
    // The answer may date from before the credit was added.
    if (additions !== this.additions) await this.refreshBalance()
    else this.state.balance = reply.creditAmount
  }

  getCreditHistory = () => this.use.accountBackend.cached('/customer/creditHistory', historyReader)

  /** Credits what `buyCredit` has charged. */
  async addCreditAmount(creditAmount: number): Promise<CreditPurchaseReply | null> {
    const path = '/customer/addCreditAmount'
    const { balance } = this.state
    const reply = await this.use.accountBackend.post<CreditPurchaseReply>(path, { creditAmount })
    if (!reply || saysNo(reply)) return reply
    this.additions += 1
    if (balance !== null) this.state.balance = balance + creditAmount
    return reply
  }

  /** `token` is a saved card or a payment token. */
  buyCredit(token: string, creditAmount: number, paymentProvider = 0): Promise<CreditPurchaseReply | null> {
    return this.buy('/customer/buyCredit', { token, creditAmount, paymentProvider })
  }

  /** Credit of one badge-pay tender. */
  buyCustomerPaymentTenderCredit(
    token: string,
    creditAmount: number,
    paymentProvider: number,
    storePaymentTenderId: number,
  ): Promise<CreditPurchaseReply | null> {
    const purchase = { token, creditAmount, paymentProvider: paymentProvider || 0, storePaymentTenderId }
    return this.buy('/customer/buyCustomerPaymentTenderCredit', purchase)
  }

  async getCreditRenewal(keeper: RenewalKeeper = 'customer'): Promise<Partial<CreditRenewal> | undefined> {
    return (await this.renewals(`/${keeper}/creditRenewalStatus`)).creditRenewal
  }

  async getPaymentTenderRenewals(
    paymentProviderIds: readonly number[] = [],
  ): Promise<Partial<CreditRenewal>[]> {
    const path = `/customer/paymentTenderRenewal?paymentProviderIds=${paymentProviderIds.join(',')}`
    return (await this.renewals(path)).creditRenewals ?? []
  }

  updateCreditRenewal(renewal: CreditRenewal, keeper: RenewalKeeper = 'customer'): Promise<unknown> {
    const { active, amount, threshold, token, paymentProviderId = 0 } = renewal
    const body = { active, amount, threshold, token, ...(keeper === 'customer' && { paymentProviderId }) }
    return unlessRefused(this.use.accountBackend.post(`/${keeper}/updateCreditRenewal`, body))
  }

  /** One purchase at a time, of either kind: a second tap must not pay twice. */
  private async buy(path: string, purchase: object): Promise<CreditPurchaseReply | null> {
    if (this.buying) return Promise.reject('Already buying credit')
    this.buying = true
    try {
      return await this.use.accountBackend.post<CreditPurchaseReply>(path, purchase)
    } finally {
      this.buying = false
    }
  }

  private async renewals(path: string): Promise<RenewalReply> {
    const reply = await this.use.accountBackend.get(path, renewalsReader)
    return reply.successful ? reply : Promise.reject(reply.message)
  }
}
