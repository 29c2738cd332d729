import { ORDER_STATE } from '../../orders/records/orderStates'
import type { Trade } from '../../orders/records/trade'
import { hasRobotArrived } from '../../orders/tracking/couriers'

/** A door of a station of the site, a door of an outside operator's locker, or the lid of a robot. */
export type Door = 'locker' | 'slot' | 'lid'

/** What has to be opened before people have their order. */
export function doorsOf(trade: Trade): Door[] {
  const doors: [Door, boolean][] = [
    ['locker', !!trade.lockerInfo],
    ['slot', !!trade.redSpotReservation && trade.state === ORDER_STATE.done],
    ['lid', hasRobotArrived(trade)],
  ]
  return doors.flatMap(([door, isThere]) => (isThere ? [door] : []))
}

/** Milliseconds for which a locker keeps an order after its time. Where that isn't known, only the locker can say. */
const KEPT = 20 * 60_000

export const waitsInLocker = (
  { requestedCompletionTime, state }: Pick<Trade, 'requestedCompletionTime' | 'state'>,
  now: number,
): boolean => state === ORDER_STATE.done && (requestedCompletionTime ?? Infinity) + KEPT > now
