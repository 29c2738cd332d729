import { reactive } from 'vue'
import { openLate } from '../foundation/screens/fetchLate'
import type { Screen } from '../foundation/screens/screen'
import type { Services } from '../foundation/services'
import { enterStore } from './enterStore'
import type { StoreSearch } from './search/SearchField'
import { RecentSearches, type RecentSearch } from './search/RecentSearches'
import type { StoreCard } from './storeCards'
import { StoreFilterCtrl } from './StoreFilterCtrl'
import { noFilters, StoreList } from './StoreList'

/** Pixels of scrolling after which a button leads back to the top. */
const SCROLLED = 50

/** The stores of the customer's site, for the order type that the screen before has chosen. */
export class HomeCtrl {
  readonly state = reactive({
    showBackToTop: false,
  })
  readonly list: StoreList
  readonly filters: StoreFilterCtrl
  private readonly searches: RecentSearches
  private recentSearches: readonly RecentSearch[] = []

  constructor(
    private readonly use: Services,
    private readonly screen: Screen<'app.home'>,
  ) {
    const { actions, buildings, chosenPlace, customer, orderType, platform } = use
    const { life } = screen
    // A store may change the order type. People who come back find the list that they left.
    const { filters, type } = screen.remember(() => ({
      filters: noFilters(),
      type: orderType.getOrderType(),
    }))
    orderType.setOrderType(type)
    // The search for the phone has ended with the screen.
    if (filters.order === 'seeking') filters.order = 'usual'
    this.list = new StoreList(use, type, filters)
    this.filters = new StoreFilterCtrl(use, life, this.list)
    this.searches = new RecentSearches(use, customer.load()?.id ?? 0, buildings.getBuildingId() ?? 0)
    chosenPlace.choose()
    actions.record('access page', { page: 'Home' })
    screen.onBack(() => this.back())
    life.onEnd(platform.lifecycle.onResume(() => this.list.refresh()))
    void this.searches.read().then((searches) => (this.recentSearches = searches))
  }

  get site(): string {
    return this.use.buildings.getCurrentBuilding().name ?? ''
  }

  get title(): string {
    return this.use.texts.t(this.list.state.openNow ? 'OUTLETS_CURRENTLY_OPEN' : 'NEARBY_OUTLETS')
  }

  /** Whether the filters show. With one store, or none, there is nothing to choose. */
  get showsFilters(): boolean {
    return this.list.allApplicableStoresCount > 1 && this.list.choices.value.orderMethods.length > 0
  }

  back(): void {
    this.use.navigation.backTo('app.before-home')
  }

  async goToStore(card: StoreCard): Promise<void> {
    await enterStore(this.use, this.screen.life, card, { orderType: this.list.orderType, from: 'list' })
  }

  goToStoreInfo({ id: storeId }: StoreCard): void {
    void this.use.navigation.go('app.store-info', { storeId })
  }

  async toggleSearchBarVisibility(): Promise<void> {
    const { searchFilter } = this.list
    const { navigation, search: matcher } = this.use
    // Loads what shows the results while people type.
    navigation.prepare('app.favourites')
    void matcher.prepare()
    const recent = this.recentSearches.map(({ searchString }) => searchString).toReversed()
    const window = () => import('./search/StoreSearchWindow.vue')
    const onSearch = (search: StoreSearch) => this.getResultsFromSearchText(search)
    await openLate(this.use, this.screen.life, window, { searchFilter, recent, onSearch }, { full: true })
    // The field is gone, so its text must not hide stores any more.
    searchFilter.value = ''
  }

  scrollEvent(top: number): void {
    this.state.showBackToTop = top > SCROLLED
  }

  /** Leads to the favourites screen, which shows what the site has of the searched food. */
  private getResultsFromSearchText({ text, typed }: StoreSearch): void {
    const { events, navigation } = this.use
    if (typed) this.searches.add(text).catch(() => {})
    events.emit('cartOutdated', 'search')
    void navigation.go('app.favourites', { searchString: typed ? text.toLowerCase() : text })
  }
}
