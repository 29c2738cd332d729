import type { Store } from '../catalogue/records/store'
import { unstaffedKind } from '../home/stores/storeKinds'
import { takesOrders } from '../ordering/history/recentOrders'
import type { Trade } from '../ordering/records/trade'

/** Whether a finished order can be placed again. `stores`: those of the customer's site. */
export function canReorder({ storeId, type }: Trade, stores: readonly Store[]): boolean {
  const store = stores.find(({ id }) => id === storeId)
  return !!store && !unstaffedKind(store) && takesOrders(store, type)
}
