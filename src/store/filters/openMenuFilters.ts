import type { MenuView } from '../../catalogue/menu/menuView'
import type { FilterChange } from '../../catalogue/nutrition/menuFilterService'
import type { Store } from '../../catalogue/records/store'
import type { Services } from '../../foundation/services'
import type { OpenWindow } from '../../platform/platform'
import MenuFilterSheet from './MenuFilterSheet.vue'

export interface FilterHost {
  readonly store: Store
  /** What there is to choose follows the menu, also while the window is open. */
  readonly view: Pick<MenuView, 'filterOffer' | 'filterCounts'>
}

/** How to narrow a store's menu. It answers with what to save. */
export function openMenuFilters(
  { platform }: Pick<Services, 'platform'>,
  host: FilterHost,
): OpenWindow<FilterChange> {
  return platform.windows.open(MenuFilterSheet, { host })
}
