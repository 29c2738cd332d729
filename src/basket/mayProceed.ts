import type { Store } from '../catalogue/records/store'
import type { Services } from '../foundation/services'
import { capitalizeFirstLetter } from '../foundation/values/text'

type Uses = Pick<
  Services,
  'cart' | 'cartTotals' | 'commonAlerts' | 'connection' | 'notices' | 'platform' | 'texts'
>

export const MOST_LETTERS = 1000

/** Whether the order can go to the checkout; if not, the person is told why. */
export function mayProceed(use: Uses, store: Store, orderNotes: string): boolean {
  const { cart, cartTotals, commonAlerts, connection, notices, texts } = use
  if (!cart.state.lines.length) void notices.tellProblem('ERROR', 'YOUR_BASKET_IS_EMPTY')
  else if (cartTotals.getTotalPrice() < (store.minimumOrderAmount ?? 0)) void tellMinimum(use)
  else if (orderNotes.length > MOST_LETTERS)
    commonAlerts.inputLengthExceedsMaxPopup('ORDER_NOTES', MOST_LETTERS)
  else if (connection.isOffline) notices.toast(texts.t('THIS_FEATURE_IS_NOT_AVAILABLE_IN_OFFLINE_MODE'))
  else return true
  return false
}

export function tellMinimum({ platform, texts }: Pick<Services, 'platform' | 'texts'>): Promise<unknown> {
  return platform.dialogs.alert({
    title: capitalizeFirstLetter(texts.t('CRITERION_NOT_MET')),
    message: texts.t('MINIMUM_BASKET_AMOUNT_NOT_REACHED') + texts.t('FULL_STOP'),
    buttons: [{ text: texts.t('ADD_MORE_ITEMS'), answer: true }],
  })
}
