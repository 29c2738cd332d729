import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { Store } from '../../catalogue/records/store'
import type { PastLine } from './pastLine'
import { compareOrderDetails, type RecentOrder } from './recentOrders'

/** The recent orders that are worth a card: each once, of stores that are here. The first of equal ones stays. */
export function ordersForCards(
  orders: readonly RecentOrder[],
  storeOf: (storeId: number) => Store | undefined,
): RecentOrder[] {
  const shown: RecentOrder[] = []
  for (const order of orders) {
    const store = storeOf(order.storeId)
    const isThere = store && (order.type !== ORDER_TYPE.scanAndGo || store.hasOfficeCollection)
    if (isThere && order.lines.length && !shown.some((other) => compareOrderDetails(order, other)))
      shown.push(order)
  }
  return shown
}

/**
 * The dish after which an order is named, and how many lines there are beside. `isThere`: a dish is still on the menu.
 */
export function titleLine(
  { lines }: { lines: readonly PastLine[] },
  isThere: (line: PastLine) => boolean,
): { line: PastLine; more: number } {
  const sorted = lines.toSorted((a, b) => a.menuItemLevelId - b.menuItemLevelId)
  return { line: sorted.find(isThere) ?? sorted[0]!, more: lines.length - 1 }
}
