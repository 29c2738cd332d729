import type { Allergen } from '../../catalogue/records/nutrition'
import type { Services } from '../../foundation/services'
import { DietaryChoices } from './DietaryChoices'

/** Asks new customers what they must not eat. */
export class DietaryCtrl {
  readonly choices: DietaryChoices
  /** Choices that couldn't be saved. */
  private readonly lost = new Map<number, boolean>()

  constructor(
    private readonly use: Services,
    readonly allergenOptions: readonly Allergen[],
  ) {
    this.choices = new DietaryChoices(use)
  }

  onAllergenPreferenceChange(allergenId: number, allergic: boolean): void {
    void this.keep(allergenId, allergic, this.choices.onAllergenPreferenceChange(allergenId, allergic))
  }

  /** Tries again to save what failed. False: no allergy is chosen, and the person isn't sure that they have none. */
  async continueAllergens(): Promise<boolean> {
    for (const [allergenId, allergic] of this.lost) this.saveAgain(allergenId, allergic)
    const anyAllergy = this.allergenOptions.some(({ id }) => this.choices.isAllergic(id))
    return anyAllergy || this.confirmNone()
  }

  private async confirmNone(): Promise<boolean> {
    const { actions, notices, texts } = this.use
    const question = texts.question('DID_YOU_MEAN_TO_SELECT_THAT_YOU_HAVE_NO_DIETARY_PREFERENCES')
    const sure = await notices.confirm(question, texts.title('WARNING'))
    if (!sure) return false
    actions.record('customer confirmed no dietary preferences')
    const [first] = this.allergenOptions
    // One saved answer is enough: whoever has any isn't asked again.
    if (first) this.saveAgain(first.id, false)
    notices.toast(texts.t('IF_YOU_CHANGE_MIND_IN_FUTURE_MSG'))
    return true
  }

  private saveAgain(allergenId: number, allergic: boolean): void {
    void this.keep(allergenId, allergic, this.choices.saveAllergy(allergenId, allergic))
  }

  private async keep(allergenId: number, allergic: boolean, isLost: Promise<boolean>): Promise<void> {
    this.lost.delete(allergenId)
    if (await isLost) this.lost.set(allergenId, allergic)
  }
}
