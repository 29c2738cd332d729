import { reactive } from 'vue'
import type { Building } from '../../buildings/building'
import { findPlace, findPlaceIfAllowed } from '../../buildings/findPlace'
import { PATIENCE } from '../../foundation/ConnectionService'
import { handleInput } from '../../foundation/http/handleInput'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import type { TextKey } from '../../foundation/texts/keys'
import { suggestionsOf, type Suggestion } from './suggestions'

interface State {
  searchedBuilding: string
  allBuildings: readonly Suggestion[]
  searchedSelectedBuilding: Suggestion | null
  /** True: an answer to the typed text is on its way. */
  searching: boolean
  /** True: the person waits for the sites near the phone. */
  locating: boolean
  /** Why the answer to the typed text is late, or doesn't come at all. */
  trouble: TextKey | null
}

const TYPING_PAUSE = 500
const SHORTEST_SEARCH = 3

/** The text as the backend is asked for it. */
const searchOf = (text: string) => handleInput(text.toLowerCase()).trim()

/** Finds sites by the typed text, or near the phone. Only the answer to the latest question counts. */
export class SiteFinder {
  readonly state = reactive<State>({
    searchedBuilding: '',
    allBuildings: [],
    searchedSelectedBuilding: null,
    searching: false,
    locating: false,
    trouble: null,
  })
  private stopWaiting = () => {}

  /** `mayAsk`: resolves once there is an account with which to ask the backend. False: there is none. */
  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    private readonly mayAsk: () => Promise<boolean>,
  ) {}

  get noMatches(): boolean {
    const { allBuildings, searchedBuilding, searching, trouble } = this.state
    const isDone = !searching && !trouble && searchOf(searchedBuilding).length >= SHORTEST_SEARCH
    return isDone && !allBuildings.length
  }

  /** Takes each change of the search field, and asks once the person pauses. */
  type(text: string): void {
    const isFirstLetter = !this.state.searchedBuilding
    this.show(text)
    this.state.searching = searchOf(text).length >= SHORTEST_SEARCH
    // While people type on, the sites found so far stay. Those near the phone go with the first letter.
    if (!this.state.searching || isFirstLetter) this.state.allBuildings = []
    if (this.state.searching)
      this.stopWaiting = this.life.after(TYPING_PAUSE, () => void this.getBuildingSuggestions())
  }

  pick(site: Suggestion): void {
    this.show(site.name, site)
  }

  searchAgain(): void {
    this.show(this.state.searchedBuilding)
    void this.getBuildingSuggestions()
  }

  /**
   * Shows the sites near the phone, unless the person types or picks something meanwhile. False: there are none.
   * `wanted`: the person has asked for them, and can be asked for permission.
   */
  async suggestNearby(wanted: boolean): Promise<boolean> {
    const { buildingSearch, geolocation } = this.use
    const isCurrent = this.life.ask('place')
    this.state.locating = wanted
    try {
      const isKnown = wanted ? await findPlace(this.use, isCurrent) : await findPlaceIfAllowed(this.use)
      if (!isKnown || !(await this.mayAsk())) return true
      const found = await buildingSearch.listBuildingsByLocation(
        geolocation.getCurrentLatitude(),
        geolocation.getCurrentLongitude(),
      )
      if (!isCurrent()) return true
      if (found.length) {
        this.show('')
        this.suggest(found, null)
      }
      return found.length > 0
    } catch (error) {
      if (isCurrent()) throw error
      return true
    } finally {
      if (isCurrent()) this.state.locating = false
    }
  }

  /** Puts a text into the search field. Answers to earlier questions no longer count. */
  private show(text: string, searchedSelectedBuilding: Suggestion | null = null): void {
    this.stopWaiting()
    this.life.ask('sites')
    this.life.ask('place')
    const nothingAsked = { searching: false, locating: false, trouble: null }
    Object.assign(this.state, { searchedBuilding: text, searchedSelectedBuilding, ...nothingAsked })
  }

  private async getBuildingSuggestions(): Promise<void> {
    const { state, use } = this
    const search = searchOf(state.searchedBuilding)
    const isCurrent = this.life.ask('sites')
    state.searching = true
    this.stopWaiting = this.life.after(PATIENCE, () => (state.trouble = 'SLOW_INTERNET_CONNECTION'))
    const found = await this.mayAsk()
      .then((may) => (may ? use.buildingSearch.listBuildingsByName(search) : null))
      .catch(() => null)
    if (!isCurrent()) return
    this.stopWaiting()
    // The text as it was sent: requests clean their texts themselves, too.
    this.suggest(found ?? [], handleInput(search))
    const failure = use.platform.network.isOnline() ? 'AN_UNKNOWN_ERROR_OCCURRED' : 'NO_NETWORK_CONNECTIVITY'
    Object.assign(state, { searching: false, trouble: found ? null : failure })
  }

  private suggest(found: readonly Partial<Building>[], search: string | null): void {
    this.state.allBuildings = suggestionsOf(found, search, this.use.images.imgUrl)
  }
}
