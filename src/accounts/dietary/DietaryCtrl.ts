import { reactive } from 'vue'
import type { Allergen } from '../../catalogue/records/nutrition'
import type { Services } from '../../foundation/services'
import { capitalizeFirstLetter } from '../../foundation/values/text'

type Uses = Pick<Services, 'actions' | 'events' | 'customer' | 'images' | 'notices' | 'nutrition' | 'texts'>

/** What a new customer must not eat and what menus should show: each choice is kept as soon as it is made. */
export class DietaryCtrl {
  readonly state
  private readonly saved = new Map<number, Promise<unknown>>()
  /** Choices that never arrived. */
  private readonly lost = new Map<number, boolean>()

  constructor(
    private readonly use: Uses,
    readonly allergenOptions: readonly Allergen[],
  ) {
    const { allergies = [], showCalories, showAllergensOnMenu } = use.customer.load() ?? {}
    const isAllergic = (id: number) =>
      allergies.find(({ allergenId }) => allergenId === id)?.allergic ?? false
    this.state = reactive({
      showCalories: showCalories ?? false,
      showAllergensOnMenu: showAllergensOnMenu ?? false,
      /** By the allergen's id. */
      allergenPreferences: Object.fromEntries(allergenOptions.map(({ id }) => [id, isAllergic(id)])),
    })
  }

  picture({ photoFilename }: Allergen): string | undefined {
    return photoFilename ? `${this.use.images.imgUrl}/allergens/${photoFilename}` : undefined
  }

  onShowCaloriesChange(showCalories: boolean): void {
    const { actions, customer } = this.use
    this.state.showCalories = showCalories
    actions.record('show calories change', { showCalories })
    customer.updateShowCalories(showCalories).catch(() => {})
  }

  onShowAllergensOnMenuChange(showAllergensOnMenu: boolean): void {
    const { actions, customer } = this.use
    this.state.showAllergensOnMenu = showAllergensOnMenu
    actions.record('show allergens on menu change', { showAllergensOnMenu })
    customer.updateSecondaryAttribute({ showAllergensOnMenu }).catch(() => {})
  }

  /** The basket goes too: its items were chosen without this warning. */
  onAllergenPreferenceChange(allergenId: number, allergic: boolean): void {
    const { actions, events } = this.use
    this.state.allergenPreferences[allergenId] = allergic
    actions.record('allergen preference change', { allergenId, allergic })
    events.emit('cartOutdated', 'allergies')
    this.save(allergenId, allergic)
  }

  /** Whether the window can close. Who has chosen nothing is asked whether that was meant. */
  async continueAllergens(): Promise<boolean> {
    for (const [allergenId, allergic] of this.lost) this.save(allergenId, allergic)
    const anyAllergy = Object.values(this.state.allergenPreferences).some(Boolean)
    return anyAllergy || this.confirmNone()
  }

  private async confirmNone(): Promise<boolean> {
    const { actions, notices, texts } = this.use
    const question =
      texts.t('DID_YOU_MEAN_TO_SELECT_THAT_YOU_HAVE_NO_DIETARY_PREFERENCES') + texts.t('QUESTION_MARK')
    const sure = await notices.confirm(question, capitalizeFirstLetter(texts.t('WARNING')))
    if (!sure) return false
    actions.record('customer confirmed no dietary preferences')
    const [first] = this.allergenOptions
    // One answer on record is enough not to be asked again.
    if (first) this.save(first.id, false)
    notices.toast(texts.t('IF_YOU_CHANGE_MIND_IN_FUTURE_MSG'))
    return true
  }

  /** Choices for one allergen arrive in the order in which they were made: the last one must stay. */
  private save(allergenId: number, allergic: boolean): void {
    this.lost.delete(allergenId)
    const earlier = this.saved.get(allergenId) ?? Promise.resolve()
    const saving = earlier.then(() => this.use.nutrition.allergenPreference(allergenId, allergic))
    const settled = saving.catch(() => {
      if (this.saved.get(allergenId) === settled) this.lost.set(allergenId, allergic)
    })
    this.saved.set(allergenId, settled)
  }
}
