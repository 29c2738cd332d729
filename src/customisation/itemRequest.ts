import type { MenuItemData } from '../catalogue/items/menuItemData'
import type { MenuItem } from '../catalogue/records/menu'
import type { MealDeal } from '../catalogue/records/promotions'

/** What somebody wants to choose or to change. */
export type ItemRequest = DishRequest | LineRequest | DealRequest

/** A dish for the basket. */
export interface DishRequest {
  kind: 'dish'
  item: MenuItem
  /** True for a tap on a plus: a dish with nothing to choose goes into the basket without a window. */
  atOnce?: boolean
  /** The size that was scanned or chosen before; else the one that the customer had last. */
  levelId?: number
  /** What the scale shows, with box or plate. */
  scaleGrams?: number
  /** True where the dish was found by its code or its weight: what can only be had so opens, too. */
  isScanned?: boolean
  /** True: the dish was suggested for what is in the basket. */
  isUpsell?: boolean
}

/** A line of the basket, to change it. */
interface LineRequest {
  kind: 'line'
  lineId: string
  /** Units that deals hold: they stay as they are. */
  inDeals?: number
}

/** A meal deal, perhaps with a dish that was configured before. */
export interface DealRequest {
  kind: 'deal'
  deal: MealDeal
  storeId: number
  begin?: { data: MenuItemData; eligibilityGroupId: number }
}
