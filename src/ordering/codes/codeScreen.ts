import type { Store } from '../../catalogue/records/store'
import type { OrderDraft } from '../request/orderDraft'
import type { TendersCtrl } from '../tenders/TendersCtrl'

/** The screen whose order somebody else may pay, if the customer knows a code. */
export interface CodeScreen {
  readonly store: Store
  readonly order: Pick<OrderDraft, 'codes' | 'orderType' | 'time'>
  /** People take the dishes off a shelf: without a network, codes go with the order. */
  readonly isShelf?: boolean
  readonly tenders: Pick<TendersCtrl, 'payBy' | 'redeem'>
}
