import { ORDER_TYPE } from '../../src/catalogue/records/orderTypes'
import type { Trade } from '../../src/ordering/records/trade'
import { firstJob } from './couriers'
import type { StoreRecord } from '../site/stores'
import type { OrderRequest } from './request'

const BROUGHT = 2

/** Where an order goes: a counter, a room, a locker, a table or an address. */
export function placeOf(id: number, store: StoreRecord, request: OrderRequest): Partial<Trade> {
  const { meetingRoomId, redspotLockerReservation: reserved, tableId, destinationLatitude } = request
  const room = store.allMeetingRooms?.find((one) => String(one.id) === String(meetingRoomId))
  const isBrought = request.type === ORDER_TYPE.delivery || request.style === BROUGHT
  return {
    ...(meetingRoomId && { meetingRoomId }),
    ...(room?.penguinStationId && { lockerInfo: { pickingCode: pickingCode(id), lockerDataArray: [] } }),
    ...(reserved && { redSpotReservation: { openedSlot: null, lockerName: reserved.redspotLocationCode } }),
    ...(tableId && { tableName: store.storeTables?.find((table) => table.id === tableId)?.name }),
    ...(isBrought && {
      tradeAddress: [request.destinationDeliveryAddressOne, request.destinationPostcode].join(', '),
      deliveryJob: firstJob(store, Date.now()),
      deliveryDestination: {
        latitude: destinationLatitude ?? store.latitude,
        longitude: request.destinationLongitude ?? store.longitude,
      },
    }),
  }
}

const pickingCode = (id: number) => String((id * 7919) % 10_000).padStart(4, '0')
