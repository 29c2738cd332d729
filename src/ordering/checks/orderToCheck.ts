import type { Store, StoreTable } from '../../catalogue/records/store'
import type { BackendCart } from '../prices/backendCart'
import type { OrderDraft } from '../request/orderDraft'

/** An order that somebody wants to pay, and what the checks have to know beside it. */
export interface OrderToCheck {
  draft: OrderDraft
  store: Store
  cart: Pick<BackendCart, 'items'>
  /** Of the basket as it is now. */
  lineCount: number
  /** Of which one has to be chosen; empty: the store offers none. */
  tables: readonly StoreTable[]
  /** The store can call, or needn't. */
  hasPhone: boolean
  /** At the chosen time, if a locker is kept. */
  freeLockers: number
  /** Until the order can be there, in milliseconds. */
  preparationTime: number
  isKioskTablet: boolean
  /** Staff may be quicker than the kitchen. */
  isDashboardRole: boolean
  /** It changes an order whose address is known. */
  isEdited: boolean
}
