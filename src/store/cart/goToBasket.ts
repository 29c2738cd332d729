import type { Store } from '../../catalogue/records/store'
import type { Services } from '../../foundation/services'
import { getDateString } from '../../foundation/values/time'
import { openBasket } from '../../ordering/openBasket'
import { suggestFromCart } from '../../ordering/cart/suggestFromCart'
import { tellMinimum } from '../../ordering/checks/tellMinimum'
import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import { comingSoon, noDelivery, unavailable, type StoreNotice } from '../head/storeNotices'

/** A screen from which people fill the basket. */
export interface MenuScreen {
  readonly kind: 'store' | 'favourites'
  readonly store: Store
  readonly orderType: number
  readonly days: { readonly date: Date }
  /** True: a window above the screen has the basket. */
  readonly isCovered?: boolean
}

/** Leads from the menu to the basket, by way of suggestions if there are any. People who can't go on are told why. */
export async function goToBasket(use: Services, screen: MenuScreen): Promise<void> {
  if (!mayGoOn(use, screen)) return
  // After the favourites, suggestions may still make the order large enough.
  const suggestsFirst = screen.kind === 'favourites'
  if (!suggestsFirst && !isEnough(use, screen.store)) return
  const { cart, cartTotals, navigation, suggestedItems } = use
  const params = { storeId: screen.store.id }
  // The basket keeps the day even if it was the only one, since the dishes are from its menu.
  cart.wish({ day: getDateString(screen.days.date) })
  suggestedItems.clear()
  suggestFromCart(use)
  const suggested = suggestedItems.retrieve([...cartTotals.getItemQuantityMap().keys()])
  if (suggested.length) await navigation.go('app.suggested-items', params)
  else if (!suggestsFirst || isEnough(use, screen.store)) await openBasket(use, params)
}

/** Whether people can order now, whatever the size of the order. If they can't, they are told why. */
function mayGoOn(use: Services, { store, orderType }: { store: Store; orderType: number }): boolean {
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
function isEnough(use: Services, { minimumOrderAmount }: Pick<Store, 'minimumOrderAmount'>): boolean {
  const reached = use.cartTotals.getTotalPrice() >= (minimumOrderAmount ?? 0)
  if (!reached) void tellMinimum(use)
  return reached
}
