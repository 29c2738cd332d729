import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { Trade } from '../records/trade'

const named: readonly number[] = [ORDER_TYPE.hospitality, ORDER_TYPE.orderAhead, ORDER_TYPE.prepareOnArrival]

/** Whether the order waits at a place of its own. */
export const hasPlace = ({ type }: Trade): boolean => named.includes(type)

/** Whether nobody has to go anywhere for the order: it comes to the door or to the table. */
export const isBrought = ({ tableName, tradeAddress, type }: Trade): boolean =>
  type === ORDER_TYPE.delivery || !!tableName || !!tradeAddress

/** Where the order is handed over; empty when nothing names the place. */
export function getPlace(trade: Trade): string {
  const { tableName, redSpotReservation: locker, tradeAddress, meetingRoom, store } = trade
  return (
    tableName ||
    locker?.openedSlot ||
    locker?.lockerName ||
    tradeAddress ||
    meetingRoom?.name ||
    store?.collectionPointName ||
    ''
  )
}
