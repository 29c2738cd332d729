/*
 * Turns what a request says of its place into the fields that a trade record keeps for it. Each
 * kind of place adds its fields only when the request has it, so one order can carry several. A
 * room with a penguinStationId also gets a locker, which lockerFor works out from the order's
 * items.
 */
import { ORDER_STYLE, ORDER_TYPE } from '../../src/catalogue/records/orderTypes'
import type { Trade, TradeItem } from '../../src/orders/records/trade'
import { firstJob } from './couriers'
import type { StoreRecord } from '../site/stores'
import type { OrderRequest } from './request'

/** Place of an order: a counter, a room, a locker, a table or an address. */
export function placeOf(
  store: StoreRecord,
  request: OrderRequest,
  items: readonly TradeItem[],
): Partial<Trade> {
  const { meetingRoomId, redspotLockerReservation: reserved, tableId, destinationLatitude } = request
  // Ids are compared as text, because a request may send the room as a number or as a string.
  const room = store.allMeetingRooms?.find((one) => String(one.id) === String(meetingRoomId))
  const address = [request.destinationDeliveryAddressOne, request.destinationPostcode].filter(Boolean)
  // An address alone is enough, whatever the type or style. A delivery without coordinates falls
  // back to those of the outlet.
  const isBrought =
    request.type === ORDER_TYPE.delivery || request.style === ORDER_STYLE.delivery || address.length > 0
  return {
    ...(meetingRoomId && { meetingRoomId }),
    ...(room && { meetingRoomsName: room.name }),
    ...(room?.penguinStationId && { lockerInfo: lockerFor(items) }),
    ...(reserved && {
      redSpotReservation: {
        openedSlot: null,
        lockerName: reserved.redspotLocationCode,
        staffCode: String(10_000 + reserved.redspotLockerId),
      },
    }),
    ...(tableId && { tableName: store.storeTables?.find((table) => table.id === tableId)?.name }),
    ...(isBrought && {
      tradeAddress: address.join(', '),
      deliveryJob: firstJob(store, Date.now(), request.requestedCompletionTime ?? undefined),
      deliveryDestination: {
        latitude: destinationLatitude ?? store.latitude,
        longitude: request.destinationLongitude ?? store.longitude,
      },
    }),
  }
}

/** The locker for an order, which one door holds whole. */
function lockerFor(items: readonly TradeItem[]) {
  const number = items[0]?.id ?? 0
  // Padding keeps four digits: item 24 gives 190056, then 56, so the code is 0056 and the door 24
  // % 24 = 0.
  const pickingCode = String((number * 7919) % 10_000).padStart(4, '0')
  const door = { penguinLockerId: number % 24, lockerName: `Door ${number % 24}`, pickingCode }
  return { pickingCode, lockerDataArray: items.map(({ id }) => ({ ...door, tradeItemId: id })) }
}
