import type { Store } from '../../catalogue/records/store'
import type { OrderDraft } from '../request/orderDraft'
import type { TendersCtrl } from '../tenders/TendersCtrl'

/** The screen whose order somebody else may pay, if the customer has a voucher, or knows an account. */
export interface VoucherScreen {
  readonly store: Store
  readonly order: Pick<OrderDraft, 'orderType' | 'references' | 'sentVoucher' | 'time'>
  /** True where people take the dishes off a shelf: without a network, vouchers go with the order. */
  readonly isShelf?: boolean
  readonly tenders: Pick<TendersCtrl, 'payBy' | 'redeem'>
}
