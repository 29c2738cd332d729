import { shallowReactive } from 'vue'
import { allergenOptions } from '../../catalogue/nutrition/allergenOptions'
import type { Allergen } from '../../catalogue/records/nutrition'
import type { Screen } from '../../foundation/screens/screen'
import { askAgain } from '../../foundation/screens/askAgain'
import type { Services } from '../../foundation/services'
import { partnersWithoutAllergenPreferences } from '../../foundation/settings/clients/dietary'
import { DietaryChoices } from './DietaryChoices'

/** The dietary settings: what menus show, what the customer must not eat, and what happens to items with that. */
export class NutritionCtrl {
  readonly choices: DietaryChoices
  readonly caloriesOnly: boolean
  readonly state = shallowReactive({
    /** Allergens that can be chosen; null until they are there. */
    allergens: null as readonly Allergen[] | null,
    isCutOff: false,
    search: '',
  })
  private readonly cameFromLanding: boolean

  constructor(
    private readonly use: Services,
    private readonly screen: Screen<'app.nutrition'>,
  ) {
    const { actions, build, navigation } = use
    this.choices = new DietaryChoices(use)
    this.caloriesOnly = partnersWithoutAllergenPreferences.includes(build.settings.partnerId)
    this.cameFromLanding = navigation.previous?.name === 'app.before-home'
    actions.record('access page', { page: 'Nutrition' })
    screen.onBack(() => (this.cameFromLanding ? this.back() : navigation.backOrHome()))
    if (!this.caloriesOnly) void this.loadAllergens()
  }

  get displayAllergens(): readonly Allergen[] {
    const wanted = this.state.search.trim().toLowerCase()
    return this.state.allergens?.filter(({ name }) => name.toLowerCase().includes(wanted)) ?? []
  }

  async onAllergenPreferenceChange(allergenId: number, allergic: boolean): Promise<void> {
    if (await this.choices.onAllergenPreferenceChange(allergenId, allergic)) this.takeBack(allergenId)
  }

  async onAllergenControlChange(displayAllergenControl: boolean): Promise<void> {
    if (displayAllergenControl === this.choices.displayAllergenControl) return
    if (await this.choices.onAllergenControlChange(displayAllergenControl)) this.takeBack('control')
  }

  back(): void {
    this.use.navigation.backTo(this.cameFromLanding ? 'app.before-home' : 'app.home')
  }

  /** Takes back a choice that couldn't be saved. A toast says so on any screen: people may rely on a warning. */
  private takeBack(choice: Parameters<DietaryChoices['takeBack']>[0]): void {
    const { notices, texts } = this.use
    this.choices.takeBack(choice)
    notices.toast(texts.t('THERE_WAS_AN_ERROR_PLEASE_TRY_AGAIN'))
  }

  private async loadAllergens(): Promise<void> {
    const find = () => this.findAllergens()
    const allergens = await find().catch(() => {
      this.state.isCutOff = true
      return askAgain(this.use, this.screen.life, find)
    })
    Object.assign(this.state, { allergens, isCutOff: false })
  }

  /** The allergens of the store that was looked at last, else of the site's first one. */
  private async findAllergens(): Promise<readonly Allergen[]> {
    const { build, nutrition, stores } = this.use
    if (!stores.getStores().length) await stores.list()
    const store = stores.siteStore
    const latest = await nutrition.allergens()
    const allergens = latest.length || !store ? latest : await nutrition.allergens(store.id)
    return allergenOptions(allergens, build.settings.partnerId, store)
  }
}
