import type { MeetingRoom, Store } from '../../catalogue/records/store'
import type { TextKey } from '../../foundation/texts/keys'
import { shallowUniqueArray } from '../../foundation/values/lists'

/** The part of a menu that an ordered dish belongs to. */
interface OrderedPart {
  id: number
  /** Where dishes of this part are collected; empty: nothing says so. */
  collectionPointName: string
}

const SEVERAL: TextKey = 'MULTIPLE_LOCATIONS'

/** Where an order waits at a store whose menu decides it; null where it doesn't say. */
export function decidedPoint(
  { allMeetingRooms }: Pick<Store, 'allMeetingRooms'>,
  parts: readonly OrderedPart[],
): { name: string; point: MeetingRoom | null } | null {
  const named = parts.filter(({ collectionPointName }) => collectionPointName)
  const names = shallowUniqueArray(named.map(({ collectionPointName }) => collectionPointName))
  if (names.length !== 1) return names.length ? { name: SEVERAL, point: null } : null
  const [{ id } = { id: 0 }] = named
  const point = allMeetingRooms.find(
    ({ name, retired, roomType, subcategoryIds }) =>
      !retired && roomType === 'subcategory_specific' && name === names[0] && subcategoryIds?.includes(id),
  )
  return { name: names[0]!, point: point ?? null }
}
