import { OWN_COUNTER, type MeetingRoom, type Store } from '../catalogue/records/store'
import type { TextKey } from '../foundation/texts/keys'
import { ORDER_TYPE } from '../catalogue/records/orderTypes'

/** A shop without tills or a fridge that opens by itself: each has an entry of its own. */
export type UnstaffedKind = 'AIFI' | 'VENDING' | 'JWO' | 'DELIGO'

type Kind = Partial<
  Pick<
    Store,
    | 'aifiId'
    | 'aifiEnabled'
    | 'selecta'
    | 'amazonJwo'
    | 'deligoTag'
    | 'hasOfficeCollection'
    | 'hasScanAndGo'
    | 'hasHospitality'
    | 'hasViewOnly'
    | 'kiwiBot'
    | 'distributionPostcode'
  >
>

/** Kind of a store without staff; null: people serve there, or the app itself is the till. */
export function unstaffedKind(store: Kind): UnstaffedKind | null {
  if (store.aifiId && store.aifiEnabled) return 'AIFI'
  if (store.selecta) return 'VENDING'
  if (store.amazonJwo) return 'JWO'
  return store.deligoTag ? 'DELIGO' : null
}

/** Whether nothing can be ordered ahead: people scan what they take. */
export const isScanOnly = (store: Kind): boolean => !!store.hasScanAndGo && !store.hasOfficeCollection

export const delivers = (store: Kind): boolean => !!(store.kiwiBot || store.distributionPostcode)

/** An order type that isn't named here is served by every store. */
const served: Record<number, (store: Kind) => boolean> = {
  [ORDER_TYPE.scanAndGo]: (store) => !!store.hasScanAndGo,
  [ORDER_TYPE.hospitality]: (store) => !!store.hasHospitality,
  [ORDER_TYPE.orderAhead]: (store) => !!(store.hasOfficeCollection || store.hasScanAndGo),
}

export const fitsOrderType = (store: Kind, orderType: number): boolean => served[orderType]?.(store) ?? true

interface OrderMethod {
  id: string
  text: TextKey
  offeredBy: (store: Kind) => boolean
}

/** The ways to order by which people can filter stores. */
export const orderMethods: readonly OrderMethod[] = [
  { id: '1', text: 'PICKUP', offeredBy: (store) => !!store.hasOfficeCollection && !store.hasViewOnly },
  { id: '2', text: 'DELIVERY', offeredBy: (store) => delivers(store) && !store.hasViewOnly },
  { id: '3', text: 'SCAN_AND_GO', offeredBy: (store) => isScanOnly(store) && !store.hasViewOnly },
  { id: '4', text: 'VIEW_ONLY', offeredBy: (store) => !!store.hasViewOnly },
]

export interface CollectionPoint {
  meetingRoomId: string
  name: string
}

type Places = Pick<Store, 'collectionPointName' | 'meetingRooms' | 'splitCollectionPoint'>

/** The store's own counter. `translate` names it where the store doesn't. */
export const ownCounterName = (store: Places, translate: (key: TextKey) => string): string =>
  store.collectionPointName || translate('COMMUNITY_COLLECTION_POINT')

const servesCatering = (room: MeetingRoom): boolean => room.roomType === 'hospitality_collect'

/** The places of a store that lists each of them by itself; null for all others. */
export function listedCollectionPoints(
  store: Places,
  orderType: number,
  translate: (key: TextKey) => string,
): CollectionPoint[] | null {
  if (!store.splitCollectionPoint || orderType === ORDER_TYPE.scanAndGo) return null
  const catering = orderType === ORDER_TYPE.hospitality
  const rooms = catering ? store.meetingRooms.filter(servesCatering) : store.meetingRooms
  const ownCounter = { meetingRoomId: OWN_COUNTER, name: ownCounterName(store, translate) }
  return [
    ...(catering && rooms.length ? [] : [ownCounter]),
    ...rooms.map(({ id, name }) => ({ meetingRoomId: String(id), name })),
  ]
}
