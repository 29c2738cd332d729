import { ORDER_STATE } from '../orders/records/orderStates'
import type { Trade } from '../orders/records/trade'
import { isOrderActive } from '../orders/tracking/stage'

/** Whether an order can be rated: people have had it by then. Whoever closed the question may still answer it. */
export const canRate = (order: Trade): boolean =>
  order.state === ORDER_STATE.done && !isOrderActive(order) && (order.customerRating ?? 0) < 1
