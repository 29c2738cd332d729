import type { Store } from '../catalogue/records/store'
import type { Services } from '../foundation/services'
import { tellMinimum } from '../ordering/checks/tellMinimum'
import { LONGEST_NOTES } from '../ordering/cart/wishes'

type Uses = Pick<
  Services,
  'cart' | 'cartTotals' | 'commonAlerts' | 'connection' | 'notices' | 'platform' | 'texts'
>

/** Whether the order can go to the checkout; if not, the person is told why. */
export function mayProceed(use: Uses, store: Store): boolean {
  const { cart, cartTotals, commonAlerts, connection, notices, texts } = use
  if (!cart.state.lines.length) void notices.tellProblem('ERROR', 'YOUR_BASKET_IS_EMPTY')
  else if (cartTotals.getTotalPrice() < (store.minimumOrderAmount ?? 0)) void tellMinimum(use)
  else if (cart.state.wishes.notes.length > LONGEST_NOTES)
    commonAlerts.inputLengthExceedsMaxPopup('ORDER_NOTES', LONGEST_NOTES)
  else if (connection.isOffline) notices.toast(texts.t('THIS_FEATURE_IS_NOT_AVAILABLE_IN_OFFLINE_MODE'))
  else return true
  return false
}
