import { ORDER_STATE } from '../ordering/records/orderStates'
import type { Trade } from '../ordering/records/trade'
import { isOrderActive } from '../ordering/tracking/stage'

/** People can say something about food that they have had. Who closed the question may still answer it. */
export const canRate = (order: Trade): boolean =>
  order.state === ORDER_STATE.done && !isOrderActive(order) && (order.customerRating ?? 0) < 1
