import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { MeetingRoom, Store } from '../../catalogue/records/store'
import { isByRobot } from '../request/orderKind'

const MINUTE = 60_000

/** Minutes between two times that can be chosen for an order. */
export function timeStep(
  store: Pick<Store, 'kiwiBot' | 'timeIntervalMinutes' | 'timeIntervalMinutesKiwi'>,
  point: MeetingRoom | null,
  orderType: number,
): number {
  return (
    point?.timeIntervalMinutes ||
    (isByRobot(store, orderType) && store.timeIntervalMinutesKiwi) ||
    store.timeIntervalMinutes ||
    5
  )
}

/** Milliseconds, with the way to the customer. */
export function preparationTime(seconds: number, point: MeetingRoom | null, orderType: number): number {
  const way = point?.additionalPrepTimeMinutes || (orderType === ORDER_TYPE.delivery ? 30 : 0)
  return 1000 * seconds + way * MINUTE
}
