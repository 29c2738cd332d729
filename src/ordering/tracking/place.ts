import type { Trade } from '../records/trade'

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
