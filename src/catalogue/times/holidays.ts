import { dayAt } from '../../foundation/values/days'
import { getDateString } from '../../foundation/values/time'
import type { HolidayOpeningPeriod, Store } from '../records/store'
import { minutesOf, rangeOf, type MinuteRange } from './dayPeriods'

/** All dated exceptions of a store, in the order of its list. */
export function holidayPeriods(store: Pick<Store, 'holidays'>): HolidayOpeningPeriod[] {
  return (store.holidays ?? []).flatMap((holiday) => holiday.holidayOpeningPeriod)
}

/** Hours of a holiday; 0:00 to 0:00 for a day on which the store stays closed. */
export function holidayRange(period: HolidayOpeningPeriod): MinuteRange {
  return rangeOf(
    minutesOf(period.openHour, period.openMinute),
    minutesOf(period.closeHour, period.closeMinute),
  )
}

/** The first day after a run of closed holidays that no week table reaches; null without closed holidays. */
export function holidayReOpenDate(store: Pick<Store, 'holidays'>, now: Date): Date | null {
  const closed = new Set(
    holidayPeriods(store)
      .filter((period) => holidayRange(period).end === 0)
      .map((period) => period.date),
  )
  if (!closed.size) return null
  let days = 7
  while (days < 7 + 365 && closed.has(getDateString(dayAt(now, days)))) days++
  return dayAt(now, days)
}
