import { minuteOfDay } from '../../foundation/values/days'
import type { Store } from '../records/store'
import { minutesOf } from './dayPeriods'

export type CutOffTime = Pick<Store, 'dailyOrderCutOffHour' | 'dailyOrderCutOffMinute'>

/**
 * The time until which the store takes orders for the same day, in minutes after midnight. Null where it always does.
 */
export function cutOffOf(store: CutOffTime, now: Date): { minute: number; isPast: boolean } | null {
  const minute = minutesOf(store.dailyOrderCutOffHour, store.dailyOrderCutOffMinute)
  return minute > 0 ? { minute, isPast: minute <= minuteOfDay(now) } : null
}
