import { getDateString } from './time'

interface Hours {
  startHour: number
  startMinute: number
  endHour: number
  endMinute: number
}

/** What the hours of a day depend on in an opening period of a store, an item or a deal. */
interface Period extends Hours {
  /** 0 is Sunday, and so is 7. */
  startWeekdayId: number
  /** `yyyy-mm-dd`: the period holds on this date only. */
  date?: string | null
  /** Other hours on single dates; a missing hour or minute is 0. */
  holidayPeriod?: (Partial<Hours> & { date: string })[] | null
}

/** The periods that begin on the weekday, with the hours of the date's holiday. They are copies. */
export function getValidTimesComponent<Given extends Period>(
  periods: readonly Given[] | null | undefined,
  weekday: number | null | undefined,
  date: Date,
): Given[] {
  const today = getDateString(date)
  return (periods ?? [])
    .filter((period) => period.startWeekdayId % 7 === weekday && (!period.date || period.date === today))
    .map((period) => {
      const holiday = period.holidayPeriod?.find((entry) => entry.date === today)
      if (!holiday) return { ...period }
      const { startHour = 0, startMinute = 0, endHour = 0, endMinute = 0 } = holiday
      return { ...period, startHour, startMinute, endHour, endMinute }
    })
}
