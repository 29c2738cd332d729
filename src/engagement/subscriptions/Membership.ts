import { isRefusal, LONGEST_WAY, untilArrived, wordsIn } from '../../foundation/http/reply'
import { fetchLate } from '../../foundation/screens/fetchLate'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import { paymentProviders } from '../../foundation/settings/payment'
import type { TextKey } from '../../foundation/texts/keys'
import { askBank } from '../../payment/cards/cardLibrary'
import type { Subscription, SubscriptionPlan, SubscriptionSignUpReply } from '../SubscriptionsService'

/** The plan that somebody joins, and how they pay. */
export interface PlanChoice {
  subscription: Subscription
  plan: SubscriptionPlan
  /** Id of a saved card. */
  cardId: string
  /** The lifetime of the screen: the provider's frame ends with it. */
  life: Lifetime
}

/** Joins one subscription, or cancels it. An alert tells the customer how that ended, on whatever screen they are. */
export class Membership {
  private readonly isSameCustomer: () => boolean

  constructor(
    private readonly use: Services,
    private readonly subscriptionId: number,
  ) {
    this.isSameCustomer = use.session.watch()
  }

  async join(choice: PlanChoice): Promise<void> {
    const { plan } = choice
    try {
      const reply = await this.signUp(choice)
      if (reply?.success) await this.welcome(plan)
      else if (reply?.requires_action && this.isStripe) await this.authenticate(reply, plan)
      else if (reply) {
        // The backend may refuse because an earlier try has worked.
        await this.lookAgain()
        this.refuse(plan, reply.message)
      }
    } catch (reason) {
      await this.findOutcome(plan, reason)
    }
  }

  async cancel(): Promise<void> {
    const { subscriptions } = this.use
    const failure = await subscriptions.cancelSubscription(this.subscriptionId).then(
      () => null,
      (reason: unknown) => ({ reason }),
    )
    if (!failure) await subscriptions.joined.remove(this.subscriptionId)
    const isTold = await this.lookAgain(!!failure)
    if (failure && !isTold) this.tellNoAnswer('YOUR_SUBSCRIPTION_MAY_HAVE_ENDED___')
    else if (failure && subscriptions.joined.find(this.subscriptionId))
      this.tell('THERE_WAS_AN_ERROR_UNSUBSCRIBING', null, wordsIn(failure.reason))
    else this.tell('SUCCESSFULLY_UNSUBSCRIBED')
  }

  /** Signs up for a plan. Null: the person has given up, or was told why it failed. */
  private async signUp(choice: PlanChoice): Promise<SubscriptionSignUpReply | null> {
    const { paymentProvider, stores, subscriptions } = this.use
    const { selectedPaymentProvider } = paymentProvider.state
    if (paymentProviders[selectedPaymentProvider] === 'FREEDOMPAY') {
      const module = await fetchLate(this.use, () => import('./signUpInFrame'))
      if (!module) return null
      if (module.bankAsksAt(stores.siteStore)) return module.signUpInFrame(this.use, choice)
    }
    const { cardId, plan } = choice
    return subscriptions.signUpToSubscription(this.subscriptionId, plan.id, cardId, selectedPaymentProvider)
  }

  private get isStripe(): boolean {
    return this.use.paymentProvider.provider === 'STRIPE'
  }

  /** Lets the bank ask whether it is the customer who pays. */
  private async authenticate(
    { payment_intent_client_secret: secret = '' }: SubscriptionSignUpReply,
    plan: SubscriptionPlan,
  ): Promise<void> {
    const { actions, stores, texts } = this.use
    const log = `Subscription attempt ${plan.id} Authentication`
    const failed = texts.t('PAYMENT_AUTHENTICATION_FAILED')
    const answer = await askBank(
      this.use,
      stores.siteStore,
      true,
    )(secret).then(
      (paymentIntentId) => ({ paymentIntentId }),
      (words: unknown) => ({ words }),
    )
    if ('words' in answer) {
      const message = wordsIn(answer.words) || failed
      actions.record(`${log} failure`, { message }, true)
      this.alert(message, texts.title('ERROR'))
    } else if (answer.paymentIntentId) {
      actions.record(`${log} success`, answer)
      await this.welcome(plan)
    } else await this.findOutcome(plan, failed)
  }

  /** Finds out how a sign-up without an answer has ended, by what the customer has joined now. */
  private async findOutcome(plan: SubscriptionPlan, reason: unknown): Promise<void> {
    const { joined } = this.use.subscriptions
    const begun = Date.now()
    const mayArrive = () =>
      !isRefusal(reason) && !joined.find(this.subscriptionId) && Date.now() - begun < LONGEST_WAY
    let isTold = await this.lookAgain(true)
    while (isTold && mayArrive()) isTold = await this.lookAgain(true)
    if (!isTold) this.tellNoAnswer('YOUR_SUBSCRIPTION_MAY_HAVE_GONE_THROUGH___')
    else if (joined.find(this.subscriptionId)) this.tell('SUCCESSFULLY_SUBSCRIBED', 'SUCCESS')
    else this.refuse(plan, '', wordsIn(reason))
  }

  private async welcome({ id: subscriptionPlanId }: SubscriptionPlan): Promise<void> {
    const { subscriptionId } = this
    await this.lookAgain()
    if (!this.isSameCustomer()) return
    this.use.subscriptions.joined.add({ subscriptionId, subscriptionPlanId, nextPaymentDate: '' })
    this.tell('SUCCESSFULLY_SUBSCRIBED', 'SUCCESS')
  }

  private refuse({ id }: SubscriptionPlan, message = '', more: string | null = null): void {
    const { actions, texts } = this.use
    actions.record(`Subscription attempt for ${id} unsuccessful`, { message }, true, true)
    const title = texts.title('THERE_WAS_AN_ERROR_SUBSCRIBING')
    if (message) this.alert(message, title)
    else this.tell('THERE_WAS_AN_ERROR_SUBSCRIBING', 'UNSUCCESSFUL', more)
  }

  /** Asks again what the customer has joined. False: there is no answer. */
  private async lookAgain(isLost = false): Promise<boolean> {
    if (isLost) await untilArrived()
    return this.use.subscriptions.joined.lookAgain().then(
      () => true,
      () => false,
    )
  }

  private tell(message: TextKey, title: TextKey | null = null, more: string | null = null): void {
    const { texts } = this.use
    const sentence = texts.sentence(message) + (more ?? '')
    this.alert(sentence.trim(), title ? texts.title(title) : '')
  }

  /** Says that there is no answer yet. It doesn't say to try again, since the customer may have paid. */
  private tellNoAnswer(message: TextKey): void {
    const { texts } = this.use
    this.alert(texts.t(message), texts.t('NO_ANSWER_YET'))
  }

  /** Only the customer who joined is told, not somebody who has signed in since. */
  private alert(message: string, title: string): void {
    if (this.isSameCustomer()) void this.use.notices.alert(message, title)
  }
}
