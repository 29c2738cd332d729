import { dayPrefixes, type DailyHours, type GeneralHours } from '../records/store'
import { LAST_MINUTE, minutesOf, rangeOf, type MinuteRange } from './dayPeriods'

/** The one time for every day of older records; null when it isn't set, which 0 in all of its fields means. */
export function generalTime(times: GeneralHours): MinuteRange | null {
  const start = minutesOf(times.openHour, times.openMinute)
  const end = minutesOf(times.closeHour, times.closeMinute)
  return start || end ? rangeOf(start, end) : null
}

/** Names of the fields by weekday, made once: large menus are asked for them tens of thousands of times. */
const weekdayFields = dayPrefixes.map(
  (day) =>
    ({
      alwaysOpen: `${day}AlwaysOpen`,
      openHour: `${day}OpenHour`,
      openMinute: `${day}OpenMinute`,
      closeHour: `${day}CloseHour`,
      closeMinute: `${day}CloseMinute`,
    }) as const,
)

/** The time that older records give a weekday of its own; null when it isn't set. */
export function weekdayTime(times: DailyHours, weekday: number): MinuteRange | null {
  const { alwaysOpen, openHour, openMinute, closeHour, closeMinute } = weekdayFields[weekday]!
  if (times[alwaysOpen]) return { start: 0, end: LAST_MINUTE }
  return generalTime({
    openHour: times[openHour],
    openMinute: times[openMinute],
    closeHour: times[closeHour],
    closeMinute: times[closeMinute],
  })
}
