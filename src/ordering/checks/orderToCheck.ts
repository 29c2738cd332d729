import type { Store, StoreTable } from '../../catalogue/records/store'
import type { BackendCart } from '../prices/backendCart'
import type { OrderDraft } from '../request/orderDraft'

/** An order that somebody wants to pay, and what the checks have to know beside it. */
export interface OrderToCheck {
  draft: OrderDraft
  store: Store
  cart: Pick<BackendCart, 'items'>
  /** Lines of the basket as it is now. */
  lineCount: number
  /** Tables of which one has to be chosen; empty: the store offers none. */
  tables: readonly StoreTable[]
  /** True: the store can call, or needn't. */
  hasPhone: boolean
  /** Doors that are free at the chosen time, where the order goes to a locker. */
  freeLockers: number
  /** Milliseconds until the order can be there. */
  preparationTime: number
  isKioskTablet: boolean
  /** True for staff, who may be quicker than the kitchen. */
  isDashboardRole: boolean
  /** True: the order replaces one whose address is known. */
  isEdited: boolean
}
