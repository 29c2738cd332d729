/*
 * Drives the list of stores at the customer's site and turns a tap on a card into the next step.
 * `decideEntry` names that step and `goToStore` carries it out; for a closed store it asks first,
 * and a yes runs `goToStore` a second time. The search window shares the filter record of the same
 * `StoreList` that the filters work on, and a finished search leads on to the favourites screen.
 */
import { reactive } from 'vue'
import { Busy } from '../../foundation/screens/busy'
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'
import { closedQuestion, decideEntry } from './decideEntry'
import { FavouriteStores } from './FavouriteStores'
import { openStoreSearch, type StoreSearch } from './search/openStoreSearch'
import { RecentSearches, type RecentSearch } from './search/recentSearches'
import type { StoreCard } from './storeCards'
import { StoreFilterCtrl } from './StoreFilterCtrl'
import { StoreList } from './StoreList'

/** Further down, the way back to the top is offered. */
const SCROLLED = 50

/** The stores of the customer's site, for the order type that the screen before has chosen. */
export class HomeCtrl {
  readonly state = reactive({
    showBackToTop: false,
  })
  readonly list: StoreList
  readonly filters: StoreFilterCtrl
  readonly favourites: FavouriteStores
  private readonly searches: RecentSearches
  private recentSearches: readonly RecentSearch[] = []
  private readonly asking = new Busy()

  constructor(
    private readonly use: Services,
    private readonly screen: Screen<'app.home'>,
  ) {
    const { actions, buildings, chosenPlace, customer, orderType, platform } = use
    const { life } = screen
    // The order type is read once, here. The list has to exist before the filters, which are built
    // on it.
    this.list = new StoreList(use, orderType.getOrderType())
    this.filters = new StoreFilterCtrl(use, life, this.list)
    this.favourites = new FavouriteStores(use, life)
    // Without a loaded customer or a chosen building, the id 0 takes its place.
    this.searches = new RecentSearches(use, customer.load()?.id ?? 0, buildings.getBuildingId() ?? 0)
    chosenPlace.choose()
    actions.record('access page', { page: 'Home' })
    screen.onBack(() => this.back())
    // What `onResume` returns goes to `onEnd`, so the refreshing on return to the app ends with
    // the screen.
    life.onEnd(platform.lifecycle.onResume(() => this.list.refresh()))
    // Nothing waits for this read: a search window opened before it is done offers no recent
    // searches.
    void this.searches.read().then((searches) => (this.recentSearches = searches))
  }

  get site(): string {
    return this.use.buildings.getCurrentBuilding().name ?? ''
  }

  get title(): string {
    return this.use.texts.t(this.list.state.openNow ? 'OUTLETS_CURRENTLY_OPEN' : 'NEARBY_OUTLETS')
  }

  /** With one store, or none, there is nothing to choose. */
  get showsFilters(): boolean {
    // Both conditions must hold: two stores without any order method to choose from still show no
    // filters.
    return this.list.allApplicableStoresCount > 1 && this.list.choices.value.orderMethods.length > 0
  }

  back(): void {
    void this.use.navigation.go('app.before-home')
  }

  async goToStore(card: StoreCard, knowsItIsClosed = false): Promise<void> {
    const { chosenPlace, navigation, notices, texts } = this.use
    const { id: storeId } = card
    const { orderType } = this.list
    const { offline, orderingIsAllowed } = this
    const context = { orderType, from: 'list', offline, orderingIsAllowed, knowsItIsClosed } as const
    const entry = decideEntry(card, context)
    // The meeting room of the card has to be set before the page opens. The other entries leave
    // the chosen place as it was.
    if (entry === 'scan' || entry === 'menu') chosenPlace.choose(card.meetingRoomId)

    // Whatever entry is not named in this chain ends in the alert that ordering is not allowed.
    if (entry === 'askClosed') await this.askClosed(card)
    else if (entry === 'scan') await navigation.go('app.scan', { storeId })
    else if (entry === 'menu') await navigation.go('app.store', { storeId })
    else if (entry === 'fridge') await navigation.go('app.selecta-scanner', { storeId })
    else if (entry === 'unstaffed') notices.toast(texts.t('THIS_FEATURE_WILL_BE_COMING_SOON'))
    else if (entry === 'offline') notices.toast(texts.t('THIS_FEATURE_IS_NOT_AVAILABLE_IN_OFFLINE_MODE'))
    else void notices.alert(texts.t('PLEASE_SIGN_UP_TO_MAKE_AN_ORDER'), texts.t('ORDERING_NOT_ALLOWED'))
  }

  goToStoreInfo({ id: storeId }: StoreCard): void {
    void this.use.navigation.go('app.store-info', { storeId })
  }

  async toggleSearchBarVisibility(): Promise<void> {
    const { searchFilter } = this.list
    // The window wants the newest first, so the stored order is turned round: soup, then pizza
    // becomes pizza, then soup. `toReversed` copies, which leaves the field as it is.
    const recent = this.recentSearches.map(({ searchString }) => searchString).toReversed()
    const search = await this.screen.life.openOne(() => openStoreSearch(this.use, { searchFilter, recent }))
    // A word that nobody sees any more must not hide stores.
    searchFilter.value = ''
    if (search) this.getResultsFromSearchText(search)
  }

  scrollEvent(top: number): void {
    // Exactly 50 doesn't count yet; 51 does.
    this.state.showBackToTop = top > SCROLLED
  }

  private get offline(): boolean {
    return this.use.connection.isOffline
  }

  /** Guests may only look around, unless their site lets them order. */
  private get orderingIsAllowed(): boolean {
    const { buildings, session } = this.use
    // A signed-in customer passes at once. For a guest the building's flag decides, and a missing
    // flag means no.
    return !session.state.anonymousLogin || !!buildings.getCurrentBuilding().allowMobileGuestOrder
  }

  private async askClosed(card: StoreCard): Promise<void> {
    const { platform, texts } = this.use
    const { title, offer, enter } = closedQuestion(card, this.list.orderType)
    const closed = texts.t('_PLACE__IS_CURRENTLY_CLOSED_FOR_IMMEDIATE_PICKUP', { place: card.name })
    // Each of the two sentences gets its own full stop from the texts before a space joins them.
    const question = {
      title: texts.t(title),
      message: [closed, texts.t(offer)].map((sentence) => sentence + texts.t('PERIOD')).join(' '),
      buttons: [
        { text: texts.t('CANCEL'), answer: false, role: 'cancel' as const },
        { text: texts.t(enter), answer: true },
      ],
    }
    const enters = await this.asking.run(() => platform.dialogs.alert(question))
    // The screen may have ended while the question was open, and a late yes must not navigate from
    // there. `true` tells `decideEntry` that the customer knows the store is closed.
    if (enters && !this.screen.life.ended) await this.goToStore(card, true)
  }

  /** The favourites screen shows what the site has of it. */
  private getResultsFromSearchText({ text, typed }: StoreSearch): void {
    const { events, navigation } = this.use
    // Only typed words are remembered. If saving fails, the search still goes ahead.
    if (typed) this.searches.add(text).catch(() => {})
    events.emit('cartOutdated', 'search')
    // Typed text is put in lower case, so "Soup" searches for "soup"; text taken from a list goes
    // on exactly as listed.
    void navigation.go('app.favourites', { searchString: typed ? text.toLowerCase() : text })
  }
}
