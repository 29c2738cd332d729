import { fromDateString, getDateString } from '../../foundation/values/time'

/** Two days as `yyyy-mm-dd`. People set them one by one, so `lower` may be the later one. */
export interface DateRange {
  lower: string
  upper: string
}

/** The words of the chip that opens the window. */
export const dateRangeText = ({ lower, upper }: DateRange): string => `${lower} - ${upper}`

/** What the window proposes: the last month, and the events of the next week. */
export function proposedDates(now: Date): DateRange {
  const [year, month, day] = [now.getFullYear(), now.getMonth(), now.getDate()]
  // The month before may be shorter.
  const lastDay = new Date(year, month, 0).getDate()
  return {
    lower: getDateString(new Date(year, month - 1, Math.min(day, lastDay))),
    upper: getDateString(new Date(year, month, day + 7)),
  }
}

/**
 * The moments from the beginning of the first day to the end of the last, in milliseconds since the epoch; 0: of all
 * times.
 */
export function momentsOf(dates: DateRange | null): { fromDate: number; toDate: number } {
  if (!dates) return { fromDate: 0, toDate: 0 }
  const [first, last] = [dates.lower, dates.upper]
    .toSorted()
    .map((day) => fromDateString(day, new Date())) as [Date, Date]
  return { fromDate: first.getTime(), toDate: last.setHours(23, 59, 59, 999) }
}
