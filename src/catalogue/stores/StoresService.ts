import { computed, shallowReactive } from 'vue'
import { renew } from '../../foundation/values/copy'
import { dateText } from '../../foundation/values/dateText'
import { ifRefused } from '../../foundation/http/AccountChanged'
import { NoAnswer } from '../../foundation/http/reply'
import { idFilterComparator, toggled } from '../../foundation/values/lists'
import type { Services } from '../../foundation/services'
import { aNumber, listOrNothing, type Reader } from '../../foundation/values/reader'
import { ALWAYS_OPEN_BUILDINGS } from '../../foundation/settings/clients/stores'
import { isJsonString } from '../../foundation/values/text'
import { relabelled } from '../../foundation/texts/relabel'
import type { PrepTimeSlot, Store } from '../records/store'
import { calculateDaysInAdvance } from '../times/daysInAdvance'
import { holidayReOpenDate } from '../times/holidays'
import { storeOpenDetails, type StoreOpenDetails } from '../times/openState'
import { populateAvgTimePerSlot, waitingTimeSlot, type PrepTimeSeries } from '../times/waitingTime'
import { getOpeningHoursStructure, type OpeningHoursDay } from '../times/weekTable'
import { normaliseStore, type ReceivedStore } from './normaliseStore'
import { storeReader } from './storeReader'
import { sortByDistance, sortByOrdinality, sortByRating, type ListedStore } from './storeOrder'

const listReader = listOrNothing(storeReader)

/** Reads the list of stores, which may arrive as text. */
const storesReader: Reader<ReceivedStore[]> = {
  read: (reply, miss) =>
    listReader.read(typeof reply === 'string' && isJsonString(reply) ? JSON.parse(reply) : reply, miss),
}

const translated = ['name', 'description', 'addressLine1', 'addressLine2'] as const

/** Stores that the app has heard of in this run, and which of them the customer likes best. */
export class StoresService {
  private readonly state = shallowReactive({
    /** Stores in the order in which they first came. One that the backend no longer lists stays. */
    stores: [] as readonly Store[],
    favourites: [] as readonly number[],
    knowsFavourites: false,
  })
  private readonly labelled = computed(() => this.state.stores.map(this.inLanguage))

  constructor(private readonly use: Services) {
    use.events.on('userLogOut', () => Object.assign(this.state, { favourites: [], knowsFavourites: false }))
  }

  /**
   * Asks the backend for all stores. Rejects when nobody answers and none are kept: that doesn't mean that there are
   * none.
   */
  async list(): Promise<Store[]> {
    const address = `${this.use.build.getServerUrl()}/store/listV2`
    const reply = await this.use.http.cached(address, storesReader, { plainCache: true })
    return this.file(reply ?? (await Promise.reject(new NoAnswer())))
  }

  /** The store with its latest settings; null when the backend doesn't know it. */
  async retrieveStore(storeId: number | string): Promise<Store | null> {
    const address = `${this.use.build.getServerUrl()}/store/retrieve`
    const reply = await this.use.http.post<unknown>(address, { storeId })
    return this.file(storesReader.read([reply]) ?? [])[0] ?? null
  }

  /** Stores that people see in the customer's building; without a building, all. */
  getStores(): Store[] {
    const building = this.use.buildings.getBuildingId()
    return this.labelled.value.filter(
      (store) => store.live === true && (building === null || store.buildingIdList?.includes(building)),
    )
  }

  /** The first store of the site: outside any store, its currency, country and accounts count. Null: there are none. */
  get siteStore(): Store | null {
    return this.getStores()[0] ?? null
  }

  get siteCurrency(): string {
    return this.siteStore?.currency || 'gbp'
  }

  /** A store of any building, live or not. */
  getStore(storeId: number | string | null | undefined): Store | undefined {
    return this.labelled.value.find((store) => idFilterComparator(store.id, storeId))
  }

  /** Whether a store only shows its menu, and people order elsewhere. */
  isViewOnly(store: Pick<Store, 'hasViewOnly'> | undefined): boolean {
    return this.use.build.state.viewOnly || !!store?.hasViewOnly
  }

  async getFavourites(): Promise<readonly number[]> {
    const answer = this.use.accountBackend.cached('/store/getFavourites', listOrNothing(aNumber))
    const known = await ifRefused(answer, () => (this.state.favourites = []))
    this.state.favourites = known ?? []
    this.state.knowsFavourites ||= !!known
    return this.state.favourites
  }

  /** True once the backend, or the phone's stored copy, has named the favourites. */
  get knowsFavourites(): boolean {
    return this.state.knowsFavourites
  }

  /** Marks a store, or takes its mark away. Rejects unless the backend agrees. */
  async updateFavourite(store: Pick<Store, 'id'>): Promise<void> {
    const favourite = !this.isStoreFavourite(store)
    const reply = await this.use.accountBackend.post('/store/updateFavourite', {
      storeId: store.id,
      favourite,
    })
    if (!reply) await Promise.reject(reply)
    this.state.favourites = toggled(this.state.favourites, store.id, favourite)
  }

  readonly isStoreFavourite = (store: ListedStore): boolean =>
    this.state.favourites.some((id) => id === store.id)

  sortByOrdinality<Entry extends ListedStore>(list: readonly Entry[]): Entry[] {
    return sortByOrdinality(list, this.isStoreFavourite)
  }

  sortByRating<Entry extends ListedStore>(list: readonly Entry[]): Entry[] {
    return sortByRating(list, this.isStoreFavourite)
  }

  sortByDistance<Entry extends ListedStore>(list: readonly Entry[], latitude: number, longitude: number) {
    return sortByDistance(list, this.isStoreFavourite, latitude, longitude)
  }

  getOpeningHoursStructure(store: Store, now = new Date()): OpeningHoursDay[] {
    const translate = (key: string) => this.use.texts.lookUp(key)
    return getOpeningHoursStructure(store, now, { translate, timeFormat: this.timeFormat })
  }

  storeOpenDetails(
    table: readonly OpeningHoursDay[],
    buildingId: number,
    now = new Date(),
  ): StoreOpenDetails {
    const alwaysOpen = ALWAYS_OPEN_BUILDINGS[this.use.build.settings.partnerId]
    if (alwaysOpen?.includes(buildingId)) return { isOpen: true, reOpenTime: '' }
    return storeOpenDetails(table, now, this.timeFormat)
  }

  /** Day on which a store opens again whose holidays reach further than its week table; empty when it has none. */
  calculateHolidayReOpenTime(store: Store): string {
    const date = holidayReOpenDate(store, new Date())
    return date ? dateText(date, 'EEE dd MMM', this.use.texts.state.language) : ''
  }

  calculateDaysInAdvance(from: Date, days: number, store: Store): number {
    return calculateDaysInAdvance(from, days, store)
  }

  getAvgTime(store: Store, now = new Date()): PrepTimeSlot | null {
    return waitingTimeSlot(store, now)
  }

  populateAvgTimePerSlot(store: Store): PrepTimeSeries {
    return populateAvgTimePerSlot(store, new Date())
  }

  private get timeFormat() {
    return this.use.build.state.timeFormat
  }

  private readonly inLanguage = (store: Store): Store =>
    relabelled(store, this.use.texts.state.language, translated)

  private file(received: ReceivedStore[]): Store[] {
    const { partnerId } = this.use.build.settings
    const stores = received.map((store) => normaliseStore(store, partnerId))
    const directory = new Map(this.state.stores.map((store) => [store.id, store]))
    for (const store of stores) directory.set(store.id, store)
    this.state.stores = renew(this.state.stores, [...directory.values()])
    return stores.map(this.inLanguage)
  }
}
