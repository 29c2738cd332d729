import type { StoreRecord } from '../site/stores'
import type { TradeRecord } from '../site/Trades'

const MINUTE = 60_000

/** The first time from `asked` on at which the kitchen takes one more order. */
export function busyUntil(
  { maxOrdersPerTimeInterval, timeIntervalMinutes }: StoreRecord,
  orders: readonly TradeRecord[],
  asked: number,
  /** Time before which nothing more can be ready. */
  earliest = 0,
): number {
  if (!maxOrdersPerTimeInterval || maxOrdersPerTimeInterval < 0) return asked
  const interval = (timeIntervalMinutes || 5) * MINUTE
  const ordersIn = (slot: number) =>
    orders.filter(({ requestedCompletionTime: time }) => Math.floor(time / interval) === slot).length
  const first = Math.max(asked, earliest)
  let slot = Math.floor(first / interval)
  if (ordersIn(slot) < maxOrdersPerTimeInterval) return first
  while (ordersIn(slot) >= maxOrdersPerTimeInterval) slot += 1
  return slot * interval
}
