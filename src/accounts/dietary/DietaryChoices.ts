import { shallowReactive } from 'vue'
import type { Services } from '../../foundation/services'

/** What is chosen: an allergy, by the allergen's id, or what menus do with dishes that contain one. */
type Choice = number | 'control'

/** The customer's allergies, and what menus show of them. Each choice counts at once, while it is being saved. */
export class DietaryChoices {
  /** Choices made here. They count more than the customer's record, which may be older. */
  private readonly chosen = shallowReactive(new Map<Choice, boolean>())
  private readonly saving = new Map<Choice, Promise<unknown>>()

  constructor(private readonly use: Services) {}

  get showCalories(): boolean {
    return this.record?.showCalories ?? false
  }

  get showAllergensOnMenu(): boolean {
    return this.record?.showAllergensOnMenu ?? false
  }

  /** True: items with the customer's allergens show with a warning. False: they are hidden. */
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

  /** Resolves with true if the choice couldn't be saved. */
  onAllergenPreferenceChange(allergenId: number, allergic: boolean): Promise<boolean> {
    this.use.actions.record('allergen preference change', { allergenId, allergic })
    this.choose(allergenId, allergic)
    return this.saveAllergy(allergenId, allergic)
  }

  saveAllergy(allergenId: number, allergic: boolean): Promise<boolean> {
    return this.saveInTurn(allergenId, () => this.use.nutrition.allergenPreference(allergenId, allergic))
  }

  /** Resolves with true if the choice couldn't be saved. */
  onAllergenControlChange(displayAllergenControl: boolean): Promise<boolean> {
    this.use.actions.record('allergen control change', { displayAllergenControl })
    this.choose('control', displayAllergenControl)
    return this.saveInTurn('control', () => this.use.customer.edit({ displayAllergenControl }))
  }

  /** Forgets a choice that couldn't be saved, and reads the record again: it may have been saved after all. */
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

  /** Saves a choice after earlier ones about the same. True: that failed, and no later choice replaces it. */
  private async saveInTurn(choice: Choice, save: () => Promise<unknown>): Promise<boolean> {
    const saving = (this.saving.get(choice) ?? Promise.resolve()).then(save)
    const settled = saving.then(
      () => false,
      () => true,
    )
    this.saving.set(choice, settled)
    return (await settled) && this.saving.get(choice) === settled
  }
}
