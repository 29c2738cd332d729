import { shallowReactive } from 'vue'
import type { CustomerFilters } from '../../customer/records'
import type { Services } from '../../foundation/services'
import { fillGaps } from '../../foundation/values/applyDefaults'
import { aNumber, anything, each, recordOf, tableOf, type Reader } from '../../foundation/values/reader'

type Ids = readonly string[]

/** Filters with which the customer narrows menus and the list of stores. */
export interface MenuFilters {
  /** Ids of allergens whose dishes stay away. */
  allergens: Ids
  dietary: Ids
  cuisines: Ids
  /** Limits on what a dish may have; 0 turns one off. */
  calorieThreshold: number
  nutrientThreshold: Readonly<Record<'protein' | 'carbohydrates' | 'fat' | 'fibre', number>>
  carbonFootprintThreshold: number
}

/** A change of the filters, given those that hold. Made twice, it changes nothing more. */
export type FilterChange = (filters: MenuFilters) => Partial<MenuFilters>

/** Joins changes, made one after the other, into one. */
export const allOf =
  (changes: readonly FilterChange[]): FilterChange =>
  (filters) =>
    changes.reduce<Partial<MenuFilters>>(
      (made, change) => ({ ...made, ...change({ ...filters, ...made }) }),
      {},
    )

export const noFilters = (): MenuFilters => ({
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
  /** Changes that the backend hasn't taken yet. They count, whatever is saved there. */
  private changes: readonly FilterChange[] = []
  private saving: Promise<unknown> = Promise.resolve()
  /** The latest question for the filters: an older answer knows nothing of what was saved since. */
  private loading: object | null = null

  constructor(private readonly use: Services) {
    // The next person on this phone has allergies of their own.
    use.events.on('userLogOut', () => {
      this.changes = []
      this.loading = null
      Object.assign(this.state, noFilters())
    })
  }

  getChosenAllergens = (): Ids => this.state.allergens
  getChosenDietaryLabels = (): Ids => this.state.dietary
  getChosenCuisineLabels = (): Ids => this.state.cuisines

  /** Asks for the saved filters. Without any answer, the known ones stay. */
  async load(): Promise<void> {
    const question = (this.loading = {})
    const saved = await this.use.accountBackend.cached(ADDRESS, filtersReader)
    if (!saved || question !== this.loading) return
    const filters = fromSaved(saved)
    Object.assign(this.state, filters, allOf(this.changes)(filters))
  }

  /**
   * Changes filters at once, and saves them on top of what the backend has: that may be more than this phone knows yet.
   * A change that can't be saved is tried again with the next one.
   */
  save(changes: Partial<MenuFilters> | FilterChange): Promise<void> {
    const change = typeof changes === 'function' ? changes : () => changes
    Object.assign(this.state, change(this.state))
    this.changes = [...this.changes, change]
    // Changes are saved one after the other: each begins with what the one before has left.
    const saved = this.saving.then(() => this.write())
    this.saving = saved.catch(() => {})
    return saved
  }

  private async write(): Promise<void> {
    const { accountBackend } = this.use
    const { changes } = this
    if (!changes.length) return
    // An answer that can't be read rejects, or else the saved filters would be lost, allergens above all.
    const saved = await accountBackend.get(ADDRESS, filtersReader)
    const changed = toSave(allOf(changes)(fromSaved(saved)))
    await accountBackend.post('/customer/updateFilters', { ...saved, ...changed })
    // The next start begins with the saved filters, with or without a network.
    await this.load().catch(() => {})
    this.changes = this.changes.filter((change) => !changes.includes(change))
  }
}

/** The saved filters, which are empty for somebody who never filtered anything. */
const filtersReader = recordOf<CustomerFilters>({
  ...each(tableOf(anything) as Reader<Record<string, boolean>>, 'allergens?', 'dietary?', 'cuisines?'),
  ...each(aNumber, 'calorieThreshold?', 'carbonFootprintThreshold?'),
  'nutrientThreshold?': recordOf(each(aNumber, 'protein', 'carbohydrates', 'fat', 'fibre')),
})

const idsIn = (marks?: Readonly<Record<string, boolean>> | null): Ids =>
  Object.entries(marks ?? {}).flatMap(([id, chosen]) => (chosen ? [id] : []))

const marksOf = (ids: Ids) => Object.fromEntries(ids.map((id) => [id, true]))

const fromSaved = ({ allergens, dietary, cuisines, ...limits }: CustomerFilters): MenuFilters => ({
  ...fillGaps(noFilters(), limits),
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
