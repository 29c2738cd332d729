import { getTimes } from '../../foundation/values/lists'
import { getDateString } from '../../foundation/values/time'
import type { OpeningPeriod } from '../records/store'

/** Minutes after midnight, the last one included. */
export interface MinuteRange {
  readonly start: number
  readonly end: number
}

/** A stretch of one weekday (0 Sunday); one with a date (`yyyy-mm-dd`) holds on that date only. */
export interface DayWindow extends MinuteRange {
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
 * outside of the day are cut off: whoever looks for the next window would come back to the day before.
 */
export function rangeOf(start: number, end: number): MinuteRange {
  const last = end === 0 && start > 0 ? LAST_MINUTE : end
  return { start: Math.max(start, 0), end: Math.min(last, LAST_MINUTE) }
}

/** Cuts windows that run over several days into one for each day. Closed days have none. */
export function splitByDay(periods: readonly OpeningPeriod[]): DayWindow[] {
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

/** The windows that hold on a date, in the order of the list. */
export function windowsOn<Window extends Pick<DayWindow, 'weekday' | 'date'>>(
  windows: readonly Window[],
  date: Date,
): Window[] {
  const day = getDateString(date)
  return windows.filter((window) => window.weekday === date.getDay() && (window.date ?? day) === day)
}

/** Times that both lists have in common. */
export function intersect(windows: readonly DayWindow[], others: readonly DayWindow[]): DayWindow[] {
  const common = windows.flatMap((window) =>
    others
      .filter(
        (other) =>
          other.weekday === window.weekday && (other.date ?? window.date) === (window.date ?? other.date),
      )
      .map((other) => ({
        weekday: window.weekday,
        date: window.date ?? other.date,
        start: Math.max(window.start, other.start),
        end: Math.min(window.end, other.end),
      })),
  )
  return common.filter(isOpenRange)
}

export function holds({ start, end }: MinuteRange, minute: number): boolean {
  return start <= minute && minute <= end
}
