import type { Store } from '../records/store'
import { splitByDay } from './windows'

/** How many calendar days pass until a store has been open on `days` more days. Holidays don't count. */
export function calculateDaysInAdvance(
  from: Date,
  days: number,
  store: Pick<Store, 'openingPeriods'>,
): number {
  if (days <= 0) return 0
  if (!store.openingPeriods?.length) return days
  const open = new Set(splitByDay(store.openingPeriods).map((window) => window.weekday))
  if (!open.size) return 0
  const nextOpen = (day: number): number => (open.has((from.getDay() + day) % 7) ? day : nextOpen(day + 1))
  let day = nextOpen(0)
  for (let left = days % open.size; left > 0; left--) day = nextOpen(day + 1)
  return day + 7 * Math.floor(days / open.size)
}
