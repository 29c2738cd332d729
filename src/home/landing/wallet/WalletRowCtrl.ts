import { computed } from 'vue'
import type { LoyaltyCard } from '../../../customer/loyaltyCards'
import { cardsHere } from '../../../engagement/loyalty/cardsHere'
import type { Services } from '../../../foundation/services'
import { convertToReadableTimeString } from '../../../foundation/values/time'
import { cardProviderOf } from '../../../payment/cards/SavedCardsService'
import { keepPlaces } from '../keepPlaces'
import { storeKindsOf } from '../storeKindsOf'
import { walletTiles, type WalletTile } from './walletTiles'

/** The customer's money and rewards at this site. */
export class WalletRowCtrl {
  private shownTiles: string[] | null = null
  private shownCards: string[] | null = null

  private readonly allTiles = computed(() => walletTiles(this.facts, this.words, new Date()))
  private readonly allCards = computed(() => cardsHere(this.use))

  constructor(private readonly use: Services) {
    // Only people who have never ordered are shown the phone's own wallet.
    const { orders, phoneWallet, stores } = use
    if (!orders.hasAtLeastOneOrder()) void phoneWallet.check(stores.siteStore)
  }

  /** Whether there is something to pay with. Null: an answer is missing that could still move the tiles. */
  get hasMoney(): boolean | null {
    const { landingAnswers, orders } = this.use
    const { allowances, credit, hasCards, subscriptions, purses } = landingAnswers.state
    const isTold = [allowances, credit, hasCards, subscriptions, purses].every((answer) => answer !== null)
    return isTold && orders.state.isKnown ? this.hasAny : null
  }

  get hasAny(): boolean {
    return this.allTiles.value.length > 0 || this.allCards.value.length > 0
  }

  /** From now on, tiles and cards keep their places. New ones show at the next visit. */
  settle(): void {
    this.shownTiles = this.allTiles.value.map(({ id }) => id)
    this.shownCards = this.allCards.value.map(({ id }) => id)
  }

  get title(): 'WALLET' | 'LOYALTY' {
    return this.shownTiles?.length ? 'WALLET' : 'LOYALTY'
  }

  get tiles(): WalletTile[] {
    return keepPlaces(this.shownTiles, this.allTiles.value, ({ id }) => id)
  }

  get cards(): LoyaltyCard[] {
    return keepPlaces(this.shownCards, this.allCards.value, ({ id }) => id)
  }

  private get facts() {
    const { buildings, customer, landingAnswers, orders, paymentProvider, phoneWallet, savedCards, stores } =
      this.use
    const { allowances, credit, hasCards, subscriptions, purses } = landingAnswers.state
    const { provider } = paymentProvider
    const isSaved = savedCards.state[cardProviderOf(provider)].length > 0
    return {
      building: buildings.getCurrentBuilding(),
      allStoresAreViewOnly: storeKindsOf(stores.getStores()).allStoresAreViewOnly,
      // People are told to add a card only if it is certain that they have none.
      hasPaidBefore: isSaved || hasCards !== false || !orders.state.isKnown || orders.hasAtLeastOneOrder(),
      phoneWallet: phoneWallet.state.ready,
      // The customer may have topped up on the wallet screen since.
      credit: this.use.credit.state.balance ?? credit ?? 0,
      allowances: allowances ?? [],
      subscriptions: subscriptions ?? [],
      joined: customer.load()?.customerSubscriptions ?? [],
      purses: purses ?? [],
    }
  }

  private readonly words: Parameters<typeof walletTiles>[1] = {
    t: (key, values) => this.use.texts.t(key, values),
    money: (amount) => this.use.currency.format(amount, this.use.stores.siteCurrency),
    clock: (hour, minute) => convertToReadableTimeString(hour, minute, this.use.build.state.timeFormat),
    logo: (file) => `${this.use.images.imgUrl}/buildings/logos/${file}`,
  }
}
