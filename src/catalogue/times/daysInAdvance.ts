import { daysAhead } from '../../foundation/values/days'
import type { Store } from '../records/store'
import { splitByDay } from './dayPeriods'

/** Settings of a store for orders on another day. */
export type OrdersAhead = Pick<
  Store,
  | 'openingPeriods'
  | 'maxOrderDaysInAdvance'
  | 'orderDaysInAdvance'
  | 'minOrderDaysInAdvance'
  | 'orderDaysInAdvanceSkipClosed'
>

/** Midnights of the days for which the store takes orders, from today on; none where it names no limit. */
export function daysWithinLimit(store: OrdersAhead, now: Date): Date[] {
  const days = store.maxOrderDaysInAdvance || (store.orderDaysInAdvance ?? store.maxOrderDaysInAdvance)
  return daysAhead(now, days && calendarDays(days, store, now))
}

/** Number of calendar days before its collection that an order must be placed. */
export function minimumDaysAhead(store: OrdersAhead, now: Date): number {
  return calendarDays(store.minOrderDaysInAdvance ?? 0, store, now)
}

const calendarDays = (days: number, store: OrdersAhead, now: Date): number =>
  store.orderDaysInAdvanceSkipClosed ? calculateDaysInAdvance(now, days, store) : days

/** Number of calendar days until a store has been open on `days` more days. Holidays don't count. */
export function calculateDaysInAdvance(
  from: Date,
  days: number,
  store: Pick<Store, 'openingPeriods'>,
): number {
  if (days <= 0) return 0
  if (!store.openingPeriods?.length) return days
  const open = new Set(splitByDay(store.openingPeriods).map((period) => period.weekday))
  if (!open.size) return 0
  const nextOpen = (day: number): number => (open.has((from.getDay() + day) % 7) ? day : nextOpen(day + 1))
  let day = nextOpen(0)
  for (let left = days % open.size; left > 0; left--) day = nextOpen(day + 1)
  return day + 7 * Math.floor(days / open.size)
}
