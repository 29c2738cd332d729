import { shallowReactive } from 'vue'
import type { Services } from '../../foundation/services'

/** An allergy, by the allergen's id, or what happens to items with one. */
type Choice = number | 'control'

export type DietaryUses = Pick<Services, 'actions' | 'customer' | 'nutrition'>

/** What somebody must not eat, and what menus show of it: each choice counts at once, and is saved behind it. */
export class DietaryChoices {
  /** What was chosen since the customer's record came: it counts before that. */
  private readonly chosen = shallowReactive(new Map<Choice, boolean>())
  private readonly saving = new Map<Choice, Promise<unknown>>()

  constructor(private readonly use: DietaryUses) {}

  get showCalories(): boolean {
    return this.record?.showCalories ?? false
  }

  get showAllergensOnMenu(): boolean {
    return this.record?.showAllergensOnMenu ?? false
  }

  /** Items with the customer's allergens show with a warning; else they are hidden. */
  get displayAllergenControl(): boolean {
    return this.chosen.get('control') ?? this.record?.displayAllergenControl ?? true
  }

  isAllergic(id: number): boolean {
    const saved = this.record?.allergies.find(({ allergenId }) => allergenId === id)
    return this.chosen.get(id) ?? saved?.allergic ?? false
  }

  onShowCaloriesChange(showCalories: boolean): void {
    const { actions, customer } = this.use
    actions.record('show calories change', { showCalories })
    customer.updateShowCalories(showCalories).catch(() => {})
  }

  onShowAllergensOnMenuChange(showAllergensOnMenu: boolean): void {
    const { actions, customer } = this.use
    actions.record('show allergens on menu change', { showAllergensOnMenu })
    customer.updateSecondaryAttribute({ showAllergensOnMenu }).catch(() => {})
  }

  /** Resolves with whether the choice was lost on the way. */
  onAllergenPreferenceChange(allergenId: number, allergic: boolean): Promise<boolean> {
    this.use.actions.record('allergen preference change', { allergenId, allergic })
    this.choose(allergenId, allergic)
    return this.saveAllergy(allergenId, allergic)
  }

  saveAllergy(allergenId: number, allergic: boolean): Promise<boolean> {
    return this.isLost(allergenId, () => this.use.nutrition.allergenPreference(allergenId, allergic))
  }

  /** Resolves with whether the choice was lost on the way. */
  onAllergenControlChange(displayAllergenControl: boolean): Promise<boolean> {
    this.use.actions.record('allergen control change', { displayAllergenControl })
    this.choose('control', displayAllergenControl)
    return this.isLost('control', () => this.use.customer.edit({ displayAllergenControl }))
  }

  /** What is saved counts again. That may be the choice itself, if only the answer was lost. */
  takeBack(choice: Choice): void {
    this.chosen.delete(choice)
    this.use.customer.retrieve().catch(() => {})
  }

  private get record() {
    return this.use.customer.load()
  }

  private choose(choice: Choice, value: boolean): void {
    this.chosen.set(choice, value)
  }

  /** Choices about the same arrive in the order in which they were made: only the last one matters. */
  private async isLost(choice: Choice, save: () => Promise<unknown>): Promise<boolean> {
    const saving = (this.saving.get(choice) ?? Promise.resolve()).then(save)
    const settled = saving.then(
      () => false,
      () => true,
    )
    this.saving.set(choice, settled)
    return (await settled) && this.saving.get(choice) === settled
  }
}
