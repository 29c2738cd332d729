import type { Store, StoreTable } from '../catalogue/records/store'
import { orderStyles } from '../ordering/request/orderStyles'
import { idFilterComparator } from '../foundation/values/lists'
import type { PastOrder } from '../ordering/cart/pastCart'
import { newDraft, type OrderDraft } from '../ordering/request/orderDraft'

/** An order that is as the last one was, as far as the outlet still offers it. */
export function expressDraft(store: Store, orderType: number, { style }: PastOrder): OrderDraft {
  const draft = newDraft(store, orderType)
  const isOffered = orderStyles(store, false).some((one) => one.style === style)
  return {
    ...draft,
    style: isOffered ? style! : draft.style,
    // Nobody can choose it here: it pays whatever it can.
    tenders: { ...draft.tenders, credit: null },
  }
}

/** Where they sat last time, unless a table must be scanned. */
export const lastTable = (
  tables: readonly StoreTable[],
  { tableId, tableName }: PastOrder,
): StoreTable | null =>
  tables.find(({ id, name }) => (tableId ? idFilterComparator(id, tableId) : name === tableName)) ?? null
