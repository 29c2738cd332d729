import { tellMinimum } from '../../ordering/checks/tellMinimum'
import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { Store } from '../../catalogue/records/store'
import type { Services } from '../../foundation/services'
import { comingSoon, noDelivery, unavailable, type StoreNotice } from '../head/storeNotices'

/** Whether people can order now, whatever the size of the order. If they can't, they are told why. */
export function mayGoOn(use: Services, { store, orderType }: { store: Store; orderType: number }): boolean {
  const { cart, connection, notices, platform, storeDetails, texts } = use
  const refuse = ({ title, message }: StoreNotice) => void notices.tellProblem(title, message)
  if (!platform.network.isOnline()) void notices.tellNoNetwork()
  else if (storeDetails.isComingSoon(store.id)) refuse(comingSoon)
  else if (orderType === ORDER_TYPE.delivery && !store.hasDelivery) refuse(noDelivery)
  else if (!cart.state.lines.length)
    refuse({ title: 'EMPTY_BASKET', message: 'PLEASE_ADD_AN_ITEM_TO_YOUR_BASKET' })
  else if (store.sandbox) refuse(unavailable)
  else if (connection.isOffline) notices.toast(texts.t('THIS_FEATURE_IS_NOT_AVAILABLE_IN_OFFLINE_MODE'))
  else return true
  return false
}

/** Whether the basket reaches the store's minimum. If it doesn't, people are told. */
export function isEnough(use: Services, { minimumOrderAmount }: Pick<Store, 'minimumOrderAmount'>): boolean {
  const reached = use.cartTotals.getTotalPrice() >= (minimumOrderAmount ?? 0)
  if (!reached) void tellMinimum(use)
  return reached
}
