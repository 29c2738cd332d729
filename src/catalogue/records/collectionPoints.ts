/** Ids of a store's own counter and of no point at all. All ids of collection points are compared as text. */
export const OWN_COUNTER = '-1'
export const NO_COLLECTION_POINT = '-2'

/** A collection point, locker station or room of a store. */
export interface MeetingRoom {
  id: number | string
  name: string
  /** Kind of the place. Values without a name here are plain collection points. */
  roomType?:
    | 'hospitality_collect'
    | 'kiwi_collect'
    | 'penguin_locker_station'
    | 'subcategory_specific'
    | (string & {})
    | null
  subcategoryIds?: number[] | null
  buildingId?: number | null
  floor?: string | null
  block?: string | null
  iconFilename?: string | null
  imageFilename?: string | null
  openHour?: number | null
  openMinute?: number | null
  closeHour?: number | null
  closeMinute?: number | null
  timeIntervalMinutes?: number | null
  additionalPrepTimeMinutes?: number | null
  latitude?: number | null
  longitude?: number | null
  retired?: boolean | null
  penguinStationId?: number | string | null
}
