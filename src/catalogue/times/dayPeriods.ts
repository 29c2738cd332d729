import { getTimes } from '../../foundation/values/lists'
import { getDateString } from '../../foundation/values/time'
import type { OpeningPeriod } from '../records/store'

/** Minutes after midnight, the last one included. */
export interface MinuteRange {
  readonly start: number
  readonly end: number
}

/** A stretch of one weekday (0 Sunday); one with a date (`yyyy-mm-dd`) holds on that date only. */
export interface DayPeriod extends MinuteRange {
  readonly weekday: number
  readonly date: string | null
}

export const LAST_MINUTE = 24 * 60 - 1

export const isOpenRange = ({ start, end }: MinuteRange): boolean => start < end

export function minutesOf(hour: number | null | undefined, minute: number | null | undefined): number {
  return 60 * (hour ?? 0) + (minute ?? 0)
}

/**
 * Range from start to end. 0:00 to 0:00 means closed; any other end at 0:00 is the midnight after the start. Times
 * outside of the day are cut off: whoever looks for the next period would come back to the day before.
 */
export function rangeOf(start: number, end: number): MinuteRange {
  const last = end === 0 && start > 0 ? LAST_MINUTE : end
  return { start: Math.max(start, 0), end: Math.min(last, LAST_MINUTE) }
}

/** Cuts opening periods that run over several days into one for each day. Closed days have none. */
export function splitByDay(periods: readonly OpeningPeriod[]): DayPeriod[] {
  const pieces = periods.flatMap((period) => {
    const first = period.startWeekdayId % 7
    const nights = (period.endWeekdayId + 7 - first) % 7
    const start = minutesOf(period.startHour, period.startMinute)
    const end = minutesOf(period.endHour, period.endMinute)
    return getTimes(0, nights + 1).map((day) => ({
      ...rangeOf(day === 0 ? start : 0, day === nights ? end : LAST_MINUTE),
      weekday: (first + day) % 7,
      date: period.date ?? null,
    }))
  })
  return pieces.filter(isOpenRange)
}

/** The periods that hold on a date, in the order of the list. */
export function periodsOn<Period extends Pick<DayPeriod, 'weekday' | 'date'>>(
  periods: readonly Period[],
  date: Date,
): Period[] {
  const day = getDateString(date)
  return periods.filter((period) => period.weekday === date.getDay() && (period.date ?? day) === day)
}

/** Times that both lists have in common. */
export function intersect(periods: readonly DayPeriod[], others: readonly DayPeriod[]): DayPeriod[] {
  const common = periods.flatMap((period) =>
    others
      .filter(
        (other) =>
          other.weekday === period.weekday && (other.date ?? period.date) === (period.date ?? other.date),
      )
      .map((other) => ({
        weekday: period.weekday,
        date: period.date ?? other.date,
        start: Math.max(period.start, other.start),
        end: Math.min(period.end, other.end),
      })),
  )
  return common.filter(isOpenRange)
}

export function holds({ start, end }: MinuteRange, minute: number): boolean {
  return start <= minute && minute <= end
}
