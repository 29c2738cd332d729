import { getTimes } from '../../foundation/values/lists'
import type { ItemTimes } from '../records/itemTimes'
import { generalTime, weekdayTime } from './dailyTimes'
import { bypassesTimes, type OrderPlatform } from './orderPlatform'
import { isOpenRange, LAST_MINUTE, splitByDay, type DayPeriod } from './dayPeriods'

const weekdays = getTimes(0, 7)

/**
 * Periods of an item or a meal deal in the week. Among the older fields a weekday's own time goes before the general
 * one. Once any weekday has its own, the others are closed unless there is a general one.
 */
export function generateMenuItemTimes(item: ItemTimes, platform: OrderPlatform): DayPeriod[] {
  if (item.openingPeriods?.length) return splitByDay(item.openingPeriods)
  const times = bypassesTimes(item, platform) ? {} : item
  const others = generalTime(times) ?? { start: 0, end: hasWeekdayTimes(times) ? 0 : LAST_MINUTE }
  return weekdays
    .map((weekday) => ({ ...(weekdayTime(times, weekday) ?? others), weekday, date: null }))
    .filter(isOpenRange)
}

export function hasWeekdayTimes(item: ItemTimes): boolean {
  return weekdays.some((weekday) => weekdayTime(item, weekday))
}

const withTimes = new WeakMap<ItemTimes, boolean>()

/** Whether the item says anything about its times. Menus are asked this of thousands of items, each minute anew. */
export function hasTimes(item: ItemTimes): boolean {
  const known = withTimes.get(item)
  if (known !== undefined) return known
  const found = Boolean(item.openingPeriods?.length || generalTime(item)) || hasWeekdayTimes(item)
  withTimes.set(item, found)
  return found
}
