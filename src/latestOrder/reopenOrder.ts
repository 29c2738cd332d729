import type { Lifetime } from '../foundation/screens/lifetime'
import type { Services } from '../foundation/services'
import { openBasket } from '../ordering/openBasket'
import { orderAgain } from '../ordering/orderAgain'
import type { Trade } from '../orders/records/trade'
import { pastOrderOf, type PastCartRules } from '../ordering/cart/pastCart'
import { takeUpOrder } from '../ordering/takeUpOrder'

type Uses = Parameters<typeof takeUpOrder>[0] &
  Parameters<typeof openBasket>[0] &
  Pick<Services, 'savedBaskets'>

/** Opens the basket with all that the order has. Until it is ordered, the old order stands. */
export async function editOrder(
  use: Uses,
  life: Lifetime,
  order: Trade,
  how: PastCartRules = { restores: true },
): Promise<void> {
  await use.savedBaskets.populateIncompleteCarts()
  const rules = { ...how, edits: true }
  if (!(await takeUpOrder(use, life, pastOrderOf(order, rules), rules))) return
  const giveUp = endOnReturn(use)
  await openBasket(use, { storeId: order.storeId }).catch(giveUp)
}

/**
 * Whoever goes back to the order leaves it as it is, and so does who never gets away from it. Else the next basket at that
 * store would replace it. The one that people had begun there comes back, also once the changed order is placed.
 */
function endOnReturn({ cart, navigation, orderType, savedBaskets }: Uses): () => void {
  const { cartId, storeId } = cart.state
  const { current: page } = navigation
  const type = orderType.getOrderType()
  const inItsPlace = () =>
    savedBaskets.baskets.find((one) => one.storeId === storeId && one.orderType === type)
  const before = inItsPlace()
  const begun = before?.editOrderDetails ? undefined : before
  const giveUp = () => {
    stop()
    void cart.clearBasketAndCart(cartId)
    if (begun) savedBaskets.keep(begun)
  }
  const stop = navigation.onChange((to) => {
    if (to.id === page?.id) giveUp()
    else if (cart.state.cartId !== cartId) {
      stop()
      if (begun && !inItsPlace()) savedBaskets.keep(begun)
    }
  })
  return giveUp
}

/** Another order like it, with what can still be had. */
export async function reorder(use: Uses, life: Lifetime, order: Trade): Promise<void> {
  use.actions.record('Trade Reorder attempt', { page: 'LatestOrder' })
  await orderAgain(use, life, pastOrderOf(order, {}))
}
