/*
 * Runs the menu screen of one store. The constructor builds the parts for the menu, days, filters,
 * basket and taps, hands this controller to most of them, and then either opens the store or turns
 * people away if the store isn't known. Opening draws the menu first, asks for the rest in the
 * background, and shows notices before a scanned code or a linked dish is followed. The screen can
 * be left during any wait, so later steps check its life before they act. Store data is read
 * through getters and so follows changes in the services.
 */
import { MenuView, type MenuQuestion } from '../catalogue/menu/MenuView'
import { ORDER_TYPE } from '../catalogue/records/orderTypes'
import type { Store } from '../catalogue/records/store'
import type { StoreStatus } from '../catalogue/stores/StoreDetailsService'
import { normaliseStore } from '../catalogue/stores/normaliseStore'
import { within } from '../platform/within'
import { Busy } from '../foundation/screens/Busy'
import { fetchLate } from '../foundation/screens/fetchLate'
import type { Screen } from '../foundation/screens/screen'
import type { Services } from '../foundation/services'
import { whenIdle } from '../foundation/whenIdle'
import { Scanning } from '../customisation/scanning/Scanning'
import { StoreCartCtrl } from './cart/StoreCartCtrl'
import { tellSoldOut } from '../ordering/cart/tellSoldOut'
import { DaysCtrl } from './days/DaysCtrl'
import { FiltersCtrl } from './filters/FiltersCtrl'
import { backFromStore } from './head/backFromStore'
import { statusNotice, unavailable, type StoreNotice } from './head/storeNotices'
import { DishCards } from './items/DishCards'
import { DishTaps } from './items/DishTaps'
import { FreshMenu } from './menu/FreshMenu'
import { firstPart, PartsCtrl } from './parts/PartsCtrl'

/** The menu of one store on a day, and the way from there to the basket. */
export class StoreCtrl {
  /**
   * Picks the price profile in the basket's controller, and makes goToBasket check the minimum
   * before it looks for suggestions.
   */
  readonly kind = 'store'
  readonly storeId: number
  /** The order type doesn't change while people are here. */
  readonly orderType: number
  readonly view: MenuView
  readonly menu: FreshMenu
  readonly days: DaysCtrl
  readonly parts: PartsCtrl
  readonly filters: FiltersCtrl
  readonly cart: StoreCartCtrl
  readonly cards: DishCards
  readonly taps: DishTaps
  readonly scanning: Scanning
  /** Shows one alert about sold-out dishes at a time, so that they don't pile up on a phone that nobody looks at. */
  private readonly telling = new Busy()

  constructor(
    private readonly use: Services,
    private readonly screen: Screen<'app.store'>,
  ) {
    const { life, params } = screen
    // Must be a number, since takeScanned compares it strictly with the id in the pending link.
    this.storeId = Number(params.storeId)
    this.orderType = use.orderType.getOrderType()
    // The order type is copied into the question right here, so it has to be set first. Days,
    // filters and parts are reached through getters, which is why they can be assigned further
    // down.
    this.view = new MenuView(use, questionOf(use, this))
    this.menu = new FreshMenu(use, life, this.storeId)
    this.days = new DaysCtrl(use, life, this)
    this.parts = new PartsCtrl(this, screen.remember(firstPart))
    this.filters = new FiltersCtrl(use, life, this)
    this.cart = new StoreCartCtrl(use, screen, this)
    this.cards = new DishCards(use, life, this)
    this.taps = new DishTaps(use, life, this)
    this.scanning = new Scanning(use, life, {
      store: this.store,
      dishes: this.taps,
      show: (scanned) => this.parts.showScanned(scanned),
    })
    screen.onBack(() => this.back())
    // A constructor can't wait, so both ways run on by themselves. The parts above exist in either
    // case and work with the placeholder store if there is no record.
    if (use.stores.getStore(this.storeId)) void this.open()
    else void this.turnAway()
  }

  /** The store with its latest settings, in the active language. */
  get store(): Store {
    return this.use.stores.getStore(this.storeId) ?? noStore
  }

  get isViewOnly(): boolean {
    return this.use.stores.isViewOnly(this.store)
  }

  get isKiosk(): boolean {
    return this.use.session.state.isKioskTablet
  }

  get showsLoyalty(): boolean {
    return !this.store.pricesHidden && !this.use.display.state.loyaltyHidden && !this.isViewOnly
  }

  /** What people must know before they choose. */
  get banners(): string[] {
    const { currency, paymentProvider, texts } = this.use
    const { bannerMessage, currency: code, minimumOrderAmount, pricesHidden } = this.store
    // A minimum of 0 or none gives a falsy value instead of a text, and the filter below drops it.
    const minimum =
      minimumOrderAmount &&
      texts.t('MINIMUM__VALUE__SPEND_PER_ORDER', { value: currency.format(minimumOrderAmount, code) })
    const trouble =
      !paymentProvider.canCharge &&
      !pricesHidden &&
      !this.isViewOnly &&
      texts.t('YOU_CANT_PAY_HERE_IN_THIS_APP_YET___')
    // The order here is the order on the screen. For example, [false, null, 0, 'Closed on Monday']
    // becomes ['Closed on Monday'].
    return [trouble, this.days.cutOff, minimum, bannerMessage].filter((message) => !!message).map(String)
  }

  back(): void {
    this.use.navigation.backTo(backFromStore(this.use.stores.getStores(), this.orderType))
  }

  goToStoreInfo(): void {
    void this.use.navigation.go('app.store-info', { storeId: this.storeId })
  }

  goToLoyalty(): void {
    void this.use.navigation.go('app.loyalty')
  }

  /**
   * Everything up to the first await runs while the constructor is still at work, so the basket
   * and the menu are started and the scanned code is taken before the screen's first pause.
   */
  private async open(): Promise<void> {
    const { life } = this.screen
    this.use.menus.setOrderPlatform()
    void this.cart.start()
    const menuIsThere = this.menu.start()
    const scanned = this.takeScanned()
    // The menu is drawn before anything else is asked for.
    await new Promise<void>(whenIdle)
    if (life.ended) return
    // Asked now but awaited after the menu and the parts, so that the waits overlap instead of
    // adding up.
    const status = this.askStatus()
    this.askMore()
    if (this.store.sandbox) void this.tell(unavailable)
    await menuIsThere
    // Comes after the menu has arrived, because the parts on offer are read from the view of that
    // menu.
    if (this.orderType === ORDER_TYPE.hospitality && this.store.hasHospitality) await this.offerParts()
    // Awaited so that the notice comes before a dish is opened. The life is checked again
    // afterwards, as people may have left meanwhile.
    await this.tell(statusNotice(await status, this.store, this.orderType))
    if (life.ended) return
    // A scanned code goes before a dish in the link, and the link isn't followed then.
    if (scanned) await this.scanning.follow(scanned)
    else await this.followLink()
  }

  private askMore(): void {
    // Nothing here is awaited. Requests whose errors are swallowed are extras: the menu stays
    // usable without their answers.
    const { actions, customer, menuFilters, menuPlaces, navigation } = this.use
    const { orderType, storeId } = this
    actions.record('access page', { page: 'Store View', storeId, orderType })
    this.cards.start()
    this.taps.prepare()
    navigation.prepare('app.store-basket')
    void customer.retrieve().catch(() => {})
    // The filters keep dishes off the menu, and the start of the app may have missed them.
    void menuFilters.load().catch(() => {})
    if (this.store.preDecidedCollectionPoint)
      void menuPlaces.fetchMenuSubcategoryCollectionPoints(storeId).catch(() => {})
    this.screen.life.every(SOLD_OUT_CHECK, () => this.telling.run(() => tellSoldOut(this.use)))
  }

  /** Takes the code that was scanned in another store and has led here. */
  private takeScanned(): string | undefined {
    const { pendingLink } = this.use
    const { menuItemLevelQrCodes, storeId } = pendingLink.state
    if (storeId !== this.storeId) return undefined
    // Cleared so that the same code isn't followed again on the next visit. With codes ['A', 'B']
    // for store 12, the screen of store 12 gets 'A' and drops 'B', while store 13 returns earlier
    // and leaves them in place.
    pendingLink.set({ storeId: null, menuItemLevelQrCodes: [] })
    return menuItemLevelQrCodes[0]
  }

  /** Opens the dish of a link, but not again when people come back to the menu. */
  private async followLink(): Promise<void> {
    const { mealDealId, menuItemId } = this.screen.params
    if (!menuItemId && !mealDealId) return
    // Both ids are already held in constants, so clearing them from the screen's parameters first
    // loses nothing.
    this.use.navigation.amend({ menuItemId: null, mealDealId: null })
    await this.taps.openLink(this.storeId, { mealDealId, menuItemId })
  }

  private async offerParts(): Promise<void> {
    const menu = { store: this.store, parts: this.view.parts }
    // Without the module, or without a choice, the part that was showing stays.
    const module = await fetchLate(this.use, () => import('./parts/offerParts'))
    const part = await module?.offerParts(this.use, this.screen.life, menu)
    if (part) this.parts.choose(part)
  }

  /** Asks whether the store takes orders, but doesn't wait long: the dish of a link opens only after this. */
  private askStatus(): Promise<StoreStatus | null> {
    const { geolocation, storeDetails } = this.use
    const { latitude, longitude } = geolocation.position
    const asked = storeDetails.getStatus(this.storeId, latitude, longitude)
    // A failed request counts as no answer. The catch is attached at once because open awaits this
    // promise much later, and a rejection before then would go unhandled.
    return within(STATUS_PATIENCE, asked).catch(() => null)
  }

  private async tell(notice: StoreNotice | null): Promise<void> {
    if (notice && !this.screen.life.ended) await this.use.notices.tellProblem(notice.title, notice.message)
  }

  private async turnAway(): Promise<void> {
    const { navigation, notices, texts } = this.use
    await notices.alert(texts.t('THIS_STORE_IS_CURRENTLY_INACTIVE'), texts.title('ERROR'))
    // Replaces this screen in the history, so that going back doesn't lead to a store that can't
    // be shown.
    if (!this.screen.life.ended) await navigation.go('app.before-home', {}, { replace: true })
  }
}

const SOLD_OUT_CHECK = 30_000
const STATUS_PATIENCE = 4_000

/**
 * One object shared by all controllers without a store record, so it must not be changed.
 */
const noStore = normaliseStore({}, 0)

/** What the menu depends on. These are getters, so that it follows each change. */
function questionOf({ chosenPlace, subcategoryLimits }: Services, ctrl: StoreCtrl): MenuQuestion {
  return {
    get store() {
      return ctrl.store
    },
    get now() {
      return ctrl.days.state.now
    },
    get date() {
      return ctrl.days.chosen
    },
    get search() {
      return ctrl.filters.state.search
    },
    get scanned() {
      return ctrl.parts.state.scanned
    },
    get meetingRoomId() {
      return chosenPlace.state.meetingRoomId
    },
    orderType: ctrl.orderType,
    // A limit of 0 means no limit: the service isn't asked, and the subcategory isn't used up.
    // With a limit of 2, the service decides.
    isUsedUp: ({ id, maxNumberItemsAllowedPerBasket: most }) =>
      most > 0 && subcategoryLimits.isSubcategoryMaxItemsReached(id, most),
  }
}
