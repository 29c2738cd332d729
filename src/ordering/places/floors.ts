import type { MeetingRoom, Store } from '../../catalogue/records/store'
import { shallowUniqueArray } from '../../foundation/values/lists'
import type { Place } from './offeredPlaces'

/** Numbered floors from the lowest up, then the others as they come. */
export function floorsOf(places: readonly Place[]): string[] {
  const floors = shallowUniqueArray(places.map(floorOf))
  const isNumber = (floor: string) => /^\d+$/.test(floor)
  const numbered = floors.filter(isNumber).toSorted((a, b) => Number(a) - Number(b))
  return [...numbered, ...floors.filter((floor) => !isNumber(floor))]
}

export const floorOf = ({ point }: Place): string => String(point?.floor ?? '')

/** The collection point that an order calls by its name, or by where it lies. */
export const pointNamed = (store: Pick<Store, 'allMeetingRooms'>, name: string): MeetingRoom | null =>
  store.allMeetingRooms.find((point) => pointLabel(point) === name || point.name === name) ?? null

/** Where a collection point lies in the building, such as `2, East, Library`. */
export const pointLabel = ({ block, floor, name }: MeetingRoom): string =>
  [floor, block, name].filter(Boolean).join(', ')
