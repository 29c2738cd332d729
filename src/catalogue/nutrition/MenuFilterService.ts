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

/** What becomes different, given the filters as they are. Made twice, it changes nothing more. */
export type FilterChange = (filters: MenuFilters) => Partial<MenuFilters>

/** One after the other, as one change. */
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
  /** What the backend hasn't taken yet. It counts, whatever is saved there. */
  private changes: readonly FilterChange[] = []
  private saving: Promise<unknown> = Promise.resolve()
  /** What was asked for last: an older answer knows nothing of what was saved since. */
  private loading: object | null = null

  constructor(private readonly use: Pick<Services, 'accountBackend' | 'events'>) {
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

  /** Without any answer, what is known stays. */
  async load(): Promise<void> {
    const question = (this.loading = {})
    const saved = await this.use.accountBackend.cached(ADDRESS, filtersReader)
    if (!saved || question !== this.loading) return
    const filters = fromSaved(saved)
    Object.assign(this.state, filters, allOf(this.changes)(filters))
  }

  /**
   * Counts at once, and is saved behind it, on top of what the backend has: that may be more than this phone knows yet.
   * What can't be saved is tried again with the next change.
   */
  save(changes: Partial<MenuFilters> | FilterChange): Promise<void> {
    const change = typeof changes === 'function' ? changes : () => changes
    Object.assign(this.state, change(this.state))
    this.changes = [...this.changes, change]
    // One after the other: each begins with what the one before has left.
    const saved = this.saving.then(() => this.write())
    this.saving = saved.catch(() => {})
    return saved
  }

  private async write(): Promise<void> {
    const { accountBackend } = this.use
    const { changes } = this
    if (!changes.length) return
    // Rejects, or else what can't be read would be lost, allergens above all.
    const saved = await accountBackend.get(ADDRESS, filtersReader)
    const changed = toSave(allOf(changes)(fromSaved(saved ?? {})))
    await accountBackend.post('/customer/updateFilters', { ...saved, ...changed })
    // The next start begins with them, with or without a network.
    await this.load().catch(() => {})
    this.changes = this.changes.filter((change) => !changes.includes(change))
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

declare module '../../foundation/services' {
  interface Services {
    readonly menuFilters: MenuFilterService
  }
}
