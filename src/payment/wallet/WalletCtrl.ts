import { shallowReactive } from 'vue'
import type { Store } from '../../catalogue/records/store'
import { Busy } from '../../foundation/screens/Busy'
import { fetchLate, openLate } from '../../foundation/screens/fetchLate'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Screen } from '../../foundation/screens/screen'
import { reasonOf } from '../../foundation/screens/trouble'
import { until } from '../../foundation/screens/until'
import type { Services } from '../../foundation/services'
import type { TextKey } from '../../foundation/texts/keys'
import { whenIdle } from '../../foundation/whenIdle'
import { PAYS_ANY_AMOUNT, type BadgePayWallet } from '../../ordering/tenders/purses'
import { cardNumber } from '../cards/cardName'
import { payingScreens } from '../cards/goToNewCard'
import type { SavedCard } from '../cards/savedCard'
import type { CardProvider } from '../cards/SavedCardsService'
import { NEW_CARD, otherMethod, type PaymentMethod } from '../methods/paymentMethods'
import { providerOfWallet, type Provider, type WalletRoute } from '../providers'
import { AutoTopUp } from './AutoTopUp'
import { topUpAmounts, usualAmount } from './topUpAmounts'
import { markedDefault } from './walletMethods'

const topUpSheet = () => import('./TopUpSheet.vue')

/** Parts that are asked for when the wallet opens. */
type Part = 'badges' | 'balance' | 'cards'

/** All that the customer can pay with, for every provider. */
export class WalletCtrl {
  readonly features: Provider
  readonly state = shallowReactive<{
    /** Reasons why parts can't be had. */
    trouble: Partial<Record<Part, TextKey>>
    /** True while ways to pay may still come. */
    isLoading: boolean
  }>({ trouble: {}, isLoading: true })
  readonly autoTopUp: AutoTopUp | null
  /** Outlet whose currency is the customer's. Null: the site has no outlets. */
  readonly store: Store | null
  /** Busy until a provider's page for a new card is open. */
  readonly adding = new Busy()
  /** Busy while the ways to pay are still to come. */
  readonly opening = new Busy()
  private readonly life: Lifetime
  private loaded!: Promise<void>

  constructor(
    private readonly use: Services,
    screen: Screen<WalletRoute>,
  ) {
    const { actions, navigation, platform, stores, topUps } = use
    this.life = screen.life
    this.features = providerOfWallet(navigation.current!.name as WalletRoute)
    this.store = stores.siteStore
    actions.record('access page', { page: `Payment - ${this.features.logName}` })
    screen.onBack(() => this.back())
    this.autoTopUp = this.features.autoTopUp ? this.autoTopUpOf(0) : null
    const addsCard = 'addsCard' in screen.params && screen.params.addsCard
    // Coming back to the wallet doesn't open the page for a new card again.
    if (addsCard) navigation.amend({ addsCard: false })
    void this.load(addsCard)
    this.life.onEnd(platform.network.onChange((online) => online && void this.load()))
    // Somebody may have paid at a till meanwhile. Whoever comes back from their bank's app is still paying here.
    this.life.onEnd(platform.lifecycle.onResume(() => topUps.state.charging || void this.load()))
    void topUps.resume()
    // Fetched ahead for people who stand at a till.
    whenIdle(() => {
      topUpSheet().catch(() => {})
      if (this.features.newCard) navigation.prepare(this.features.newCard)
    })
  }

  get site() {
    return this.use.buildings.getCurrentBuilding()
  }

  /** Ways to pay; empty where the provider's page asks for them. */
  get methods(): PaymentMethod[] {
    const { adyenMethods, phoneWallet, savedCards, texts } = this.use
    const { cards } = this.features
    if (!cards) return []
    const { ready } = phoneWallet.state
    const others = cards === 'ADYEN' ? adyenMethods.state.others : ready ? [ready] : []
    return [
      ...others.map((id) => otherMethod(texts, id)),
      ...savedCards.state[cards].map(({ brand, id, last4 }) => ({
        id: String(id),
        name: `${texts.t('CARD')} ${cardNumber(last4)}`,
        mark: brand,
        isCard: true,
      })),
    ]
  }

  get topUpMethods(): PaymentMethod[] {
    const { methods } = this
    const { alsoTopsUpBy: id } = this.features
    if (!id) return methods
    const other = otherMethod(this.use.texts, id)
    if (id === NEW_CARD) return [...methods, other]
    return [...methods.filter(({ isCard }) => !isCard), other, ...methods.filter(({ isCard }) => isCard)]
  }

  get badges(): readonly BadgePayWallet[] {
    return this.features.badgePay ? this.use.badgePay.state.badges : []
  }

  /** Id of the default method; empty for none. */
  get defaultMethod(): string {
    return markedDefault(this.use.defaultPayment.getDefaultPaymentStored(), this.methods, this.features)
  }

  readonly money = (amount: number): string => this.use.currency.format(amount, this.store?.currency ?? 'gbp')

  readonly nameOf = (method: string): string =>
    this.methods.find(({ id }) => id === method)?.name ?? this.use.texts.t('THIS_PAYMENT_METHOD')

  /** Asks for what is missing. The known parts show meanwhile. */
  load(addsCard = false): Promise<void> {
    return (this.loaded = this.ask(addsCard))
  }

  private async ask(addsCard: boolean): Promise<void> {
    const { badgePay, credit, customer, phoneWallet, savedCards } = this.use
    const { badgePay: hasBadges, cards } = this.features
    Object.assign(this.state, { isLoading: true, trouble: {} })
    // The record names badges and campus cards.
    customer.retrieve().catch(() => {})
    const settings = this.autoTopUp?.load()
    await Promise.all([
      this.part('balance', credit.refreshBalance()),
      cards && phoneWallet.check(this.store, true),
      hasBadges && this.part('badges', badgePay.refresh()),
      cards &&
        this.part(
          'cards',
          this.askCards(cards)
            .finally(() => addsCard && !this.life.ended && this.addMissingCard(cards))
            .then(async (list) => {
              await settings
              if (list) await this.autoTopUp?.checkCard(list, (card) => savedCards.isElsewhere(cards, card))
            }),
        ),
      settings,
    ])
    this.state.isLoading = false
  }

  /** Goes back. People who came for a new card go on with what they were about to pay. */
  back(): void {
    const { navigation } = this.use
    if (this.cameToPay) navigation.back()
    else navigation.backTo('app.before-home')
  }

  async addCard(): Promise<void> {
    const { alsoTopsUpBy, cardOnFile, newCard } = this.features
    const { navigation } = this.use
    if (newCard) void navigation.go(newCard)
    // Adyen's kit takes a new card only together with a payment.
    else if (alsoTopsUpBy === NEW_CARD) await this.addCredit()
    else if (cardOnFile)
      await this.adding.run(async () => {
        const module = await fetchLate(this.use, () => import('../cards/cardOnFile'))
        await module?.addCardOnFile(this.use, cardOnFile, this.store, this.life)
      })
  }

  /** Has the customer add the card for which they came, and leads back to what it pays as soon as it is there. */
  private addMissingCard(provider: CardProvider): void {
    const { savedCards } = this.use
    const { length: known } = savedCards.state[provider]
    const isThere = () => savedCards.state[provider].length > known
    if (this.cameToPay) void until(this.life, isThere).then(() => this.back())
    void this.addCard()
  }

  private get cameToPay(): boolean {
    const { previous } = this.use.navigation
    return !!previous && payingScreens.includes(previous.name)
  }

  async setDefaultPayment(method: string): Promise<void> {
    const { defaultPayment, notices, texts } = this.use
    try {
      await defaultPayment.updateDefaultPayment(method)
      const paymentMethod = this.nameOf(method)
      notices.toast(texts.t('_PAYMENT_METHOD__IS_SELECTED_AS_YOUR_DEFAULT', { paymentMethod }))
    } catch {
      notices.toast(texts.t('ERROR_WHILE_SETTING_DEFAULT_PAYMENT_METHOD'))
    }
  }

  /** Opens the window that pays into the app's credit, or into a badge. */
  async addCredit(buys: 'credit' | BadgePayWallet = 'credit'): Promise<void> {
    const { actions, notices, texts } = this.use
    if (buys !== 'credit' && buys.paymentTypeId === PAYS_ANY_AMOUNT) return
    if (this.features.cards && !this.methods.length) await this.opening.run(() => this.firstMethodOrNone())
    if (this.life.ended) return
    if (this.features.cards && !this.methods.length && this.features.alsoTopsUpBy !== NEW_CARD) {
      // There may be saved cards that couldn't be loaded.
      const message = this.state.trouble.cards ?? 'A_VALID_PAYMENT_METHOD_IS_REQUIRED'
      void notices.alert(texts.t(message), texts.title('ERROR'))
      return
    }
    const data =
      buys === 'credit'
        ? { modal: 'add-credit' }
        : { modal: 'add-store-tender-credit', tender: buys.storePaymentTenderId }
    actions.record('modal open', data)
    const autoTopUp = buys === 'credit' ? this.autoTopUp : this.autoTopUpOf(buys.paymentProviderId)
    if (buys !== 'credit') void autoTopUp?.load()
    const props = { wallet: this, buys, autoTopUp }
    await openLate(this.use, this.life, topUpSheet, props)
    actions.record('modal close', data)
  }

  async changeAutoTopUp(): Promise<void> {
    const { actions } = this.use
    const data = { modal: 'renew-credit' }
    actions.record('modal open', data)
    const props = { wallet: this, autoTopUp: this.autoTopUp! }
    await openLate(this.use, this.life, () => import('./AutoTopUpSheet.vue'), props)
    actions.record('modal close', data)
  }

  /** Waits for one way to pay, and for nothing else of the wallet, since somebody at the till may wait. */
  private async firstMethodOrNone(): Promise<void> {
    await Promise.race([until(this.life, () => this.methods.length > 0), this.loaded])
  }

  /** Saved cards that the provider has for sure; null: nobody can tell. */
  private async askCards(provider: CardProvider): Promise<readonly SavedCard[] | null> {
    const { adyenMethods, savedCards } = this.use
    if (provider !== 'ADYEN') return savedCards.refresh(provider, true)
    return (await adyenMethods.list(this.store, 'payment')) ? savedCards.state.ADYEN : null
  }

  private autoTopUpOf(paymentProviderId: number): AutoTopUp {
    const offered = topUpAmounts(this.site)
    return new AutoTopUp(this.use, {
      paymentProviderId,
      offered,
      otherAmount: this.features.cards === 'ADYEN' ? usualAmount(offered) : undefined,
      saved: this.features.autoTopUp ?? 'soon',
      keeper: this.features.renewals,
    })
  }

  private async part(part: Part, answer: Promise<unknown>): Promise<void> {
    try {
      await answer
    } catch (refusal) {
      this.state.trouble = { ...this.state.trouble, [part]: reasonOf(refusal, this.use.platform) }
    }
  }
}
