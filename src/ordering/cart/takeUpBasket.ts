import type { Services } from '../../foundation/services'
import type { IncompleteCart } from './savedBaskets'

/**
 * Makes the store's open basket the cart, which the phone keeps from now on. If it is the cart already, it stays. What
 * is added while the phone looks for the basket joins it. `ofType`: `present` where people choose for the type of order
 * that they have come for. `any` for a screen that may open without its cart, after a reload or by its address: the
 * store's last basket brings its type along.
 */
export async function takeUpBasket(use: Services, storeId: number, ofType: 'any' | 'present'): Promise<void> {
  const { cart, orderType, savedBaskets, stores } = use
  const { isKept, lines, storeId: present } = cart.state
  const isThere = ofType === 'any' ? lines.length > 0 : isKept
  if (!isThere || present !== storeId) {
    const wanted = ofType === 'present' ? orderType.getOrderType() : null
    cart.begin({ storeId })
    const { cartId } = cart.state
    await savedBaskets.populateIncompleteCarts()
    // Somebody has gone on to another basket.
    if (cart.state.cartId !== cartId) return
    const found = savedBaskets.baskets.find(
      (one) => one.storeId === storeId && (wanted === null || one.orderType === wanted),
    )
    if (found) {
      const { id, cart: kept, orderType: type, ...more } = found
      orderType.setOrderType(type, true)
      cart.begin({ ...more, cartId: id, lines: [...kept, ...cart.state.lines] })
    }
    cart.saveIncompleteCart()
  }
  // At other stores, the backend forms deals by itself.
  if (!stores.getStore(storeId)?.autoBundleMealDeal) cart.addMealDealIds([1])
}

/** Makes this basket the one that opens, of two at a store. */
export function bringForward({ cart, savedBaskets }: Services, basket: IncompleteCart): void {
  if (cart.state.cartId === basket.id) return
  cart.begin({ storeId: 0 })
  savedBaskets.keep(basket)
}
