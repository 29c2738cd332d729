import { ORDER_TYPE } from '../catalogue/records/orderTypes'
import type { Lifetime } from '../foundation/screens/Lifetime'
import type { Services } from '../foundation/services'
import { openBasket } from '../ordering/openBasket'
import type { Trade } from '../orders/records/trade'
import { pastOrderOf, type PastCartRules } from '../ordering/cart/pastCart'
import { bringForward, takeUpBasket } from '../ordering/cart/takeUpBasket'
import { takeUpOrder } from '../ordering/takeUpOrder'

/**
 * Opens the basket with all that the order has, or what people have made of it before. Until it is ordered, the old
 * order stands.
 */
export async function editOrder(
  use: Services,
  life: Lifetime,
  order: Trade,
  how: PastCartRules = { restores: true },
): Promise<void> {
  const rules = { ...how, edits: true }
  const isTakenUp =
    (await takeUpChanges(use, order)) || (await takeUpOrder(use, life, pastOrderOf(order, rules), rules))
  if (!isTakenUp) return
  const giveUp = endOnReturn(use)
  await openBasket(use, { storeId: order.storeId }).catch(giveUp)
}

/** Takes up what people had changed of the order before they lost the app, or went elsewhere. False: nothing. */
async function takeUpChanges(use: Services, { id, storeId }: Trade): Promise<boolean> {
  const { orderType, savedBaskets } = use
  await savedBaskets.populateIncompleteCarts()
  const changed = savedBaskets.baskets.find((one) => one.editOrderDetails?.originalOrder.id === id)
  if (!changed) return false
  orderType.setOrderType(changed.orderType, true)
  bringForward(use, changed)
  await takeUpBasket(use, storeId, 'present')
  return true
}

/**
 * Whoever goes back to the order leaves it as it is, and so does who never gets away from it. Else the next basket at that
 * store would replace it.
 */
function endOnReturn({ cart, navigation }: Services): () => void {
  const { cartId } = cart.state
  const { current: page } = navigation
  const giveUp = () => {
    stop()
    void cart.clearBasketAndCart(cartId)
  }
  const stop = navigation.onChange((to) => {
    if (to.id === page?.id) giveUp()
    else if (cart.state.cartId !== cartId) stop()
  })
  return giveUp
}

/** Orders the same once more, as far as it can still be had. */
export async function reorder(use: Services, life: Lifetime, order: Trade): Promise<void> {
  use.actions.record('Trade Reorder attempt', { page: 'LatestOrder' })
  const past = pastOrderOf(order, {})
  const { storeId } = past
  if (!(await takeUpOrder(use, life, past, { isKept: true, repeats: true, restores: true }))) return
  if (past.type === ORDER_TYPE.scanAndGo) await use.navigation.go('app.scan', { storeId })
  else await openBasket(use, { storeId })
}
