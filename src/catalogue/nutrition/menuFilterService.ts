import { shallowReactive } from 'vue'
import type { CustomerFilters } from '../../customer/records'
import type { Services } from '../../foundation/services'
import { fillGaps } from '../../foundation/values/applyDefaults'
import { aNumber, anything, each, recordOf, tableOf, type Reader } from '../../foundation/values/reader'

type Ids = readonly string[]

/** How the customer narrows menus and the list of stores. */
export interface MenuFilters {
  /** Dishes with these stay away. */
  allergens: Ids
  dietary: Ids
  cuisines: Ids
  /** The most that a dish may have; 0 turns a limit off. */
  calorieThreshold: number
  nutrientThreshold: Readonly<Record<'protein' | 'carbohydrates' | 'fat' | 'fibre', number>>
  carbonFootprintThreshold: number
}

const noFilters = (): MenuFilters => ({
  allergens: [],
  dietary: [],
  cuisines: [],
  calorieThreshold: 0,
  nutrientThreshold: { protein: 0, carbohydrates: 0, fat: 0, fibre: 0 },
  carbonFootprintThreshold: 0,
})

const ADDRESS = '/customer/getFilters'

/** The one owner of the filters that the backend keeps for the customer. */
export class MenuFilterService {
  readonly state = shallowReactive(noFilters())
  /** What the backend hasn't taken yet. It counts, whatever is saved there. */
  private changes: Partial<MenuFilters> = {}
  private saving: Promise<unknown> = Promise.resolve()

  constructor(private readonly use: Pick<Services, 'accountBackend' | 'events'>) {
    // The next person on this phone has allergies of their own.
    use.events.on('userLogOut', () => {
      this.changes = {}
      Object.assign(this.state, noFilters())
    })
  }

  getChosenAllergens = (): Ids => this.state.allergens
  getChosenDietaryLabels = (): Ids => this.state.dietary
  getChosenCuisineLabels = (): Ids => this.state.cuisines

  /** Without any answer, what is known stays. */
  async load(): Promise<void> {
    const saved = await this.use.accountBackend.cached(ADDRESS, filtersReader)
    if (saved) Object.assign(this.state, fillGaps(noFilters(), fromSaved(saved)), this.changes)
  }

  /**
   * Counts at once, and is saved behind it. Whatever `changes` doesn't name stays as the backend has it. What can't be
   * saved is tried again with the next change.
   */
  save(changes: Partial<MenuFilters>): Promise<void> {
    Object.assign(this.state, changes)
    this.changes = { ...this.changes, ...changes }
    // One after the other: each begins with what the one before has left.
    const saved = this.saving.then(() => this.write())
    this.saving = saved.catch(() => {})
    return saved
  }

  private async write(): Promise<void> {
    const { accountBackend } = this.use
    const { changes } = this
    if (!Object.keys(changes).length) return
    // Rejects, or else what can't be read would be lost, allergens above all.
    const saved = await accountBackend.get(ADDRESS, filtersReader)
    await accountBackend.post('/customer/updateFilters', { ...saved, ...toSave(changes) })
    // The next start begins with them, with or without a network.
    await this.load().catch(() => {})
    if (this.changes === changes) this.changes = {}
  }
}

/** Somebody who never filtered anything has an empty record. */
const filtersReader = recordOf<CustomerFilters>({
  ...each(tableOf(anything) as Reader<Record<string, boolean>>, 'allergens?', 'dietary?', 'cuisines?'),
  ...each(aNumber, 'calorieThreshold?', 'carbonFootprintThreshold?'),
  'nutrientThreshold?': recordOf(each(aNumber, 'protein', 'carbohydrates', 'fat', 'fibre')),
})

const idsIn = (marks?: Readonly<Record<string, boolean>> | null): Ids =>
  Object.entries(marks ?? {}).flatMap(([id, chosen]) => (chosen ? [id] : []))

const marksOf = (ids: Ids) => Object.fromEntries(ids.map((id) => [id, true]))

const fromSaved = ({ allergens, dietary, cuisines, ...limits }: CustomerFilters): Partial<MenuFilters> => ({
  ...limits,
  allergens: idsIn(allergens),
  dietary: idsIn(dietary),
  cuisines: idsIn(cuisines),
})

const toSave = ({ allergens, dietary, cuisines, ...limits }: Partial<MenuFilters>) => ({
  ...limits,
  ...(allergens && { allergens: marksOf(allergens) }),
  ...(dietary && { dietary: marksOf(dietary) }),
  ...(cuisines && { cuisines: marksOf(cuisines) }),
})

declare module '../../foundation/services' {
  interface Services {
    readonly menuFilters: MenuFilterService
  }
}
