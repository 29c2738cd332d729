import { dayPrefixes, type DailyHours, type GeneralHours } from '../records/store'
import { LAST_MINUTE, minutesOf, rangeOf, type MinuteRange } from './windows'

/** The one time for every day of older records; null when it isn't set, which 0 in all of its fields means. */
export function generalTime(times: GeneralHours): MinuteRange | null {
  const start = minutesOf(times.openHour, times.openMinute)
  const end = minutesOf(times.closeHour, times.closeMinute)
  return start || end ? rangeOf(start, end) : null
}

/** The time that older records give a weekday of its own; null when it isn't set. */
export function weekdayTime(times: DailyHours, weekday: number): MinuteRange | null {
  const day = dayPrefixes[weekday]!
  if (times[`${day}AlwaysOpen`]) return { start: 0, end: LAST_MINUTE }
  return generalTime({
    openHour: times[`${day}OpenHour`],
    openMinute: times[`${day}OpenMinute`],
    closeHour: times[`${day}CloseHour`],
    closeMinute: times[`${day}CloseMinute`],
  })
}
