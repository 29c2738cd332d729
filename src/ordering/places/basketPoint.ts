import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import { NO_COLLECTION_POINT, OWN_COUNTER, type MeetingRoom, type Store } from '../../catalogue/records/store'
import { idFilterComparator } from '../../foundation/values/lists'

export interface PointChoice {
  orderType: number
  /** Where the customer is checked in. */
  buildingId: number | null
  /** What was chosen before, as `ChosenPlaceService` keeps it. */
  chosenId: string
  /** From 0 to below 1: which one it is where the store spreads its orders. */
  chance: number
}

/** The id of the collection point that a basket counts on until the checkout asks for one. */
export function basketPointId(store: Store, choice: PointChoice): string {
  // The customer came through the card of one point.
  if (store.splitCollectionPoint) return choice.chosenId
  const offered = offeredIds(store, choice)
  if (store.randomiseCollectionPoints) return offered[Math.floor(choice.chance * offered.length)]!
  if (offered.length === 1) return offered[0]!
  return offered.includes(choice.chosenId) ? choice.chosenId : NO_COLLECTION_POINT
}

/** Never empty. */
function offeredIds(store: Store, choice: PointChoice): string[] {
  const { multipleBuildings, tieredCollectionPoints, onlyLockers, noDefaultCollectionPoint } = store
  if (store.hideCollectionPointSelection && !multipleBuildings) return [OWN_COUNTER]
  const ids = store.meetingRooms.filter((room) => isOffered(room, store, choice)).map(({ id }) => String(id))
  const hasCounter = !(multipleBuildings || tieredCollectionPoints || onlyLockers || noDefaultCollectionPoint)
  return hasCounter || !ids.length ? [OWN_COUNTER, ...ids] : ids
}

function isOffered({ roomType, buildingId }: MeetingRoom, store: Store, choice: PointChoice): boolean {
  const isForEvents = roomType === 'hospitality_collect'
  if (isForEvents !== (choice.orderType === ORDER_TYPE.hospitality)) return false
  if (store.onlyLockers && roomType !== 'penguin_locker_station') return false
  return !store.buildingSpecificCollectionPoints || idFilterComparator(buildingId, choice.buildingId)
}
