import type { Store } from '../../catalogue/records/store'
import type { GoParams } from '../../foundation/navigation/routes'
import type { Services } from '../../foundation/services'
import { openBasket } from '../../ordering/openBasket'
import { suggestFromCart } from '../../ordering/cart/suggestFromCart'
import { mayOrder } from './mayOrder'

/** The screen of a store's menu. */
export interface MenuHost {
  readonly store: Store
  readonly orderType: number
  readonly days: { readonly date: Date }
}

/** Leads on from the menu, past what goes well with the basket. Who can't go on is told why. */
export async function goToBasket(
  use: Services,
  host: MenuHost,
  more: Omit<GoParams<'app.store-basket'>, 'storeId' | 'selectedDate'>,
): Promise<void> {
  if (!mayOrder(use, host)) return
  const { cartTotals, navigation, suggestedItems } = use
  const { date } = host.days
  const params = { ...more, storeId: host.store.id, selectedDate: date.getTime() }
  suggestedItems.clear()
  suggestFromCart(use, date)
  const suggested = suggestedItems.retrieve([...cartTotals.getItemQuantityMap().keys()])
  if (suggested.length) await navigation.go('app.suggested-items', params)
  else await openBasket(use, params)
}
