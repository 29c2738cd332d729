import type { CloudDocuments, CloudRecord } from '../../platform/platform'

/** One place in a slot. All phones count the places in one cloud document for each outlet and day. */
export interface Place {
  storeId: number
  /** `yyyy-mm-dd` */
  date: string
  /** `HH:mm` */
  slot: string
  /** Only where people reserve tables. */
  tableId?: number
}

interface Counts {
  slots?: Record<string, number | undefined>
  tableSlots?: Record<string, Record<string, true> | undefined>
}

export const counterPath = ({ date, storeId }: Pick<Place, 'date' | 'storeId'>): string =>
  `reservationSlots/${storeId}/date/${date}`

/** How many have booked the slot, and their tables where they have some. */
export function bookingsOf(
  counts: CloudRecord | null,
  slot: string,
  byTable: boolean,
): { count: number; tableIds: string[] } {
  const { slots, tableSlots } = (counts ?? {}) as Counts
  const tableIds = Object.keys(tableSlots?.[slot] ?? {})
  return byTable ? { count: tableIds.length, tableIds } : { count: slots?.[slot] ?? 0, tableIds: [] }
}

/** The counts with one more booking; null when there is no room, or somebody else has the table. */
export function withPlace(
  counts: CloudRecord | null,
  { slot, tableId }: Pick<Place, 'slot' | 'tableId'>,
  capacity: number,
): CloudRecord | null {
  const { count, tableIds } = bookingsOf(counts, slot, tableId !== undefined)
  if (count >= capacity || tableIds.includes(String(tableId))) return null
  const { slots, tableSlots } = (counts ?? {}) as Counts
  return tableId === undefined
    ? { ...counts, slots: { ...slots, [slot]: count + 1 } }
    : { ...counts, tableSlots: { ...tableSlots, [slot]: { ...tableSlots?.[slot], [tableId]: true } } }
}

/** The counts with one booking less; null when there is none. */
export function withoutPlace(
  counts: CloudRecord | null,
  { slot, tableId }: Pick<Place, 'slot' | 'tableId'>,
): CloudRecord | null {
  const { count, tableIds } = bookingsOf(counts, slot, tableId !== undefined)
  const { slots, tableSlots } = (counts ?? {}) as Counts
  if (tableId === undefined) return count > 0 ? { ...counts, slots: { ...slots, [slot]: count - 1 } } : null
  if (!tableIds.includes(String(tableId))) return null
  const { [tableId]: _own, ...others } = tableSlots?.[slot] ?? {}
  return { ...counts, tableSlots: { ...tableSlots, [slot]: others } }
}

/** Counts the place as taken. False: somebody was faster. */
export async function takePlace(cloud: CloudDocuments, place: Place, capacity: number): Promise<boolean> {
  let isFree = false
  await cloud.transaction(counterPath(place), (counts) => {
    const taken = withPlace(counts, place, capacity)
    isFree = taken !== null
    return taken
  })
  return isFree
}

export const giveBackPlace = (cloud: CloudDocuments, place: Place): Promise<void> =>
  cloud.transaction(counterPath(place), (counts) => withoutPlace(counts, place))
