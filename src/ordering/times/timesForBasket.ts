import { basketTimes } from '../../catalogue/times/earliestCollection'
import type { PossibleTimes } from '../../catalogue/times/offeredTimes'
import { ANY_ORDER_TYPE } from '../../catalogue/times/orderingPeriods'
import type { Services } from '../../foundation/services'
import { earliestTimeStep } from '../../foundation/values/time'
import { orderPace, type TimeQuestion } from './orderPace'

type Basket = Omit<TimeQuestion, 'orderType'>

/** When a basket can be ready from that day on; null when its dishes and its collection point have no time in common. */
export function timesForBasket(use: Services, basket: Basket, from: Date): PossibleTimes | null {
  const pace = orderPace(use, { ...basket, orderType: use.orderType.getOrderType() }, ANY_ORDER_TYPE)
  const date = earliestTimeStep(from, pace.step)
  const earliest = use.orderTimes.calculateEarliestCollectionTime({ ...pace, date }, basketTimes)
  return earliest && { ...pace, earliest }
}
