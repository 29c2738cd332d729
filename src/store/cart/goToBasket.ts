import type { Store } from '../../catalogue/records/store'
import type { Services } from '../../foundation/services'
import { getDateString } from '../../foundation/values/time'
import { openBasket } from '../../ordering/openBasket'
import { suggestFromCart } from '../../ordering/cart/suggestFromCart'
import { mayGoOn } from './mayGoOn'

/** The screen of a store's menu. */
export interface MenuHost {
  readonly store: Store
  readonly orderType: number
  readonly days: { readonly date: Date }
}

/** Leads on from the menu, past what goes well with the basket. Who can't go on is told why. */
export async function goToBasket(use: Services, host: MenuHost): Promise<void> {
  if (!mayGoOn(use, host)) return
  const { cart, cartTotals, navigation, suggestedItems } = use
  const params = { storeId: host.store.id }
  // Also where it was the only one: people have chosen from its menu.
  cart.wish({ day: getDateString(host.days.date) })
  suggestedItems.clear()
  suggestFromCart(use)
  const suggested = suggestedItems.retrieve([...cartTotals.getItemQuantityMap().keys()])
  if (suggested.length) await navigation.go('app.suggested-items', params)
  else await openBasket(use, params)
}
