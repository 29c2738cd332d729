/*
 * Shows and changes how the list of stores is filtered and sorted. Order method, rating,
 * locations, opening and order are written straight into the list's reactive state, so its
 * computed lists follow. Dietary and cuisine labels live in the menu filter service instead, and
 * are read from there and saved there. Questions open in sheets tied to the screen's lifetime, and
 * a sheet that gives no answer leaves its filter as it was.
 */
import { placeOfPhone } from '../buildings/findPlace'
import type { MenuFilters } from '../catalogue/nutrition/MenuFilterService'
import type { Choice } from '../foundation/screens/choose'
import { openLate } from '../foundation/screens/fetchLate'
import type { Lifetime } from '../foundation/screens/Lifetime'
import type { Services } from '../foundation/services'
import type { TextKey } from '../foundation/texts/keys'
import { chooseOrderMethod, chooseRating, orderMethodText, ratingText } from './filters/commonFilters'
import type { StoreList } from './StoreList'

const POSITION_PATIENCE = 5_000

/** The chips above the list of stores. */
export class StoreFilterCtrl {
  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    readonly list: StoreList,
  ) {}

  get orderMethodFilterLabel(): string {
    const { choices, state } = this.list
    return orderMethodText(this.use, choices.value.orderMethods, state)
  }

  get ratingsFilterLabel(): string {
    return ratingText(this.use, this.list.state)
  }

  get dietaryLabelFilterValue(): readonly string[] {
    return this.use.menuFilters.getChosenDietaryLabels()
  }

  get cuisineFilterValue(): readonly string[] {
    return this.use.menuFilters.getChosenCuisineLabels()
  }

  onOrderMethodChange(): Promise<void> {
    const { choices, state } = this.list
    return chooseOrderMethod(this.use, this.life, choices.value.orderMethods, state)
  }

  toggleOpenNowFilter(): void {
    this.list.state.openNow = !this.list.state.openNow
  }

  async onLocationChange(): Promise<void> {
    const { choices, state } = this.list
    const chosen = await this.ask('LOCATIONS', choices.value.locations, state.locations)
    // An empty array is truthy, so unticking every location still gets through and clears the
    // filter.
    if (chosen) state.locations = chosen
  }

  async onDietaryLabelChange(): Promise<void> {
    const { choices } = this.list
    const dietary = await this.ask('DIETARY', choices.value.dietary, this.dietaryLabelFilterValue)
    if (dietary) this.saveLabelFilters({ dietary })
  }

  /** Chooses the favourite cuisine, or takes it back. Menus follow it, the list of stores doesn't. */
  selectCuisineCategory(id: number): void {
    // At most one cuisine is saved. With '7' chosen, 7 saves an empty list and 9 replaces it with
    // '9'.
    const [first] = this.cuisineFilterValue
    this.saveLabelFilters({ cuisines: first === String(id) ? [] : [String(id)] })
  }

  openRatingsFilterModal(): Promise<void> {
    return chooseRating(this.use, this.life, this.list.state)
  }

  /** Whether the nearest stores come first. True from the tap on, though finding the phone may take seconds. */
  get sortsByDistance(): boolean {
    const { order } = this.list.state
    return order === 'seeking' || typeof order === 'object'
  }

  selectSortByRating(): void {
    const { state } = this.list
    // Takes over the order, so a search for the phone that is still running finds itself outdated
    // and can't overwrite this choice.
    this.life.ask('order')
    state.order = state.order === 'rating' ? 'usual' : 'rating'
  }

  /** Puts the nearest stores first, or goes back to the usual order. That stays if the phone can't be found. */
  async selectSortByDistance(): Promise<void> {
    const { notices, texts } = this.use
    const { state } = this.list
    const isCurrent = this.life.ask('order')
    // Read before the state changes. It is also true while seeking, so a second tap during the
    // search goes back to the usual order.
    const wasOn = this.sortsByDistance
    state.order = wasOn ? 'usual' : 'seeking'
    if (wasOn) return
    const found = await placeOfPhone(this.use, POSITION_PATIENCE)
    // Another tap on a sort button came first while the phone was being found. Its order stays,
    // and a late failure shows no notice.
    if (!isCurrent()) return
    state.order = found ?? 'usual'
    if (!found) notices.toast(texts.t('YOU_CURRENTLY_HAVE_LOCATION_SERVICES_DISABLED'))
  }

  private ask(title: TextKey, choices: readonly Choice[], chosen: readonly string[]) {
    const question = { title: this.use.texts.t(title), choices, chosen, many: true }
    return openLate(this.use, this.life, () => import('../foundation/widgets/ChoiceSheet.vue'), question)
  }

  private saveLabelFilters(changes: Partial<MenuFilters>): void {
    this.use.menuFilters.save(changes).catch(() => {})
  }
}
