import { computed, reactive, ref, shallowRef } from 'vue'
import type { Store } from '../catalogue/records/store'
import type { Services } from '../foundation/services'
import { DOWNLOAD_STATE } from '../foundation/settings/catalogue'
import type { TextKey } from '../foundation/texts/keys'
import { whenIdle } from '../foundation/whenIdle'
import type { Position } from '../platform/platform'
import { arrangeCards } from './arrangeCards'
import { filterChoices } from './filterChoices'
import { labelsOnMenu } from './labelsOnMenu'
import { cardsOf, storesFor } from './siteStores'
import type { StoreCard } from './storeCards'
import { passesFilters, type StoreFilters } from './storeFilters'

/** The most stores whose menus are read before the list shows. Reading more takes long, and is done later. */
const FEW = 20

interface ListState extends Omit<StoreFilters, 'text' | 'dietary'> {
  openNow: boolean
  /** `Position`: the place from which distances count; `seeking` until it is found. */
  order: 'usual' | 'rating' | 'seeking' | Position
}

export const noFilters = () =>
  reactive<ListState>({
    minimumRating: 0,
    orderMethod: '',
    locations: [],
    openNow: false,
    order: 'usual',
  })

/** The stores of the customer's site that serve an order type, as the person has narrowed and sorted them. */
export class StoreList {
  /** What the search field holds. */
  readonly searchFilter = reactive({ value: '' })
  /** The time for which opening states and waits are worked out. */
  private readonly builtAt = shallowRef(new Date())
  private readonly menusMayBeRead = ref(false)

  private readonly stores = computed(() => storesFor(this.use, this.orderType, this.builtAt.value))

  private readonly cards = computed(() => {
    const cardsNow = (store: Store) => cardsOf(this.use, store, this.orderType, this.builtAt.value)
    return new Map(this.stores.value.map((store) => [store.id, cardsNow(store)]))
  })

  /** The labels on the menus that have come. Null: none has, or they may not be read yet. */
  private readonly labels = computed(() => {
    const { menuFilters, menus } = this.use
    if (!this.menusMayBeRead.value && !menuFilters.getChosenDietaryLabels().length) return null
    const known = this.stores.value.filter(({ id }) => menus.getMenusBuiltForStore(id))
    return known.length ? new Map(known.map(({ id }) => [id, labelsOnMenu(menus.getStoreMenu(id))])) : null
  })

  readonly choices = computed(() =>
    filterChoices(this.stores.value, {
      labels: this.labels.value && [...this.labels.value.values()],
      cuisineLabels: this.use.nutrition.getCuisineLabels(),
      dietaryLabels: this.use.nutrition.getDietaryLabels(),
      translate: this.translate,
    }),
  )

  readonly lists = computed(() => {
    const { openNow, order } = this.state
    const cards = this.stores.value
      .filter((store) => this.passes(store))
      .flatMap((store) => this.cards.value.get(store.id)!)
      .filter(({ isStoreOpen }) => isStoreOpen || !openNow)
    return arrangeCards(cards, (list) => this.sorted(list), typeof order === 'object')
  })

  constructor(
    private readonly use: Services,
    readonly orderType: number,
    readonly state: ListState,
  ) {
    if (this.stores.value.length <= FEW) this.menusMayBeRead.value = true
    else whenIdle(() => (this.menusMayBeRead.value = true))
  }

  /** The number of all cards, whatever the filters say. */
  get allApplicableStoresCount(): number {
    return [...this.cards.value.values()].flat().length
  }

  get isUsingFilter(): boolean {
    const { minimumRating, orderMethod, locations } = this.state
    const { menuFilters } = this.use
    const labels = [...menuFilters.getChosenDietaryLabels(), ...menuFilters.getChosenCuisineLabels()]
    return minimumRating > 0 || orderMethod !== '' || locations.length > 0 || labels.length > 0
  }

  /** Whether menus are still to come that may fit the chosen diet. */
  get isWaitingForMenus(): boolean {
    const { menuFilters, menus } = this.use
    const isComing = ({ id }: Store) => menus.getMenuDataLoadedForStore(id) === DOWNLOAD_STATE.IN_PROGRESS
    return menuFilters.getChosenDietaryLabels().length > 0 && this.stores.value.some(isComing)
  }

  refresh(): void {
    this.builtAt.value = new Date()
  }

  private passes(store: Store): boolean {
    const { menuFilters, search } = this.use
    const dietary = menuFilters.getChosenDietaryLabels()
    return passesFilters(
      store,
      { ...this.state, text: this.searchFilter.value, dietary },
      {
        dietaryIds: (dietary.length && this.labels.value?.get(store.id)?.dietaryIds) || [],
        matches: (text, name) => search.search(text, [name]),
        translate: this.translate,
      },
    )
  }

  private sorted(list: readonly StoreCard[]): StoreCard[] {
    const { stores } = this.use
    const { order } = this.state
    if (order === 'rating') return stores.sortByRating(list)
    if (typeof order === 'object') return stores.sortByDistance(list, order.latitude, order.longitude)
    return stores.sortByOrdinality(list)
  }

  private readonly translate = (key: TextKey): string => this.use.texts.t(key)
}
