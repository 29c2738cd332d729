import type { Services } from '../../foundation/services'
import { noCart } from '../cart/noCart'
import { addedSince } from './addedSince'
import type { OrderedBasket } from './sentOrder'

/** Removes a basket that has become an order. What people have added since stays, in a basket of its own. */
export function leaveOrdered(use: Services, { cartId, dishes }: OrderedBasket): Promise<void> {
  const { cart, cartTotals, savedBaskets } = use
  const { accepted, isKept, lines, storeId } = cart.state
  const isPresent = cartId === cart.state.cartId
  const left = savedBaskets.baskets.find(({ id }) => id === cartId)
  const added = addedSince(isPresent ? lines : (left?.cart ?? []), dishes, cartTotals.menu)
  if (!added.length) return cart.clearBasketAndCart(cartId, true)
  // Tip, notes and the event to change were of the order.
  const { cartId: id, editOrderDetails, fromReorderTradeId, giftCard, refused, wishes } = noCart()
  const fresh = { id, editOrderDetails, fromReorderTradeId, giftCard, refused, wishes }
  if (isPresent) cart.begin({ accepted, cartId: id, isKept, lines: added, storeId })
  return left ? savedBaskets.replace(cartId, { ...left, ...fresh, cart: added }) : Promise.resolve()
}
