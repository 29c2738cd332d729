import type { MenuItem } from '../../catalogue/records/menu'
import type { DishCards } from './DishCards'

/** A screen that lists dishes as a menu does. */
export interface DishScreen {
  readonly isViewOnly: boolean
  readonly cards: Pick<DishCards, 'of'>
  readonly cart: { quantityOf(item: MenuItem): number }
  readonly taps: {
    /** `atOnce`: no window opens if there is nothing to choose. */
    open(item: MenuItem, atOnce?: boolean): unknown
    less(item: MenuItem): unknown
  }
}
