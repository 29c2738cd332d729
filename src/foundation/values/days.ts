import { getTimes } from './lists'

/** Weekdays by `Date.getDay()`. The short names are text keys. */
export const weekdays = [
  { id: 0, name: 'Sunday', shortName: 'SUN_SHORT' },
  { id: 1, name: 'Monday', shortName: 'MON_SHORT' },
  { id: 2, name: 'Tuesday', shortName: 'TUE_SHORT' },
  { id: 3, name: 'Wednesday', shortName: 'WED_SHORT' },
  { id: 4, name: 'Thursday', shortName: 'THU_SHORT' },
  { id: 5, name: 'Friday', shortName: 'FRI_SHORT' },
  { id: 6, name: 'Saturday', shortName: 'SAT_SHORT' },
] as const

export type Weekday = (typeof weekdays)[number]

export interface DayEntry<DayOfWeek = Weekday['shortName']> {
  /** Local midnight. */
  date: Date
  dayOfMonth: number
  dayOfWeek: DayOfWeek
}

/** The same time of day, some calendar days later or earlier. */
export function addDays(date: Date, days: number): Date {
  const moved = new Date(date)
  moved.setDate(date.getDate() + days)
  return moved
}

/** The date `days` later at that minute after midnight, by the clock on the wall. */
export function dayAt(date: Date, days: number, minute = 0): Date {
  return new Date(date.getFullYear(), date.getMonth(), date.getDate() + days, 0, minute)
}

export function minuteOfDay(date: Date): number {
  return 60 * date.getHours() + date.getMinutes()
}

/** The midnights of today and of that many days after it; none without a number. */
export function daysAhead(now: Date, days: number | null | undefined): Date[] {
  return getTimes(0, (days ?? -1) + 1).map((day) => dayAt(now, day))
}

/** The days that a walk from `start` in steps of one day reaches, up to and including the moment `end`. */
export function getGeneralDaysArray(
  start: Date | null | undefined,
  end: Date | null | undefined,
): DayEntry<Weekday>[] {
  const days: DayEntry<Weekday>[] = []
  if (!start || !end) return days
  for (let step = start; step <= end; step = addDays(step, 1)) {
    days.push({
      date: dayAt(step, 0),
      dayOfMonth: step.getDate(),
      dayOfWeek: weekdays[step.getDay()]!,
    })
  }
  return days
}

/** The days of `getGeneralDaysArray`, with the key of each weekday's one-letter name. */
export function getDaysArray(start: Date | null | undefined, end: Date | null | undefined): DayEntry[] {
  return getGeneralDaysArray(start, end).map((day) => ({ ...day, dayOfWeek: day.dayOfWeek.shortName }))
}
