import { daysAhead } from '../../foundation/values/days'
import { convertToReadableTimeString, getDateString, type TimeFormat } from '../../foundation/values/time'
import type { DailyHours, Store } from '../records/store'
import { weekdayTime } from './dailyTimes'
import { holidayPeriods, holidayRange } from './holidays'
import { isOpenRange, splitByDay, type MinuteRange } from './dayPeriods'

/** The building's way to write times, and the names of days in the person's language. */
export interface TimeTexts {
  readonly timeFormat: TimeFormat
  translate(key: string): string
}

/** Opening hours of one day: texts to read, and ranges to ask. */
interface DayHours {
  /** Texts such as `9:00 am - 5:00 pm`, or the one text for closed. */
  periods: string[]
  ranges: MinuteRange[]
}

interface HolidayHours extends DayHours {
  /** `yyyy-mm-dd` */
  date: string
}

/** One row of a store's week. */
export interface OpeningHoursDay extends DayHours {
  day: string
  dayId: number
  /** Holidays that fall on this weekday in the coming week, or while orders can be placed for them. */
  holidayPeriod?: HolidayHours[]
}

export const dayNames = [
  'SUNDAY',
  'MONDAY',
  'TUESDAY',
  'WEDNESDAY',
  'THURSDAY',
  'FRIDAY',
  'SATURDAY',
] as const

type StoreHours = DailyHours & Pick<Store, 'openingPeriods' | 'holidays' | 'maxOrderDaysInAdvance'>

/** The week from Sunday on; empty for stores that name no hours. */
export function getOpeningHoursStructure(store: StoreHours, now: Date, texts: TimeTexts): OpeningHoursDay[] {
  const periods = weeklyPeriods(store).toSorted((a, b) => a.start - b.start)
  if (!periods.length && !store.openingPeriods?.length) return []
  const holidays = holidaysAhead(store, now, texts)
  return dayNames.map((name, dayId) => {
    const ranges = periods.filter((period) => period.weekday === dayId)
    const holidayPeriod = holidays.filter((holiday) => holiday.dayId === dayId)
    return {
      day: texts.translate(name),
      dayId,
      ...hoursOf(ranges, texts),
      ...(holidayPeriod.length ? { holidayPeriod } : {}),
    }
  })
}

/** Periods of the week. Older records name one time for each weekday. */
function weeklyPeriods(store: StoreHours): (MinuteRange & { weekday: number })[] {
  if (store.openingPeriods?.length) return splitByDay(store.openingPeriods)
  return dayNames.flatMap((_, weekday) => {
    const time = weekdayTime(store, weekday)
    return time ? [{ ...time, weekday }] : []
  })
}

function holidaysAhead(store: StoreHours, now: Date, texts: TimeTexts): (HolidayHours & { dayId: number })[] {
  const periods = holidayPeriods(store)
  if (!periods.length) return []
  // Today's holidays count, and those until the store opens again, however far ahead people may order.
  const days = Math.max(7, store.maxOrderDaysInAdvance ?? 0)
  return daysAhead(now, days).flatMap((day) => {
    const date = getDateString(day)
    const period = periods.find((candidate) => candidate.date === date)
    return period ? [{ dayId: day.getDay(), date, ...hoursOf([holidayRange(period)], texts) }] : []
  })
}

function hoursOf(all: MinuteRange[], texts: TimeTexts): DayHours {
  const ranges = all.filter(isOpenRange)
  const periods = ranges.map((range) => readableRange(range, texts.timeFormat))
  return { ranges, periods: periods.length ? periods : [texts.translate('CLOSED')] }
}

export function readableMinute(minute: number, format: TimeFormat): string {
  return convertToReadableTimeString(Math.floor(minute / 60), minute % 60, format)
}

export function readableRange({ start, end }: MinuteRange, format: TimeFormat): string {
  return `${readableMinute(start, format)} - ${readableMinute(end, format)}`
}
