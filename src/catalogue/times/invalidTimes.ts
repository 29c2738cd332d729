import { convertToTimeString, getDateString } from '../../foundation/values/time'
import { daysWithinLimit } from './daysInAdvance'
import { orderingPeriods, type OrderingContext, type TimedOrder } from './orderingPeriods'
import { LAST_MINUTE, periodsOn, type DayPeriod } from './dayPeriods'

/** Times on the day `d` at which nothing can be collected, from `start` to `end` (`HH:mm`, both included). */
interface InvalidRange {
  d: Date
  start: string
  end: string
}

/** A whole day as `yyyy-mm-dd`, or a weekday as `w0` (Sunday) to `w6`. */
type InvalidDay = string

export type InvalidTime = InvalidDay | InvalidRange

/** All weekdays, which tell together that no time can be offered. */
export const everyWeekday: readonly InvalidDay[] = ['w0', 'w1', 'w2', 'w3', 'w4', 'w5', 'w6']

/** Times that the picker greys out, and the dated periods that remain. */
export function generateInvalidTimes(
  order: TimedOrder,
  context: OrderingContext,
): [invalid: InvalidTime[], valid: DayPeriod[]] {
  const periods = orderingPeriods(order, context)
  if (!periods) return [[...everyWeekday], []]
  const days = daysWithinLimit(order.store, context.now)
  return [days.flatMap((day) => invalidOn(day, periodsOn(periods, day), order.step)), periods]
}

function invalidOn(day: Date, periods: readonly DayPeriod[], step: number): InvalidTime[] {
  if (!periods.length) return [getDateString(day)]
  const invalid: InvalidTime[] = []
  let free = 0
  const close = (until: number) => {
    if (free < until) invalid.push({ d: day, start: clock(free), end: clock(until - 1) })
  }
  for (const { start, end } of periods) {
    close(start)
    free = Math.max(free, end + step - (end % step))
  }
  if (free < LAST_MINUTE) close(LAST_MINUTE + 1)
  return invalid
}

const clock = (minute: number): string => convertToTimeString(Math.floor(minute / 60), minute % 60, 1)
