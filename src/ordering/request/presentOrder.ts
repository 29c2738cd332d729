import type { Services } from '../../foundation/services'
import { deepClone } from '../../foundation/values/copy'
import { orderRecord, type ChosenOrder, type OrderRecord } from './orderRecord'

/** The order of the present cart as it is now, whatever happens later on the screen. */
export const presentOrder = (
  { cart, customer, pendingLink, session }: Services,
  chosen: Pick<ChosenOrder, 'badges' | 'draft' | 'split' | 'store'>,
): OrderRecord =>
  deepClone(
    orderRecord({
      ...chosen,
      cart: cart.state,
      customer: customer.load(),
      isKioskTablet: session.state.isKioskTablet,
      link: pendingLink.placeAt(chosen.store.id),
    }),
  )
