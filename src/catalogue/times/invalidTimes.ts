import { convertToTimeString, getDateString } from '../../foundation/values/time'
import { daysWithinLimit } from './daysInAdvance'
import { orderingWindows, type OrderingContext, type TimedOrder } from './orderingWindows'
import { LAST_MINUTE, windowsOn, type DayWindow } from './windows'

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

/** Times that the picker greys out, and the dated windows that remain. */
export function generateInvalidTimes(
  order: TimedOrder,
  context: OrderingContext,
): [invalid: InvalidTime[], valid: DayWindow[]] {
  const windows = orderingWindows(order, context)
  if (!windows) return [[...everyWeekday], []]
  const days = daysWithinLimit(order.store, context.now)
  return [days.flatMap((day) => invalidOn(day, windowsOn(windows, day), order.step)), windows]
}

function invalidOn(day: Date, windows: readonly DayWindow[], step: number): InvalidTime[] {
  if (!windows.length) return [getDateString(day)]
  const invalid: InvalidTime[] = []
  let free = 0
  const close = (until: number) => {
    if (free < until) invalid.push({ d: day, start: clock(free), end: clock(until - 1) })
  }
  for (const { start, end } of windows) {
    close(start)
    free = Math.max(free, end + step - (end % step))
  }
  if (free < LAST_MINUTE) close(LAST_MINUTE + 1)
  return invalid
}

const clock = (minute: number): string => convertToTimeString(Math.floor(minute / 60), minute % 60, 1)
