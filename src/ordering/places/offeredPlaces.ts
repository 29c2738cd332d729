import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import { OWN_COUNTER, type MeetingRoom, type Store } from '../../catalogue/records/store'
import type { CustomerAddress } from '../../customer/records'
import { idFilterComparator } from '../../foundation/values/lists'
import type { RedspotPoint } from '../lockers/RedspotService'
import { isByRobot } from '../request/orderKind'

/** Somewhere an order can go. */
export interface Place {
  /** `OWN_COUNTER`, the id of the collection point, or `address_` and the id of the address. */
  id: string
  name: string
  /** The collection point whose hours, pace and position count. */
  point?: MeetingRoom | RedspotPoint
  address?: CustomerAddress
}

export interface PlaceQuestion {
  orderType: number
  /** Where the customer is checked in. */
  buildingId: number | null
  /** The collection point whose card was opened, at stores that have one for each. */
  chosenId: string
  /** What the store's own counter is called. */
  counterName: string
  addresses?: readonly CustomerAddress[]
  lockers?: readonly RedspotPoint[]
}

/** The places to which an order can go. There are none where robots go to addresses alone. */
export function offeredPlaces(store: Store, asked: PlaceQuestion): Place[] {
  const { addresses = [], chosenId, counterName, lockers = [], orderType } = asked
  const { multipleBuildings, noDefaultCollectionPoint, onlyLockers, tieredCollectionPoints } = store
  const counter = { id: OWN_COUNTER, name: counterName }
  if (isByRobot(store, orderType)) {
    if (store.deliveryAddressChoice === 1) return []
    const saved = store.deliveryAddressChoice === 2 ? addresses : []
    return [...store.meetingRooms.filter(isRobotStop).map(placeOf), ...saved.map(addressPlace)]
  }
  if (store.splitCollectionPoint) {
    const room = store.meetingRooms.find(({ id }) => idFilterComparator(id, chosenId))
    return [room ? placeOf(room) : counter]
  }
  const isDecided = store.hideCollectionPointSelection || store.preDecidedCollectionPoint
  if (isDecided && !multipleBuildings) return [counter]
  const rooms = store.meetingRooms.filter((room) => suits(room, store, asked))
  const points = onlyLockers && lockers.length ? [] : rooms
  const places = [...lockers, ...points].map(placeOf)
  const hasCounter = !(multipleBuildings || tieredCollectionPoints || onlyLockers || noDefaultCollectionPoint)
  return hasCounter || !places.length ? [counter, ...places] : places
}

/** Whether robots stop there: they find a stop by its position. */
const isRobotStop = ({ latitude, longitude, roomType }: MeetingRoom): boolean =>
  roomType === 'kiwi_collect' && !!latitude && !!longitude

function suits({ buildingId, roomType }: MeetingRoom, store: Store, asked: PlaceQuestion): boolean {
  const isForEvents = roomType === 'hospitality_collect'
  if (isForEvents !== (asked.orderType === ORDER_TYPE.hospitality)) return false
  if (roomType === 'kiwi_collect') return false
  if (store.onlyLockers && !isForEvents && roomType !== 'penguin_locker_station') return false
  return !store.buildingSpecificCollectionPoints || idFilterComparator(buildingId, asked.buildingId)
}

const placeOf = (point: MeetingRoom): Place => ({ id: String(point.id), name: point.name, point })

export const addressPlace = (address: CustomerAddress): Place => ({
  id: `address_${address.id}`,
  name: address.fullAddress || address.name,
  address,
})
