import { shallowReactive } from 'vue'
import type { CustomerSubscription } from '../../customer/customer'
import { Query } from '../../foundation/screens/Query'
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'
import { idFilterComparator } from '../../foundation/values/lists'
import { cardsToPay, knowCardsToPay, usualCard } from '../../payment/cards/usualCard'
import { cardMethod, type PaymentMethod } from '../../payment/methods/paymentMethods'
import { goToNewCard } from '../../payment/cards/goToNewCard'
import { hasNetwork } from '../../payment/purchase/hasNetwork'
import type { Subscription, SubscriptionPlan } from '../SubscriptionsService'
import { Membership } from './Membership'

/** Id of the choice "add a card" in the list of cards. */
export const ADD_CARD = 'z_addCard'

/** One subscription: how it works, what it costs, and the way in or out. */
export class SubscriptionDetailsCtrl {
  readonly offers: Query<readonly Subscription[]>
  /** What the customer has joined, and the cards that could pay. */
  readonly standing: Query<true>
  private readonly chosen

  constructor(
    private readonly use: Services,
    private readonly screen: Screen<'app.subscription-details'>,
  ) {
    const { actions, notices, subscriptions } = use
    const { life } = screen
    actions.record('access page', { page: 'Subscriptions' })
    screen.onBack(() => this.backToSubscriptions())
    life.onEnd(() => notices.hideKeyboard())
    this.chosen = screen.remember(() =>
      shallowReactive({
        planId: null as number | null,
        cardId: '',
        /** Ids of the cards before another one was added. Null: none was. */
        cardsBefore: null as readonly string[] | null,
      }),
    )
    this.offers = new Query(use, life, () => subscriptions.fetchBuildingSubscriptions())
    this.standing = new Query(use, life, () => this.lookAgain())
  }

  /** The known subscription shows at once. Undefined: the site has none with this id, or the list hasn't come. */
  get subscription(): Subscription | undefined {
    const offers = this.offers.answer ?? this.use.subscriptions.getBuildingSubscriptions()
    return offers.find(({ id }) => idFilterComparator(id, this.screen.params.subscriptionId))
  }

  get joined(): CustomerSubscription | undefined {
    return this.subscription && this.use.subscriptions.joined.find(this.subscription.id)
  }

  /** The plan that the customer has joined, or has chosen to join. */
  get plan(): SubscriptionPlan | undefined {
    const plans = this.subscription?.subscriptionPlans ?? []
    if (!this.joined && plans.length === 1) return plans[0]
    const wanted = this.joined?.subscriptionPlanId ?? this.chosen.planId
    return plans.find(({ id }) => idFilterComparator(id, wanted))
  }

  get planChoices(): { id: string; name: string; savings?: number }[] {
    const plans = this.subscription?.subscriptionPlans ?? []
    return plans.map((plan) => ({ id: String(plan.id), name: this.priceOf(plan), savings: plan.savings }))
  }

  /** Whether the customer can join. What they have joined before must be known, or they might pay twice. */
  get canJoin(): boolean {
    return !this.joined && !!this.standing.answer && this.use.subscriptions.joined.isSure
  }

  /** The card that pays: one that was just added, else the chosen or the usual one. */
  get card(): PaymentMethod | undefined {
    const { cardsBefore, cardId } = this.chosen
    const wanted = cardId || String(usualCard(this.use)?.id)
    const added = cardsBefore && this.cards.find(({ id }) => !cardsBefore.includes(id))
    return added ?? this.cards.find(({ id }) => id === wanted) ?? this.cards[0]
  }

  get cards(): PaymentMethod[] {
    return cardsToPay(this.use).map((card) => cardMethod(this.use.texts, card))
  }

  /** Such as "£9.99 a month". */
  priceOf({ costPerPayment, frequencyName }: SubscriptionPlan): string {
    const price = this.use.currency.format(costPerPayment, this.subscription?.currency ?? '')
    return `${price} ${frequencyName}`
  }

  selectedPlanOnChange(id: string): void {
    this.chosen.planId = Number(id)
  }

  chooseCard(id: string): void {
    if (id === ADD_CARD) this.addCard()
    else Object.assign(this.chosen, { cardId: id, cardsBefore: null })
  }

  addCard(): void {
    this.chosen.cardsBefore = this.standing.answer ? this.cards.map(({ id }) => id) : null
    goToNewCard(this.use, this.provider)
  }

  async signUpToSubscription(): Promise<void> {
    const { notices, session, subscriptions, texts } = this.use
    const { card, plan, subscription } = this
    const isSameCustomer = session.watch()
    if (!subscription || !plan) {
      notices.toast(texts.t('CHOOSE_YOUR_PLAN'))
      return
    }
    if (!card) {
      this.addCard()
      return
    }
    if (!hasNetwork(this.use)) return
    await subscriptions.changing.run(async () => {
      // The price may have changed since people read it.
      await this.offers.ask()
      if (!isSameCustomer()) return
      const offer = this.subscription ?? subscription
      const now = offer.subscriptionPlans.find(({ id }) => id === plan.id) ?? plan
      const choice = { subscription: offer, plan: now, cardId: card.id, life: this.screen.life }
      if (now.costPerPayment <= plan.costPerPayment) await new Membership(this.use, offer.id).join(choice)
      else {
        const price = this.priceOf(now)
        void notices.alert(texts.t('THE_PRICE_IS__PRICE__NOW___', { price }), texts.t('NOTICE'))
      }
    })
    this.lookIfUnsure()
  }

  async confirmCancelSubscription(): Promise<void> {
    const { actions, notices, subscriptions, texts } = this.use
    const { subscription } = this
    if (!subscription || !hasNetwork(this.use)) return
    await subscriptions.changing.run(async () => {
      const question = texts.t('ARE_YOU_SURE_YOU_WISH_TO_CANCEL_THIS_SUBSCRIPTION')
      const isMeant = await notices.confirm(question, texts.t('WARNING'), 'destructive')
      const answer = isMeant ? 'confirmed' : 'cancelled'
      actions.record(`Cancel subscription warning ${answer}`, { subscription: subscription.id })
      if (isMeant) await new Membership(this.use, subscription.id).cancel()
    })
    this.lookIfUnsure()
  }

  goToTermsAndConditions(): void {
    void this.use.terms.open('termsAndConditions')
  }

  backToSubscriptions(): void {
    const { navigation } = this.use
    if (navigation.previous?.name === 'app.subscriptions') navigation.back()
    else void navigation.go('app.subscriptions', {}, { replace: true })
  }

  /** If it isn't known what was joined, asks again. The screen shows why that fails. */
  private lookIfUnsure(): void {
    if (!this.use.subscriptions.joined.isSure && !this.screen.life.ended) void this.standing.ask()
  }

  private async lookAgain(): Promise<true> {
    await Promise.all([this.use.subscriptions.joined.lookAgain(), knowCardsToPay(this.use)])
    return true
  }

  private get provider() {
    return this.use.paymentProvider.provider
  }
}
