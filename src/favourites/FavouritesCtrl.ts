/*
 * Drives a screen of dishes, outlets and orders that draws on one source of finds: a search if the
 * route carries a search string, otherwise what the customer has marked. The finds name the dish
 * ids, which a dish list turns into dishes on offer, and decide which stores and orders pass. The
 * constructor builds the finds before the controllers that read them through callbacks, and starts
 * loading last. From then on the getters work out section, phase and texts from whatever has
 * arrived, so the screen can draw at any moment of the loading.
 */
import { computed, shallowReactive } from 'vue'
import type { MenuItem } from '../catalogue/records/menu'
import { ORDER_TYPE } from '../catalogue/records/orderTypes'
import type { Store } from '../catalogue/records/store'
import { minuteClock } from '../foundation/screens/minuteClock'
import type { Screen } from '../foundation/screens/screen'
import type { Services } from '../foundation/services'
import type { TextKey } from '../foundation/texts/keys'
import { whenIdle } from '../foundation/whenIdle'
import { enterStore } from '../outlets/enterStore'
import { cardsOf, storesFor } from '../outlets/siteStores'
import type { StoreCard } from '../outlets/storeCards'
import { OrderCardsCtrl } from '../home/landing/orders/OrderCardsCtrl'
import { StoreCartCtrl } from '../store/cart/StoreCartCtrl'
import { DishList, type Dish } from './dishes/DishList'
import { FavouriteTaps } from './dishes/FavouriteTaps'
import { sections, type Finds, type Section } from './finds/finds'
import { Marked } from './finds/Marked'
import { SiteSearch } from './finds/SiteSearch'

/** Dishes, outlets and orders that the customer has marked, or that fit what they look for. */
export class FavouritesCtrl {
  readonly kind = 'favourites'
  /**
   * One value for the whole screen: it is set as the current order type at the start, selects the
   * outlets and goes along when people enter one.
   */
  readonly orderType = ORDER_TYPE.orderAhead
  readonly searched: string
  readonly finds: Finds
  readonly taps: FavouriteTaps
  readonly cart: StoreCartCtrl
  readonly orders: OrderCardsCtrl
  private readonly state: { chosen: Section | null }
  private readonly clock: { readonly now: Date }
  private readonly list: DishList

  /**
   * Evaluated on first read, which has to come after the constructor has set the clock and the
   * finds. The time is read once, so that the filter and the cards judge by the same moment.
   */
  private readonly storeCards = computed(() => {
    const { now } = this.clock
    const found = storesFor(this.use, this.orderType, now).filter((store) => this.finds.hasStore(store))
    const cards = found.flatMap((store) => cardsOf(this.use, store, this.orderType, now))
    return this.use.stores.sortByOrdinality(cards)
  })

  constructor(
    private readonly use: Services,
    private readonly screen: Screen<'app.favourites'>,
  ) {
    const { life, params } = screen
    this.state = screen.remember(() => shallowReactive({ chosen: null }))
    this.searched = params.searchString ?? ''
    this.clock = minuteClock(use, life)
    this.finds = this.searched ? new SiteSearch(use, life, this.searched) : new Marked(use, life)
    this.list = new DishList(use, life, this.clock, () => this.finds.state.dishes)
    this.taps = new FavouriteTaps(use, life, () => this.basketOutlet)
    // Needs the list from above, because store and days look up their outlet in it. The orders are
    // still unset here, so isCovered can't be read until the constructor has gone on.
    this.cart = new StoreCartCtrl(use, screen, this)
    const wants = (order: Parameters<Finds['hasOrder']>[0]) => this.finds.hasOrder(order)
    this.orders = new OrderCardsCtrl(use, life, { wants })
    this.start()
  }

  private start(): void {
    const { chosenPlace, menus, orderType } = this.use
    menus.setOrderPlatform()
    orderType.setOrderType(this.orderType)
    chosenPlace.choose()
    void this.look()
    // Draws what is known first, and asks for the rest afterwards.
    whenIdle(() => this.screen.life.ended || this.askMore())
  }

  /**
   * Nothing here is awaited, so the answers may come in any order. If the customer can't be
   * fetched, the screen carries on with what it has.
   */
  private askMore(): void {
    const { actions, customer, savedBaskets } = this.use
    actions.record('access page', { page: 'Favourites' })
    void savedBaskets.populateIncompleteCarts()
    void customer.retrieve().catch(() => {})
    this.taps.prepare()
    // People who come back may have a basket, which shows its price.
    void this.cart.prices.price()
  }

  /** Fills the views. The orders come last: by then, the names of their dishes are known. */
  async look(): Promise<void> {
    await Promise.all([this.finds.run(), this.learnOrders()])
    if (!this.screen.life.ended) await this.orders.decide()
  }

  /** Asks for the orders, unless the start of the app has done so. */
  private async learnOrders(): Promise<void> {
    // A failed request doesn't keep look from deciding on the orders. An empty list of favourite
    // ids counts as not fetched, so it is asked for again.
    const { orders } = this.use
    await Promise.allSettled([
      orders.state.isKnown || orders.lastTenOrders(),
      orders.state.favouriteOrderIds.length || orders.fetchFavouriteOrder(),
    ])
  }

  get title(): string {
    const { texts } = this.use
    return this.searched ? `${texts.t('SEARCH')} - ${this.searched}` : texts.t('FAVOURITES')
  }

  get isCovered(): boolean {
    return this.orders.ordering.areBusy
  }

  /** The store of the basket. */
  get store(): Store {
    return this.basketOutlet.store
  }

  get days() {
    return this.basketOutlet.days
  }

  get dishes(): readonly Dish[] {
    return this.list.dishes
  }

  get stores(): readonly StoreCard[] {
    return this.storeCards.value
  }

  /** The section that shows: the chosen one, else the first in which a search has found something. */
  get section(): Section {
    const { chosen } = this.state
    // Stays on the dishes while a search still runs, so that early results don't switch the
    // section. Without a search it stays there too, until people choose.
    if (chosen || !this.finds.state.isDone || !this.searched) return chosen ?? 'items'
    // With no dishes, two outlets and no orders this gives 'stores'; with nothing at all, 'items'.
    return sections.find((section) => this.countOf(section)) ?? 'items'
  }

  /** What the section shows: its cards, or why there are none. */
  get phase(): 'cards' | 'waiting' | 'lost' | 'nothing' {
    // The order of the checks matters: cards that are there show even while the finds still run or
    // after they were lost, but lost orders win over their cards.
    const { finds, orders, section } = this
    if (section === 'baskets' && orders.isLost) return 'lost'
    if (this.countOf(section)) return 'cards'
    if (!finds.state.isDone || (section === 'baskets' && !orders.isDecided)) return 'waiting'
    return finds.state.isLost ? 'lost' : 'nothing'
  }

  /** What an empty view says. */
  get nothing(): TextKey {
    const { finds, section } = this
    // Four ids found but no dish on offer means that the dishes exist, just not now. This doesn't
    // check the count itself, so it holds only while the phase is 'nothing'.
    const isOverToday = section === 'items' && finds.state.dishes.length > 0
    return isOverToday ? 'NO_ITEMS_ARE_AVAILABLE_TODAY' : finds.nothing[section]
  }

  /**
   * Counts what can be shown, not what was found: five dish ids of which two are on offer count as
   * two.
   */
  private countOf(section: Section): number {
    if (section === 'items') return this.dishes.length
    return section === 'stores' ? this.stores.length : this.orders.cards.length
  }

  show(section: Section): void {
    this.state.chosen = section
  }

  back(): void {
    this.use.navigation.backTo('app.before-home')
  }

  /**
   * The finds hear of the change only once the update has succeeded.
   */
  async mark({ id }: MenuItem): Promise<void> {
    await this.use.favouriteItems.updateMenuItemFavourite(id)
    this.finds.onMark?.()
  }

  less(item: MenuItem): void {
    void this.cart.lessOf(item)
  }

  async goToStore(card: StoreCard): Promise<void> {
    const { orderType, kind: from } = this
    await enterStore(this.use, this.screen.life, card, { orderType, from })
  }

  goToStoreInfo({ id: storeId }: StoreCard): void {
    void this.use.navigation.go('app.store-info', { storeId })
  }

  /**
   * Looked up at each read, so that store, days and taps follow the cart when it moves to another
   * outlet.
   */
  private get basketOutlet() {
    return this.list.outletOf(this.use.cart.state.storeId)
  }
}
