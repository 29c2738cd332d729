import { tellMinimum } from '../../ordering/checks/tellMinimum'
import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { Store } from '../../catalogue/records/store'
import type { Services } from '../../foundation/services'
import { comingSoon, noDelivery, unavailable, type StoreNotice } from '../head/storeNotices'

type Uses = Parameters<typeof tellMinimum>[0] &
  Pick<Services, 'cart' | 'cartTotals' | 'connection' | 'notices' | 'storeDetails'>

/** Whether people can go on from the menu with what they chose; if not, they are told why. */
export function mayGoOn(use: Uses, { store, orderType }: { store: Store; orderType: number }): boolean {
  const { cart, cartTotals, connection, notices, platform, storeDetails, texts } = use
  const refuse = ({ title, message }: StoreNotice) => void notices.tellProblem(title, message)
  if (!platform.network.isOnline())
    refuse({
      title: 'NO_NETWORK_CONNECTIVITY',
      message: 'PLEASE_CHECK_YOUR_NETWORK_CONNECTION_AND_TRY_AGAIN',
    })
  else if (storeDetails.isComingSoon(store.id)) refuse(comingSoon)
  else if (orderType === ORDER_TYPE.delivery && !store.hasDelivery) refuse(noDelivery)
  else if (!cart.state.lines.length)
    refuse({ title: 'EMPTY_BASKET', message: 'PLEASE_ADD_AN_ITEM_TO_YOUR_BASKET' })
  else if (store.sandbox) refuse(unavailable)
  else if (connection.isOffline) notices.toast(texts.t('THIS_FEATURE_IS_NOT_AVAILABLE_IN_OFFLINE_MODE'))
  else if (cartTotals.getTotalPrice() < (store.minimumOrderAmount ?? 0)) void tellMinimum(use)
  else return true
  return false
}
