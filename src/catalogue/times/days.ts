import { getTimes } from '../../foundation/lists'

/** The date `days` later at that minute after midnight, by the clock on the wall. */
export function dayAt(date: Date, days: number, minute = 0): Date {
  return new Date(date.getFullYear(), date.getMonth(), date.getDate() + days, 0, minute)
}

export function minuteOfDay(date: Date): number {
  return 60 * date.getHours() + date.getMinutes()
}

/** Today and as many days after it as orders may be placed ahead; none where the store doesn't say. */
export function daysAhead(now: Date, days: number | null | undefined): Date[] {
  return getTimes(0, (days ?? -1) + 1).map((day) => dayAt(now, day))
}

export const later = (a: Date, b: Date): Date => (a < b ? b : a)
