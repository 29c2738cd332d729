import { reactive, shallowReactive } from 'vue'
import type { MenuView } from '../../catalogue/menu/MenuView'
import type { FilterChange } from '../../catalogue/nutrition/MenuFilterService'
import type { Store } from '../../catalogue/records/store'
import { openLate } from '../../foundation/screens/fetchLate'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import { filterChips, type FilterChip } from './filterChips'

interface FiltersScreen {
  readonly store: Store
  readonly view: MenuView
  readonly parts: { startOver(): void }
}

/** The search and the filters of a store's menu. */
export class FiltersCtrl {
  readonly state = shallowReactive({ search: '' })

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    private readonly screen: FiltersScreen,
  ) {}

  get chips(): FilterChip[] {
    const { nutrition, texts } = this.use
    const { store, view } = this.screen
    return filterChips(view.filters, {
      allergens: [...nutrition.allergenIndex.values()],
      dietary: nutrition.getDietaryLabels(),
      cuisines: nutrition.getCuisineLabels(),
      isGermanyStore: store.isGermanyStore,
      texts,
    })
  }

  /** Number of dishes and deals that are left on the menu. Some stand in several parts of it. */
  get found(): number {
    const { parts } = this.screen.view
    const left = parts.flatMap(({ mealDeals = [], menuItems }) => [...menuItems, ...mealDeals])
    return new Set(left.map(({ name }) => name)).size
  }

  async openSearch(): Promise<void> {
    const window = () => import('../../outlets/search/StoreSearchWindow.vue')
    const screen = { searchFilter: reactive({ value: this.state.search }), lasts: true }
    const search = await openLate(this.use, this.life, window, screen, { full: true })
    if (search) this.search(search.text)
  }

  async openFilters(): Promise<void> {
    const { screen } = this
    const change = await openLate(this.use, this.life, () => import('./MenuFilterSheet.vue'), { screen })
    if (change) this.change(change)
  }

  /** Searches the menu. Without a text, everything shows again. */
  search(text: string): void {
    this.state.search = text
    this.screen.parts.startOver()
  }

  /** Changes the filters at once. What can't be saved is tried again with the next change. */
  change(change: FilterChange): void {
    this.use.menuFilters.save(change).catch(() => {})
    this.screen.parts.startOver()
  }
}
