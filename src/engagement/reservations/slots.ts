import type { Store, StoreTable } from '../../catalogue/records/store'
import { ANY_ORDER_TYPE, storePeriods } from '../../catalogue/times/orderingPeriods'
import type { MinuteRange } from '../../catalogue/times/dayPeriods'
import { slotMinutes } from '../../customer/ReservationService'
import { minuteOfDay } from '../../foundation/values/days'
import { convertToTimeString } from '../../foundation/values/time'
import type { CloudRecord } from '../../platform/platform'
import { bookingsOf } from './places'

/** One of today's slots. */
export interface ReservationSlot {
  /** Name as people read it. */
  name: string
  /** `HH:mm` */
  value: string
  /** Number of free places; null until the first counts have come. */
  available: number | null
  tableIdsBooked: readonly string[]
}

type Seating = Pick<Store, 'slotMaxUsers' | 'storeTables' | 'tableReservation'>

const USUAL_PLACES = 9

/** The tables to choose from. None where people reserve a place without a table. */
export const liveTables = ({ storeTables, tableReservation }: Seating): StoreTable[] =>
  tableReservation ? (storeTables ?? []).filter(({ retired }) => !retired) : []

/** How many reservations a slot takes. */
export const capacityOf = (store: Seating): number =>
  store.tableReservation ? liveTables(store).length : store.slotMaxUsers || USUAL_PLACES

/**
 * The slots of a day that are still to come, with their free places. `counts`: undefined until it has come. `opened`:
 * when the screen was opened.
 */
export function slotsOf(
  store: Store,
  counts: CloudRecord | null | undefined,
  { opened, now }: { opened: Date; now: Date },
  nameOf: (hour: number, minute: number) => string,
): ReservationSlot[] {
  const periods = storePeriods(store, ANY_ORDER_TYPE, opened)
  return slotStarts(periods, slotMinutes(store), minuteOfDay(opened))
    .filter((start) => start >= minuteOfDay(now))
    .map((start) => {
      const time = [Math.floor(start / 60), start % 60] as const
      const value = convertToTimeString(...time, 1)
      const { count, tableIds } = bookingsOf(counts ?? null, value, !!store.tableReservation)
      const available = counts === undefined ? null : capacityOf(store) - count
      return { name: nameOf(...time), value, available, tableIdsBooked: tableIds }
    })
}

/** The minutes of the day at which slots begin, from `now` on. Each hour begins with a new slot. */
export function slotStarts(periods: readonly MinuteRange[], length: number, now: number): number[] {
  return periods.flatMap(({ end, start }) => {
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
