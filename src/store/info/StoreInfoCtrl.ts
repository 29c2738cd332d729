/*
 * Gathers what the info screen shows of one store. The constructor starts `load`, which asks for
 * the status, the way there and, if need be, the store itself. The getters work from whatever has
 * arrived so far and give empty values until then, so the screen can show at once and fill up
 * later.
 */
import { shallowReactive } from 'vue'
import type { Store } from '../../catalogue/records/store'
import type { StoreStatus, TravelStatus } from '../../catalogue/stores/StoreDetailsService'
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'
import { ukPhoneBeautifier } from '../../foundation/values/text'
import { openingHours, type DayRow } from './openingHours'
import { storePicture } from './storePicture'
import { unknownTravel, travelFacts } from './travelFacts'

/** What people want to know about a store before they go there. */
export class StoreInfoCtrl {
  readonly state = shallowReactive({
    status: null as StoreStatus | null,
    travel: null as TravelStatus | null,
    /** True: the backend has been asked for a store that the app doesn't know. */
    isSought: false,
  })
  /**
   * Counts from Sunday as 0.
   */
  readonly today = new Date().getDay()
  private readonly storeId: number

  constructor(
    private readonly use: Services,
    private readonly screen: Screen<'app.store-info'>,
  ) {
    this.storeId = Number(screen.params.storeId)
    use.actions.record('access page', { page: 'Store Info' })
    screen.onBack(() => this.back())
    void this.load()
  }

  get store(): Store | undefined {
    // Looked up on each read instead of being kept, so that a store which `load` fetches later is
    // found as well.
    return this.use.stores.getStore(this.storeId)
  }

  get picture(): string {
    const { images, texts } = this.use
    return images.ofStore(this.store ? storePicture(this.store, texts.state.language) : '')
  }

  get address(): readonly string[] {
    const { addressLine1, addressLine2, postcode } = this.store ?? {}
    return [addressLine1, addressLine2, postcode].filter((line) => !!line) as string[]
  }

  get description(): string {
    const { description, name } = this.store ?? {}
    // A description that merely repeats the name is left out.
    return description && description !== name ? description : ''
  }

  /** Whether the store is open. Without an answer, its own opening hours tell. */
  get isOpen(): boolean {
    const { stores } = this.use
    if (!this.store) return false
    // Uses `??`, so that an answer of false counts as closed. Only a missing answer falls back to
    // the opening hours.
    return this.state.status?.open ?? stores.storeOpenDetails(this.week, this.store.buildingId).isOpen
  }

  get travelFacts(): readonly string[] {
    const { geolocation, texts } = this.use
    // Comes first because `load` doesn't ask for the way in this case, so `travel` would stay
    // null.
    if (geolocation.defaultLocationFallback) return unknownTravel(texts)
    return this.state.travel ? travelFacts(this.state.travel, texts) : []
  }

  get hours(): readonly DayRow[] {
    const { build, texts } = this.use
    const { timeFormat } = build.state
    if (!this.store) return []
    return openingHours(this.store, this.week, { timeFormat, translate: (key) => texts.lookUp(key) })
  }

  get contacts(): readonly string[] {
    const { country, managerEmail, phone } = this.store ?? {}
    // Only British numbers are reformatted; others show as they are stored.
    const number = phone && country === 'GB' ? ukPhoneBeautifier(phone) : phone
    return [number, managerEmail].filter((contact) => !!contact) as string[]
  }

  get website(): string {
    // Uses `||`, so an empty website also gives way to the partner's. Without a store the result
    // is empty, whatever the partner has.
    return (this.store && (this.store.website || this.use.partner.load()?.website)) || ''
  }

  loadUrl(): void {
    this.use.notices.openLink(this.website)
  }

  back(): void {
    this.use.navigation.backOrHome()
  }

  private get week() {
    return this.store ? this.use.stores.getOpeningHoursStructure(this.store) : []
  }

  private async load(): Promise<void> {
    const { geolocation, storeDetails, stores } = this.use
    const { latitude, longitude } = geolocation.position
    const { state, storeId } = this
    // Drops answers that arrive after the screen has ended, and swallows failures. A request that
    // fails leaves its part of the state at null, which the getters can handle.
    const keep = <Answer>(ask: Promise<Answer>, take: (answer: Answer) => void) =>
      ask.then((answer) => this.screen.life.ended || take(answer)).catch(() => {})
    // Not awaited, so a slow status holds up neither the way there nor the search for the store.
    void keep(storeDetails.getStatus(storeId, latitude, longitude), (status) => (state.status = status))
    if (!geolocation.defaultLocationFallback)
      void keep(storeDetails.getTravelStatus(storeId, latitude, longitude), (way) => (state.travel = way))
    // The failure is caught here so that the next line runs in any case. Otherwise a store that
    // can't be fetched would look as if it were still being sought.
    if (!this.store) await stores.retrieveStore(storeId).catch(() => null)
    // Also set when the store was known from the start. Together with a missing `store` it means
    // that the search has ended without a result.
    state.isSought = true
  }
}
