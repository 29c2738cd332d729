import { reactive } from 'vue'
import { placeOfPhone } from '../../buildings/findPlace'
import { Busy } from '../../foundation/screens/Busy'
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'
import type { FoundAddress, MapMarker, MapView, Position, SuggestedPlace } from '../../platform/platform'
import { CentreAddress } from './CentreAddress'
import { pickedAddress } from './pickedAddress'

/** Milliseconds in which a suggestion can still be tapped after the search has lost the focus. */
const AFTER_THE_SEARCH = 500
/** Milliseconds of rest in typing before the map service is asked. */
const WHILE_TYPING = 250

interface State {
  map: 'coming' | 'ready' | 'missing'
  searchText: string
  searching: boolean
  suggestions: SuggestedPlace[]
  location: 'idle' | 'searching' | 'located'
}

/** Finds a new address by its name, or by moving the map. Couriers go to the centre of the map. */
export class NewAddressCtrl {
  readonly state = reactive<State>({
    map: 'coming',
    searchText: '',
    searching: false,
    suggestions: [],
    location: 'idle',
  })
  /** Busy while the address of the confirmed place is awaited. */
  readonly busy = new Busy()
  private map: MapView | null = null
  private marker: MapMarker | null = null
  private placeChosen = false
  private readonly address: CentreAddress

  constructor(
    private readonly use: Services,
    private readonly screen: Screen<'app.new-address'>,
  ) {
    const { actions, navigation } = use
    this.address = new CentreAddress(
      use,
      screen.life,
      () => this.map!.centre,
      (found) => this.pick(found),
    )
    actions.record('access page', { page: 'New Address' })
    screen.onBack(() => navigation.backOrHome())
  }

  async openMap(element: HTMLElement): Promise<void> {
    const { life } = this.screen
    this.state.map = 'coming'
    const look = { centre: startingPoint(this.use), zoom: 16, choice: true }
    const map = await this.use.platform.maps.draw(element, look).catch(() => null)
    this.state.map = map ? 'ready' : 'missing'
    if (!map) return
    life.onEnd(() => map.remove())
    if (life.ended) return
    this.map = map
    this.marker = map.addMarker(map.centre)
    map.onMove(
      () => this.marker?.moveTo(map.centre),
      () => {
        this.state.location = 'idle'
        this.address.lookUpSoon()
      },
    )
    // The map may come only after somebody has begun to type.
    if (this.state.searching) this.search(this.state.searchText)
    else this.address.lookUp()
  }

  startSearch(): void {
    // An address that is still awaited would overwrite what is being typed.
    this.address.forget()
    Object.assign(this.state, { searching: true, searchText: '', location: 'idle' })
    this.placeChosen = false
  }

  search(text: string): void {
    const { life } = this.screen
    const isLast = life.ask('search')
    this.state.searchText = text
    life.after(WHILE_TYPING, async () => {
      if (!isLast()) return
      const found = await this.suggest(text)
      if (isLast()) this.state.suggestions = found
    })
  }

  /** Shows the address of the map's centre again, unless a suggestion was chosen. */
  endSearch(): void {
    this.state.searching = false
    this.screen.life.after(AFTER_THE_SEARCH, () => {
      if (this.placeChosen || !this.map) return
      this.state.suggestions = []
      this.address.lookUpSoon()
    })
  }

  /** Without `suggestion`, takes the first one for the typed text. The list may still belong to fewer letters. */
  choose(suggestion?: SuggestedPlace): void {
    if (!this.map) return
    this.screen.life.ask('search')
    Object.assign(this.state, { searching: false, suggestions: [] })
    this.placeChosen = true
    this.address.follow(async (isLast) =>
      this.goTo(isLast, suggestion ?? (await this.suggest(this.state.searchText))[0]),
    )
    this.use.notices.hideKeyboard()
  }

  async locate(): Promise<void> {
    if (this.state.location === 'searching') return
    this.state.location = 'searching'
    const position = await placeOfPhone(this.use)
    // People who have moved the map or begun to search meanwhile want another place.
    if (this.state.location !== 'searching') return
    this.state.location = position ? 'located' : 'idle'
    if (!position || !this.map || this.screen.life.ended) return
    this.map.moveTo(position)
    this.marker?.moveTo(position)
    this.address.lookUp()
  }

  /** Goes on with the centre of the map, once its address is known. */
  async confirmLocation(): Promise<void> {
    const { map } = this
    if (!map) return
    await this.busy.run(async () => {
      await this.address.settled()
      if (this.screen.life.ended) return
      this.use.addresses.setLocation(map.centre)
      await this.use.navigation.go('app.confirm-address')
    })
  }

  private async suggest(text: string): Promise<SuggestedPlace[]> {
    const { geocoder } = this.use.platform
    return this.map && text.trim() ? geocoder.suggest(text, this.map.area).catch(() => []) : []
  }

  /** Moves the map to the place. False: the map service can't say where that is. */
  private async goTo(isLast: () => boolean, suggestion?: SuggestedPlace): Promise<boolean> {
    const place = await suggestion?.find().catch(() => null)
    if (!isLast() || !this.map) return false
    if (!place?.position) {
      this.placeChosen = false
      const name = place?.name ?? suggestion?.text ?? this.state.searchText
      void this.use.notices.alert(this.use.texts.t('NO_DETAILS_AVAILABLE_FOR__NAME_', { name }))
      return false
    }
    if (place.area) this.map.fit(place.area)
    else this.map.moveTo(place.position, 17)
    this.marker?.moveTo(place.position)
    this.pick(place)
    return true
  }

  private pick(found: FoundAddress): void {
    this.state.searchText = found.formattedAddress
    this.use.addresses.pick(pickedAddress(found))
  }
}

/** The phone's last known place, else the customer's site. */
function startingPoint({ buildings, geolocation }: Services): Position {
  const { topLeftLatitude: latitude, topLeftLongitude: longitude } = buildings.getCurrentBuilding()
  const isKnown = !geolocation.defaultLocationFallback
  return isKnown || !latitude || !longitude ? geolocation.position : { latitude, longitude }
}
