import type { StoreRecord } from '../site/stores'
import type { TradeRecord } from '../site/trades'

const MINUTE = 60_000

/** The first time from `asked` on at which the kitchen takes one more order. */
export function busyUntil(
  { maxOrdersPerTimeInterval, timeIntervalMinutes }: StoreRecord,
  orders: readonly TradeRecord[],
  asked: number,
): number {
  if (!maxOrdersPerTimeInterval || maxOrdersPerTimeInterval < 0) return asked
  const interval = (timeIntervalMinutes || 5) * MINUTE
  const ordersIn = (slot: number) =>
    orders.filter(({ requestedCompletionTime: time }) => Math.floor(time / interval) === slot).length
  let slot = Math.floor(asked / interval)
  if (ordersIn(slot) < maxOrdersPerTimeInterval) return asked
  while (ordersIn(slot) >= maxOrdersPerTimeInterval) slot += 1
  return slot * interval
}
