import type { Store } from '../../catalogue/records/store'
import type { TextKey } from '../../foundation/texts/keys'
import type { RecentOrder } from '../../orders/history/recentOrders'

/** The views of the screen, in their order. */
export const sections = ['items', 'stores', 'baskets'] as const
export type Section = (typeof sections)[number]

export interface Found {
  /** Ids of the dishes. */
  dishes: readonly number[]
  /** True where a menu or a list couldn't be had: there may be more. */
  isLost: boolean
  isDone: boolean
}

export const nothingYet = (): Found => ({ dishes: [], isLost: false, isDone: false })

/** What the screen shows: what the customer has marked, or what fits a search. */
export interface Finds {
  readonly state: Readonly<Found>
  /** Fetches what isn't there yet. */
  run(): Promise<void>
  /** Called when people tap a heart on the screen. */
  onMark?(): void
  hasStore(store: Store): boolean
  hasOrder(order: RecentOrder): boolean
  /** What an empty view says. */
  readonly nothing: Readonly<Record<Section, TextKey>>
}
