import type { Store, StoreTable } from '../../catalogue/records/store'
import type { MinuteRange } from '../../catalogue/times/windows'

type Seating = Pick<Store, 'slotMaxUsers' | 'storeTables' | 'tableReservation'>

const USUAL_PLACES = 9

/** None where people reserve a place, whichever it will be. */
export const liveTables = ({ storeTables, tableReservation }: Seating): StoreTable[] =>
  tableReservation ? (storeTables ?? []).filter(({ retired }) => !retired) : []

/** How many can come at the same time. */
export const capacityOf = (store: Seating): number =>
  store.tableReservation ? liveTables(store).length : store.slotMaxUsers || USUAL_PLACES

/**
 * When slots of that length begin, all in minutes of the day. Each hour begins with a slot, even if the one before is
 * cut short. `now`: nobody comes earlier.
 */
export function slotStarts(windows: readonly MinuteRange[], length: number, now: number): number[] {
  return windows.flatMap(({ end, start }) => {
    const starts = []
    for (let at = firstStart(start, length, now); at < end; at = nextStart(at, length)) starts.push(at)
    return starts
  })
}

function firstStart(opening: number, length: number, now: number): number {
  const over = (now % 60) % length
  if (now < opening) return opening
  return leavesHour(now, length) ? nextHour(now) : now + (over && length - over)
}

const leavesHour = (at: number, length: number) => (at % 60) + length >= 60
const nextHour = (at: number) => 60 * (Math.floor(at / 60) + 1)
const nextStart = (at: number, length: number) => (leavesHour(at, length) ? nextHour(at) : at + length)
