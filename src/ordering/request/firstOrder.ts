/*
 * Works out type, style and cost centre for a new draft from the basket and the store. A style
 * wished for earlier counts only while the store still offers it; otherwise the usual style
 * applies.
 */
import type { Store } from '../../catalogue/records/store'
import type { Services } from '../../foundation/services'
import { firstStyle, type OrderDraft } from './orderDraft'
import { orderStyles, typeOfStyle } from './orderStyles'

/** What the basket tells of an order that begins. */
export function firstOrder(
  { cart, orderType }: Services,
  store: Store,
): Pick<OrderDraft, 'costCentre' | 'orderType' | 'style'> {
  const { editOrderDetails, eposQRCode, wishes } = cart.state
  const { costCentre: text = null, accountNumber = null } = editOrderDetails?.originalOrder ?? {}
  const type = orderType.getOrderType()
  const wished = orderStyles(store, !!eposQRCode).find(({ style }) => style === wishes.style)
  // At a robot store, a wish for takeaway turns the type delivery into order ahead.
  return {
    costCentre: { text, accountNumber },
    orderType: wished ? typeOfStyle(wished.style, store, type) : type,
    style: wished?.style ?? firstStyle(store, type),
  }
}
