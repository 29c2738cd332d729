import type { CreditPurchaseReply } from '../../customer/CreditService'
import { AccountChanged } from '../../foundation/http/AccountChanged'
import { isRefusal, messageOf, saysNo } from '../../foundation/http/reply'
import type { Services } from '../../foundation/services'
import type { PaymentProviderId } from '../../foundation/settings/payment'
import type { TextKey } from '../../foundation/texts/keys'
import { payWayOf } from '../methods/payWays'
import type { Charged } from '../orderPayer'
import type { Charging } from './charges'
import type { Credit, Purchase } from './purchase'
import type { TopUpNote } from './TopUpNotes'
import type { TopUpEnd } from './TopUpService'

/** Turns what was charged into credit. The customer who has paid gets it, or nobody. */
export class TopUp {
  private readonly isSameCustomer: () => boolean
  /** Name of the purchase in the log. */
  private readonly label: string

  constructor(
    private readonly use: Services,
    private readonly what: Purchase<Credit>,
    private readonly provider: PaymentProviderId,
    private readonly charging: Charging,
  ) {
    this.isSameCustomer = use.session.watch()
    this.label = what.buys === 'credit' ? 'credit' : 'store tender credit'
  }

  /** Has the provider charge the sum, or take the money itself. */
  async charge(): Promise<Charged | TopUpEnd> {
    const { amount, method } = this.what
    this.log('attempt', { creditAmount: amount, token: payWayOf(method).name })
    try {
      const charged = await this.charging.charge(this.use)(this.what)
      if (charged === 'stuck') return this.tellStuck()
      // People have left the page, most of them without paying. If they did pay, the wallet's next visit finds it.
      return charged === 'unknown' ? 'refused' : charged
    } catch (reason) {
      if (reason instanceof AccountChanged) return 'refused'
      return this.tellLost('buying')
    }
  }

  /** Goes on where the app was killed. A request that may have cost money isn't sent twice. */
  async takeUp({ keys, step }: TopUpNote): Promise<Charged | null> {
    const { charging, use, what } = this
    if (step !== 'page') {
      await this.tellLost(step)
      return null
    }
    const found = keys && (await charging.takeUp?.(use, what, keys))
    if (found === 'stuck') this.tellStuck()
    return typeof found === 'object' ? found : null
  }

  async settle(charged: Charged): Promise<TopUpEnd> {
    const { credit, topUps } = this.use
    if (await topUps.isElsewhere(this.what)) {
      credit.refreshBalance().catch(() => {})
      return 'bought'
    }
    try {
      const end = charged.token === null ? 'bought' : await this.pay(charged, charged.token)
      return end === 'bought' ? await this.addCredit() : end
    } catch (reason) {
      if (reason instanceof AccountChanged) return 'unknown'
      throw reason
    }
  }

  private async pay(charged: Charged, token: string): Promise<TopUpEnd> {
    const { isTaken } = charged
    const step = isTaken ? 'adding' : 'buying'
    await this.use.topUps.note(this.what, step)
    const answer = await this.answerOf(() => this.buy(token))
    const isTold = answer?.successful || (!isTaken && (answer?.requires_action || isRefusal(answer)))
    const reply = isTold ? answer : null
    charged.finish?.(reply && reply.successful === true)
    if (!reply) return this.tellLost(step)
    if (reply.successful) {
      this.log('payment success')
      return 'bought'
    }
    if (reply.requires_action && reply.payment_intent_client_secret && charged.authenticate)
      return this.askBank(charged.authenticate(reply.payment_intent_client_secret))
    return this.refuse('payment failure', messageOf(reply), 'PAYMENT_FAILED')
  }

  private buy(token: string): Promise<CreditPurchaseReply | null> {
    const { credit } = this.use
    const { amount, buys } = this.what
    return buys === 'credit'
      ? credit.buyCredit(token, amount, this.provider)
      : credit.buyCustomerPaymentTenderCredit(token, amount, this.provider, buys.storePaymentTenderId)
  }

  private async askBank(answer: Promise<string | null>): Promise<TopUpEnd> {
    this.log('payment requires action')
    try {
      if (!(await answer)) return await this.tellLost('buying')
      this.log('authentication success')
      return 'bought'
    } catch (words) {
      if (words instanceof AccountChanged) throw words
      const refusal = typeof words === 'string' ? words : null
      return this.refuse('authentication failure', refusal, 'PAYMENT_AUTHENTICATION_FAILED')
    }
  }

  private async addCredit(): Promise<TopUpEnd> {
    const { actions, badgePay, credit, topUps } = this.use
    const { amount, buys } = this.what
    actions.record(`Add ${this.label} to customer`, { creditAmount: amount })
    if (buys !== 'credit') {
      // The purchase has credited the badge already.
      badgePay.raise(buys, amount)
      await topUps.forget(this.what)
      return 'bought'
    }
    await topUps.note(this.what, 'adding')
    const reply = await this.answerOf(() => credit.addCreditAmount(amount))
    const isAdded = reply !== null && !saysNo(reply)
    actions.record(`Add credit to customer ${isAdded ? 'success' : 'error'}`, {}, false, !isAdded)
    if (!isAdded) return this.tellLost('adding')
    await topUps.forget(this.what)
    return 'bought'
  }

  /** Tells that the credit may still come. The payment stays noted: the next visit of the wallet looks again. */
  private tellStuck(): TopUpEnd {
    const { notices, texts } = this.use
    if (!this.isSameCustomer()) return 'refused'
    void notices.alert(texts.t(lostAt.buying), texts.t('NO_ANSWER_YET'))
    return 'unknown'
  }

  /** Tells that there was no answer, and not to try again: people may have paid. */
  private async tellLost(step: keyof typeof lostAt): Promise<'unknown'> {
    const { credit, notices, texts, topUps } = this.use
    this.log('payment error', {}, true)
    // A charge tops up a badge at once, but the app's credit only in a second step.
    const known = step === 'buying' && this.what.buys === 'credit' ? 'asking' : step
    void notices.alert(texts.t(lostAt[known]), texts.t('NO_ANSWER_YET'))
    credit.refreshBalance().catch(() => {})
    await topUps.forget(this.what)
    return 'unknown'
  }

  /** Tells a refusal in the words of whoever refused. */
  private async refuse(step: string, words: string | null, otherwise: TextKey): Promise<TopUpEnd> {
    const { notices, texts, topUps } = this.use
    this.log(step, { data: words }, true)
    void notices.alert(words || texts.t(otherwise), texts.title('ERROR'))
    await topUps.forget(this.what)
    return 'refused'
  }

  private log(step: string, data: object = {}, isFailure = false): void {
    this.use.actions.record(`Buy ${this.label} ${step}`, data, isFailure)
  }

  /** Asks for the customer who has paid, and for nobody who came after. Null: there was no answer. */
  private async answerOf<Answer>(ask: () => Promise<Answer | null>): Promise<Answer | null> {
    if (!this.isSameCustomer()) throw new AccountChanged()
    const answer = await ask().catch(() => null)
    if (!this.isSameCustomer()) throw new AccountChanged()
    return answer
  }
}

/** Words for people who may have paid, by how far the top-up had come. */
const lostAt = {
  asking: 'YOUR_CARD_MAY_HAVE_BEEN_CHARGED___',
  buying: 'YOUR_TOP_UP_MAY_HAVE_GONE_THROUGH___',
  adding: 'YOU_HAVE_PAID_BUT_THE_CREDIT_WASNT_CONFIRMED___',
} as const
