import type { MenuItemData } from '../catalogue/items/menuItemData'
import type { MenuItem } from '../catalogue/records/menu'
import type { MealDeal } from '../catalogue/records/promotions'

/** What people want to choose or to change. */
export type ItemRequest = DishRequest | LineRequest | DealRequest

/** A dish for the basket. */
export interface DishRequest {
  kind: 'dish'
  item: MenuItem
  /** True for a tap on a plus: a dish with nothing to choose goes into the basket without a window. */
  atOnce?: boolean
  /** The size that was scanned or chosen before; else the one that the customer had last. */
  levelId?: number
  /** What the scale shows, box or plate included. */
  scaleGrams?: number
  /** True: the dish was found by its code or its weight. It opens even if that is the only way to get it. */
  isScanned?: boolean
  /** True: the dish was suggested for what is in the basket. */
  isUpsell?: boolean
}

/** A line of the basket, to change it. */
interface LineRequest {
  kind: 'line'
  lineId: string
  /** Units that are part of deals. They stay as they are. */
  inDeals?: number
}

/** A meal deal, perhaps with a dish that was configured before. */
export interface DealRequest {
  kind: 'deal'
  deal: MealDeal
  storeId: number
  begin?: { data: MenuItemData; eligibilityGroupId: number }
}
