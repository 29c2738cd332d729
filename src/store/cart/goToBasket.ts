import type { Store } from '../../catalogue/records/store'
import type { Services } from '../../foundation/services'
import { getDateString } from '../../foundation/values/time'
import { openBasket } from '../../ordering/openBasket'
import { suggestFromCart } from '../../ordering/cart/suggestFromCart'
import { isEnough, mayGoOn } from './mayGoOn'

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
