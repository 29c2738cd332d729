import type { OpeningPeriod, Store } from '../src/catalogue/records/store'
import { normaliseStore, type ReceivedStore } from '../src/catalogue/stores/normaliseStore'
import type { TimeTexts } from '../src/catalogue/times/weekTable'

const partsOf = (time: string) => time.split(':').map(Number) as [hour: number, minute: number]

/** A time of the week from Monday, 4 January 2027 on. */
export function at(
  time: string,
  day: 'Mon' | 'Tue' | 'Wed' | 'Thu' | 'Fri' | 'Sat' | 'Sun' = 'Mon',
  weeks = 0,
): Date {
  const days = ['Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat', 'Sun'].indexOf(day) + 7 * weeks
  return new Date(2027, 0, 4 + days, ...partsOf(time))
}

/** A period such as `8:00-17:00`; weekdays count from 0 for Sunday. */
export function open(hours: string, startWeekdayId: number, endWeekdayId = startWeekdayId): OpeningPeriod {
  const [start, end] = hours.split('-').map(partsOf) as [[number, number], [number, number]]
  return {
    startWeekdayId,
    endWeekdayId,
    startHour: start[0],
    startMinute: start[1],
    endHour: end[0],
    endMinute: end[1],
  }
}

export const daily = (...hours: string[]): OpeningPeriod[] =>
  [0, 1, 2, 3, 4, 5, 6].flatMap((weekday) => hours.map((range) => open(range, weekday)))

/** A holiday such as `2027-01-04 10:00-14:00`. */
export function holiday(text: string) {
  const [date = '', hours = ''] = text.split(' ')
  const { startHour, startMinute, endHour, endMinute } = open(hours, 0)
  const period = {
    date,
    openHour: startHour,
    openMinute: startMinute,
    closeHour: endHour,
    closeMinute: endMinute,
  }
  return { holidayOpeningPeriod: [period] }
}

export const aStore = (fields: ReceivedStore = {}): Store =>
  normaliseStore({ id: 1, maxOrderDaysInAdvance: 6, ...fields }, 1)

/** The 12-hour clock, and texts that show their key: `Key` for `KEY`. */
export const english: TimeTexts = {
  timeFormat: 0,
  translate: (key) => key.charAt(0) + key.slice(1).toLowerCase(),
}
