import type { MenuItem } from '../../catalogue/records/menu'
import type { DishCards } from './DishCards'

/** A screen on which dishes stand as on a menu. */
export interface DishScreen {
  readonly isViewOnly: boolean
  readonly cards: Pick<DishCards, 'of'>
  readonly cart: { quantityOf(item: MenuItem): number }
  readonly taps: {
    /** `atOnce`: there is no window where there is nothing to choose. */
    open(item: MenuItem, atOnce?: boolean): unknown
    less(item: MenuItem): unknown
  }
}
