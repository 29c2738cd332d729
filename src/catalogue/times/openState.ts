import { dayAt, minuteOfDay } from '../../foundation/values/days'
import { getTimes } from '../../foundation/values/lists'
import { getDateString, type TimeFormat } from '../../foundation/values/time'
import { readableMinute, type OpeningHoursDay } from './weekTable'
import type { MinuteRange } from './dayPeriods'

export interface StoreOpenDetails {
  isOpen: boolean
  /** Day and time such as `Monday 9:00am`; empty when open or unknown. */
  reOpenTime: string
}

/** Whether a store is open, or when it opens again. A break between two periods of a day counts as open. */
export function storeOpenDetails(
  table: readonly OpeningHoursDay[],
  now: Date,
  format: TimeFormat,
): StoreOpenDetails {
  const today = rangesOn(table, now)
  const opens = Math.min(...today.map((range) => range.start))
  const closes = Math.max(...today.map((range) => range.end))
  const minute = minuteOfDay(now)
  if (opens <= minute && minute <= closes) return { isOpen: true, reOpenTime: '' }
  return {
    isOpen: false,
    reOpenTime: nextOpening(table, now, minute < opens && today.length ? 0 : 1, format),
  }
}

/** Time of the next opening, up to today's weekday next week. */
function nextOpening(table: readonly OpeningHoursDay[], now: Date, from: number, format: TimeFormat): string {
  for (const days of getTimes(from, 8 - from)) {
    const date = dayAt(now, days)
    const [first] = rangesOn(table, date)
    if (first) return `${table[date.getDay()]?.day} ${readableMinute(first.start, format).replace(' ', '')}`
  }
  return ''
}

function rangesOn(table: readonly OpeningHoursDay[], date: Date): MinuteRange[] {
  const row = table.find((day) => day.dayId === date.getDay())
  const holiday = row?.holidayPeriod?.find((period) => period.date === getDateString(date))
  return (holiday ?? row)?.ranges ?? []
}
