import { shallowReactive } from 'vue'
import type { Services } from '../../foundation/services'

type Ids = readonly string[]

const nothing = () => ({ allergens: [] as Ids, dietaryLabels: [] as Ids, cuisineLabels: [] as Ids })

/** The ids by which the customer narrows menus and the list of stores, for as long as the app runs. */
export class MenuFilterService {
  private readonly chosen = shallowReactive(nothing())

  constructor(use: Pick<Services, 'events'>) {
    // The next person on this phone has allergies of their own.
    use.events.on('userLogOut', () => Object.assign(this.chosen, nothing()))
  }

  getChosenAllergens = (): Ids => this.chosen.allergens
  getChosenDietaryLabels = (): Ids => this.chosen.dietaryLabels
  getChosenCuisineLabels = (): Ids => this.chosen.cuisineLabels

  setChosenAllergens = (ids?: Ids | null): Ids => (this.chosen.allergens = ids ?? [])
  setChosenDietaryLabels = (ids?: Ids | null): Ids => (this.chosen.dietaryLabels = ids ?? [])
  setChosenCuisineLabels = (ids?: Ids | null): Ids => (this.chosen.cuisineLabels = ids ?? [])
}

declare module '../../foundation/services' {
  interface Services {
    readonly menuFilters: MenuFilterService
  }
}
