import { dayAt } from '../../foundation/values/days'
import { getTimes, shallowUniqueArray } from '../../foundation/values/lists'
import { fromDateString, isSameDay } from '../../foundation/values/time'
import { holds, LAST_MINUTE, periodsOn, type DayPeriod } from './dayPeriods'

/** Facts that decide when people can have their order ready. */
export interface PossibleTimes {
  /** The dated periods of `generateInvalidTimes`. */
  periods: readonly DayPeriod[]
  /** First time that can be had, whether or not it is a multiple of the step. */
  earliest: Date
  /** Last time that can be had; null: whenever the store takes orders. */
  latest?: Date | null
  /** Minutes between two times, counted within the hour. */
  step: number
}

/** Midnights of the days that have a time to choose. */
export function offeredDays(possibleTimes: PossibleTimes): Date[] {
  return shallowUniqueArray(possibleTimes.periods.flatMap(({ date }) => date ?? []))
    .toSorted()
    .map((date) => fromDateString(date, possibleTimes.earliest))
    .filter((day) => offeredTimes(possibleTimes, day).length)
}

export function offeredTimes({ periods, earliest, latest, step }: PossibleTimes, day: Date): Date[] {
  const open = periodsOn(periods, day)
  const later = getTimes(0, LAST_MINUTE + 1)
    .filter((minute) => (minute % 60) % step === 0 && open.some((period) => holds(period, minute)))
    .map((minute) => dayAt(day, 0, minute))
    .filter((time) => time > earliest && (!latest || time <= latest))
  return isSameDay(day, earliest) ? [earliest, ...later] : later
}
