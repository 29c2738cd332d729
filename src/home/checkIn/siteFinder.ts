import { reactive } from 'vue'
import type { Building } from '../../buildings/building'
import { handleInput } from '../../foundation/http/handleInput'
import type { Lifetime } from '../../foundation/lifetime'
import type { Services } from '../../foundation/services'
import { suggestionsOf, type Suggestion } from './suggestions'

type Uses = Pick<Services, 'buildingSearch' | 'geolocation' | 'images'>

const TYPING_PAUSE = 500
const SHORTEST_SEARCH = 3

/** What the backend is asked for. */
const searchOf = (text: string) => handleInput(text.toLowerCase()).trim()

/** Finds sites by what is typed, or by the place of the phone. Only the answer to the latest question counts. */
export class SiteFinder {
  readonly state = reactive({
    searchedBuilding: '',
    /** An answer to the typed text is on its way. */
    searching: false,
    allBuildings: [] as readonly Suggestion[],
  })
  private stopWaiting = () => {}

  constructor(
    private readonly use: Uses,
    private readonly life: Lifetime,
  ) {}

  get noMatches(): boolean {
    const { allBuildings, searchedBuilding, searching } = this.state
    return !searching && !allBuildings.length && searchOf(searchedBuilding).length >= SHORTEST_SEARCH
  }

  /** Puts a text into the search field. What was asked for the one before doesn't count any more. */
  show(text: string): void {
    this.stopWaiting()
    this.life.ask('sites')
    Object.assign(this.state, { searchedBuilding: text, searching: false })
  }

  /** Takes each change of the search field, and asks once the person pauses. */
  type(text: string): void {
    const isFirstLetter = !this.state.searchedBuilding
    this.show(text)
    this.state.searching = searchOf(text).length >= SHORTEST_SEARCH
    // While more is typed, the sites of the text before stay, but never those that were found by place.
    if (!this.state.searching || isFirstLetter) this.state.allBuildings = []
    if (this.state.searching)
      this.stopWaiting = this.life.after(TYPING_PAUSE, () => void this.getBuildingSuggestions(text))
  }

  /** False when there is no site near the last known place. Whoever types meanwhile wants something else. */
  async suggestNearby(): Promise<boolean> {
    const { buildingSearch, geolocation } = this.use
    const { searchedBuilding } = this.state
    const found = await buildingSearch
      .listBuildingsByLocation(geolocation.getCurrentLatitude(), geolocation.getCurrentLongitude())
      .catch(() => [])
    if (this.life.ended || this.state.searchedBuilding !== searchedBuilding) return true
    if (!found.length) return false
    this.show('')
    this.suggest(found, null)
    return true
  }

  private async getBuildingSuggestions(text: string): Promise<void> {
    const search = searchOf(text)
    const isCurrent = this.life.ask('sites')
    const found = await this.use.buildingSearch.listBuildingsByName(search).catch(() => [])
    if (!isCurrent()) return
    this.suggest(found, search)
    this.state.searching = false
  }

  private suggest(found: readonly Partial<Building>[], search: string | null): void {
    this.state.allBuildings = suggestionsOf(found, search, this.use.images.imgUrl)
  }
}
