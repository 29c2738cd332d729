import type { Store } from '../catalogue/records/store'
import { takesOrders } from '../orders/history/recentOrders'
import { isUnderWay } from '../orders/records/orderStates'
import type { Trade } from '../orders/records/trade'

/** Whether an order can be placed again: one that is under way can't. `stores`: those of the customer's site. */
export function canReorder({ state, storeId, type }: Trade, stores: readonly Store[]): boolean {
  const store = stores.find(({ id }) => id === storeId)
  if (isUnderWay(state)) return false
  if (!store || store.amazonJwo || store.aifiEnabled || store.selecta || store.deligoTag) return false
  return takesOrders(store, type)
}
