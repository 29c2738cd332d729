import type { MenuItem, MenuItemLevel } from '../catalogue/records/menu'

/** What a screen can tell the windows of dishes. Read it only when it is needed, since it changes. */
export interface ItemScreen {
  /** The day for which the order is; missing: now. */
  readonly date?: Date
  /** The customer's first order pays for this size. */
  readonly isFree?: (level: MenuItemLevel) => boolean
  /** An allowance of the customer pays for this size. */
  readonly isCovered?: (level: MenuItemLevel) => boolean
  /** A dish that can be chosen in a deal; missing: the screen has no deals. */
  readonly dishInDeal?: (menuItemId: number) => MenuItem | null
  /** Called right before a new dish goes into the basket: the store may have a basket already, which the dish joins. */
  readonly takeUpBasket?: (storeId: number) => Promise<void>
  /** Opens the scanner, for dishes that can only be had by their code. */
  readonly scan?: () => void
}
