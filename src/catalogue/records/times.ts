/**
 * One weekly or dated period, in local time; its end minute is included. Days count from 0 for Sunday, and 7
 * also means Sunday. A period may run over several days, past Saturday too.
 * 0:00 to 0:00 on one day means closed, 0:00 to 23:59 open all day.
 */
export interface OpeningPeriod {
  startWeekdayId: number
  endWeekdayId: number
  startHour: number
  startMinute: number
  endHour: number
  endMinute: number
  /** `yyyy-mm-dd`: the period holds on this date only. */
  date?: string | null
}

export const dayPrefixes = ['sun', 'mon', 'tue', 'wed', 'thu', 'fri', 'sat'] as const
type DayPrefix = (typeof dayPrefixes)[number]
type ClockField = `${'open' | 'close'}${'Hour' | 'Minute'}`

/** Time for every day, as older records carry it. */
export type GeneralHours = { [K in ClockField]?: number | null }

/** Times for each weekday, as older records carry them. */
export type DailyHours = { [K in `${DayPrefix}${Capitalize<ClockField>}`]?: number | null } & {
  [K in `${DayPrefix}AlwaysOpen`]?: boolean | null
}

/**
 * Opening time on a holiday. 0:00 to 0:00 means closed all day; any other pair replaces the store's hours on that date.
 */
export interface HolidayOpeningPeriod {
  /** `yyyy-mm-dd` */
  date: string
  openHour: number
  openMinute: number
  closeHour: number
  closeMinute: number
}

export interface StoreHoliday {
  holidayOpeningPeriod: HolidayOpeningPeriod[]
}

/**
 * Waiting times by time of day, in seconds. `09:05` holds the lower and upper time of that moment,
 * `9.30 - 10.00` the one of that half hour.
 */
export type PrepTimeTable = Record<string, [lower: number, upper: number] | number | string>

/** The waiting-time badge of a store card. */
export interface PrepTimeSlot {
  /** Waiting time in whole minutes, such as `5-10`. */
  time: string
  translation: '_NUMBER__MINS'
}
