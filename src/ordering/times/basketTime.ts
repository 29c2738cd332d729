import { basketTimes } from '../../catalogue/times/earliestCollection'
import { ANY_ORDER_TYPE } from '../../catalogue/times/orderingWindows'
import type { Services } from '../../foundation/services'
import { earliestTimeStep } from '../../foundation/values/time'
import { orderPace, type PlannedOrder } from './orderPace'

type Uses = Pick<Services, 'menus' | 'orderTimes' | 'orderType'>

/** When a basket can be ready at the earliest; null when its dishes and its collection point have no time in common. */
export function basketTime(use: Uses, basket: Omit<PlannedOrder, 'orderType'>): Date | null {
  const pace = orderPace(use, { ...basket, orderType: use.orderType.getOrderType() }, ANY_ORDER_TYPE)
  const date = earliestTimeStep(new Date(), pace.step)
  return use.orderTimes.calculateEarliestCollectionTime({ ...pace, date }, basketTimes)
}
