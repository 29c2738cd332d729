import { isRefusal, LONGEST_WAY, untilArrived, wordsIn } from '../../foundation/http/reply'
import { fetchLate } from '../../foundation/screens/fetchLate'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import { paymentProviders } from '../../foundation/settings/payment'
import type { TextKey } from '../../foundation/texts/keys'
import { askBank } from '../../payment/cards/cardLibrary'
import type { Subscription, SubscriptionPlan, SubscriptionSignUpReply } from '../SubscriptionsService'

/** What somebody joins, and with what they pay. */
export interface PlanChoice {
  subscription: Subscription
  plan: SubscriptionPlan
  /** Id of a saved card. */
  cardId: string
  /** The lifetime of the screen: the provider's frame ends with it. */
  life: Lifetime
}

/** Joins one subscription, or leaves it. The customer hears how that ends, whatever screen shows by then. */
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
      await this.takeLost(plan, reason)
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
    if (failure && !isTold) this.tellThat('YOUR_SUBSCRIPTION_MAY_HAVE_ENDED___')
    else if (failure && subscriptions.joined.find(this.subscriptionId))
      this.tell('THERE_WAS_AN_ERROR_UNSUBSCRIBING', null, wordsIn(failure.reason))
    else this.tell('SUCCESSFULLY_UNSUBSCRIBED')
  }

  /** Signs up for a plan. Null: somebody has given up, or knows why it can't be. */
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

  /** The bank asks whether it is the customer who pays. */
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
    } else await this.takeLost(plan, failed)
  }

  /** Finds out how a sign-up without an answer has ended: the plans that the customer has by now tell. */
  private async takeLost(plan: SubscriptionPlan, reason: unknown): Promise<void> {
    const { joined } = this.use.subscriptions
    const begun = Date.now()
    const mayArrive = () =>
      !isRefusal(reason) && !joined.find(this.subscriptionId) && Date.now() - begun < LONGEST_WAY
    let isTold = await this.lookAgain(true)
    while (isTold && mayArrive()) isTold = await this.lookAgain(true)
    if (!isTold) this.tellThat('YOUR_SUBSCRIPTION_MAY_HAVE_GONE_THROUGH___')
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

  /** False: the backend doesn't tell what the customer has joined. */
  private async lookAgain(isLost = false): Promise<boolean> {
    if (isLost) await untilArrived()
    return this.use.subscriptions.joined.lookAgain().then(
      () => true,
      () => false,
    )
  }

  private tell(message: TextKey, title: TextKey | null = null, more: string | null = null): void {
    const { texts } = this.use
    const sentence = texts.t(message) + texts.t('FULL_STOP') + (more ?? '')
    this.alert(sentence.trim(), title ? texts.title(title) : '')
  }

  /** Tells that there is no answer yet. Nobody is told to try again: they may have paid. */
  private tellThat(message: TextKey): void {
    const { texts } = this.use
    this.alert(texts.t(message), texts.t('NO_ANSWER_YET'))
  }

  /** Whoever uses the phone by now hears of no other's money. */
  private alert(message: string, title: string): void {
    if (this.isSameCustomer()) void this.use.notices.alert(message, title)
  }
}
