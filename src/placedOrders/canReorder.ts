import type { Store } from '../catalogue/records/store'
import { takesOrders } from '../orders/history/recentOrders'
import type { Trade } from '../orders/records/trade'

/** Whether a finished order can be placed again. `stores`: those of the customer's site. */
export function canReorder({ storeId, type }: Trade, stores: readonly Store[]): boolean {
  const store = stores.find(({ id }) => id === storeId)
  if (!store || store.amazonJwo || store.aifiEnabled || store.selecta || store.deligoTag) return false
  return takesOrders(store, type)
}
