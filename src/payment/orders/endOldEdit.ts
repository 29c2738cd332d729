import type { Services } from '../../foundation/services'
import { isOver, ORDER_STATE } from '../../orders/records/orderStates'

/**
 * Ends the change of an order that is over by now. True: the basket is a new order, at its full price, and people know.
 */
export async function endOldEdit({ cart, latestOrder, notices, texts }: Services): Promise<boolean> {
  const { editOrderDetails } = cart.state
  if (!editOrderDetails) return false
  const order = await latestOrder.refreshOrder(editOrderDetails.originalOrder.id).catch(() => null)
  if (!order || !isOver(order.state) || cart.state.editOrderDetails !== editOrderDetails) return false
  cart.endEdit()
  // Another phone or tab has changed it, and whoever presses again gets both.
  const isChanged = order.state === ORDER_STATE.altered
  const message = isChanged ? 'THIS_ORDER_HAS_BEEN_CHANGED_ALREADY___' : 'THIS_BASKET_IS_A_NEW_ORDER_NOW___'
  void notices.alert(texts.t(message), texts.t('NOTICE'))
  return true
}
