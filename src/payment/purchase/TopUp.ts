import type { CreditPurchaseReply } from '../../customer/creditService'
import { AccountChanged } from '../../foundation/http/accountChanged'
import { messageOf } from '../../foundation/http/reply'
import type { Services } from '../../foundation/services'
import type { TextKey } from '../../foundation/texts/keys'
import { capitalizeFirstLetter } from '../../foundation/values/text'
import type { Charged } from '../payingHost'
import type { Purchase } from './purchase'
import type { TopUpEnd } from './topUpService'

export type Uses = Pick<
  Services,
  | 'actions'
  | 'badgePay'
  | 'credit'
  | 'events'
  | 'notices'
  | 'paymentProvider'
  | 'platform'
  | 'session'
  | 'texts'
>

/** Turns what was charged into credit. The customer who has paid gets it, or nobody. */
export class TopUp {
  private readonly isSameCustomer: () => boolean
  /** For the log. */
  private readonly label: string

  constructor(
    private readonly use: Uses,
    private readonly what: Purchase,
  ) {
    this.isSameCustomer = use.session.watch()
    this.label = what.buys === 'credit' ? 'credit' : 'store tender credit'
  }

  async settle(charged: Charged): Promise<TopUpEnd> {
    try {
      const end = charged.token === null ? 'bought' : await this.pay(charged, charged.token)
      return end === 'bought' ? await this.addCredit(this.what) : end
    } catch (reason) {
      if (reason instanceof AccountChanged) return 'unknown'
      throw reason
    }
  }

  private async pay(charged: Charged, token: string): Promise<TopUpEnd> {
    const reply = await this.own(() => this.charge(token)).catch((reason: unknown) => {
      if (reason instanceof AccountChanged) throw reason
      return null
    })
    charged.finish?.(reply && reply.successful === true)
    if (!reply) return this.tellLost('YOUR_TOP_UP_MAY_HAVE_GONE_THROUGH___')
    if (reply.successful) {
      this.log('payment success')
      return 'bought'
    }
    if (reply.requires_action && reply.payment_intent_client_secret && charged.authenticate)
      return this.askBank(charged.authenticate(reply.payment_intent_client_secret))
    return this.refuse('payment failure', messageOf(reply), 'PAYMENT_FAILED')
  }

  private charge(token: string): Promise<CreditPurchaseReply | null> {
    const { credit, paymentProvider } = this.use
    const { amount, buys } = this.what
    const { selectedPaymentProvider } = paymentProvider.state
    return buys === 'credit'
      ? credit.buyCredit(token, amount, selectedPaymentProvider)
      : credit.buyCustomerPaymentTenderCredit(
          token,
          amount,
          selectedPaymentProvider,
          buys.storePaymentTenderId,
        )
  }

  private async askBank(answer: Promise<string | null>): Promise<TopUpEnd> {
    this.log('payment requires action')
    try {
      const paymentId = await this.own(() => answer)
      return paymentId ? 'bought' : this.tellLost('YOUR_TOP_UP_MAY_HAVE_GONE_THROUGH___')
    } catch (words) {
      if (words instanceof AccountChanged) throw words
      const refusal = typeof words === 'string' ? words : null
      return this.refuse('authentication failure', refusal, 'PAYMENT_AUTHENTICATION_FAILED')
    }
  }

  private async addCredit({ amount, buys }: Purchase): Promise<TopUpEnd> {
    const { actions, badgePay, credit } = this.use
    actions.record(`Add ${this.label} to customer`, { creditAmount: amount })
    if (buys !== 'credit') {
      // The purchase has credited it already.
      badgePay.raise(buys, amount)
      return 'bought'
    }
    const isAdded = await this.own(() => credit.addCreditAmount(amount)).then(
      (reply) => !!reply && reply.successful !== false,
      (reason: unknown) => {
        if (reason instanceof AccountChanged) throw reason
        return false
      },
    )
    actions.record(`Add credit to customer ${isAdded ? 'success' : 'error'}`, {}, false, !isAdded)
    return isAdded ? 'bought' : this.tellLost('YOU_HAVE_PAID_BUT_THE_CREDIT_WASNT_CONFIRMED___')
  }

  /** Nobody is told to try again: they may have paid. */
  private tellLost(message: TextKey): TopUpEnd {
    const { credit, notices, texts } = this.use
    this.log('payment error', {}, true)
    credit.refreshBalance().catch(() => {})
    void notices.alert(texts.t(message), texts.t('NO_ANSWER_YET'))
    return 'unknown'
  }

  /** In the words of whoever refused. */
  private refuse(step: string, words: string | null, otherwise: TextKey): TopUpEnd {
    const { notices, texts } = this.use
    this.log(step, { data: words }, true)
    void notices.alert(words || texts.t(otherwise), capitalizeFirstLetter(texts.t('ERROR')))
    return 'refused'
  }

  private log(step: string, data: object = {}, isFailure = false): void {
    this.use.actions.record(`Buy ${this.label} ${step}`, data, isFailure)
  }

  /** Asks for the customer who has paid, and for nobody who came after. */
  private async own<Answer>(ask: () => Promise<Answer>): Promise<Answer> {
    if (!this.isSameCustomer()) throw new AccountChanged()
    const answer = await ask()
    if (!this.isSameCustomer()) throw new AccountChanged()
    return answer
  }
}
