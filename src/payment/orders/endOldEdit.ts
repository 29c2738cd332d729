import type { Services } from '../../foundation/services'
import { isOver } from '../../orders/records/orderStates'

type Uses = Pick<Services, 'cart' | 'latestOrder' | 'notices' | 'texts'>

/**
 * Ends the change of an order that is over by now. True: the basket is a new order, at its full price, and people know.
 */
export async function endOldEdit({ cart, latestOrder, notices, texts }: Uses): Promise<boolean> {
  const { editOrderDetails } = cart.state
  if (!editOrderDetails) return false
  const order = await latestOrder.refreshOrder(editOrderDetails.originalOrder.id).catch(() => null)
  if (!order || !isOver(order.state) || cart.state.editOrderDetails !== editOrderDetails) return false
  cart.endEdit()
  void notices.alert(texts.t('THIS_BASKET_IS_A_NEW_ORDER_NOW___'), texts.t('NOTICE'))
  return true
}
