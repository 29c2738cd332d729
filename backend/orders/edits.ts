/*
 * Works out what customers altered in their orders. An edited order is a new record that points to
 * the former one by `replaces`; the chain is followed back from its newest member, and each
 * neighbouring pair is compared.
 */
import { splitDescription } from '../../src/orders/tracking/splitDescription'
import type { TradeRecord } from '../site/Trades'

/** Changes that the customer has made to each order, by the numbers that the orders have now. */
export function editedOrders(orders: readonly TradeRecord[]) {
  const byId = new Map(orders.map((order) => [order.id, order]))
  const replaced = new Set(orders.map(({ replaces }) => replaces))
  // Of orders 1, 2 (replaces 1) and 3 (replaces 2), only 3 stays. An order whose predecessor isn't
  // in the list drops out.
  const latest = orders.filter(({ id, replaces }) => byId.has(replaces ?? 0) && !replaced.has(id))
  return latest.map((order) => {
    const { id, requestedCompletionTime } = order
    return changesUntil(order, byId).map((changes) => ({
      tradeDetails: { id, requestedCompletionTime },
      changes,
    }))
  })
}

/** Changes that led to an order, the oldest first. */
function changesUntil(order: TradeRecord, byId: ReadonlyMap<number, TradeRecord>): object[] {
  // The recursion ends at the first order without a known predecessor, so `replaces` must not form
  // a circle.
  const before = byId.get(order.replaces ?? 0)
  return before ? [...changesUntil(before, byId), changesOf(before, order)] : []
}

function changesOf(before: TradeRecord, after: TradeRecord) {
  const [oldTime, newTime] = [before.requestedCompletionTime, after.requestedCompletionTime]
  const [oldPlace, newPlace] = [before.meetingRoomsName, after.meetingRoomsName]
  return {
    ...(oldPlace !== newPlace && { oldMeetingRoom: oldPlace, newMeetingRoom: newPlace }),
    ...(oldTime !== newTime && { oldRequestedCompletionTime: oldTime, newRequestedCompletionTime: newTime }),
    addedItems: moreThan(before, after),
    removedItems: moreThan(after, before),
  }
}

/**
 * Units by which `after` exceeds `before`: from 2 to 5 gives 3, while fewer or equal gives no
 * entry. Swapping the arguments yields what was removed.
 */
function moreThan(before: TradeRecord, after: TradeRecord) {
  const [old, now] = [unitsIn(before), unitsIn(after)]
  return [...now]
    .map(([menuItemName, units]) => ({ menuItemName, quantity: units - (old.get(menuItemName) ?? 0) }))
    .filter(({ quantity }) => quantity > 0)
}

/**
 * Adds up lines of the same name, so a dish split over two lines doesn't look like a change.
 */
function unitsIn({ tradeItems }: TradeRecord): Map<string, number> {
  const units = new Map<string, number>()
  for (const { description, quantity } of tradeItems) {
    const { name } = splitDescription(description)
    units.set(name, (units.get(name) ?? 0) + quantity)
  }
  return units
}
