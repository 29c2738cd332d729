import type { Services } from '../../foundation/services'
import { anId, aNumber, aText, each, listOrNothing, recordOf } from '../../foundation/values/reader'

/** One change of an order after it was placed. Times are milliseconds since the epoch. */
export interface EditedOrder {
  tradeDetails: { id: number; requestedCompletionTime: number }
  changes: OrderChanges
}

/** Fields without a change are missing. */
interface OrderChanges {
  /** Names of collection points. */
  oldMeetingRoom?: string | null
  newMeetingRoom?: string | null
  oldRequestedCompletionTime?: number | null
  newRequestedCompletionTime?: number | null
  addedItems?: ChangedItem[] | null
  removedItems?: ChangedItem[] | null
}

interface ChangedItem {
  menuItemName: string
  quantity: number
}

const itemsReader = listOrNothing(recordOf<ChangedItem>({ menuItemName: aText, quantity: aNumber }))

const editedOrderReader = recordOf<EditedOrder>({
  tradeDetails: recordOf<EditedOrder['tradeDetails']>({ id: anId, requestedCompletionTime: aNumber }),
  changes: recordOf<OrderChanges>({
    ...each(aText, 'oldMeetingRoom?', 'newMeetingRoom?'),
    ...each(aNumber, 'oldRequestedCompletionTime?', 'newRequestedCompletionTime?'),
    ...each(itemsReader, 'addedItems?', 'removedItems?'),
  }),
})

/** What customers have changed about their orders. */
export class OrderHistoryService {
  constructor(private readonly use: Services) {}

  /** All changes of each order that was changed. Rejects with false when nobody has the answer. */
  async list(): Promise<EditedOrder[][]> {
    const orders = listOrNothing(listOrNothing(editedOrderReader))
    const changed = await this.use.accountBackend.cached('/trade/listEditedOrders', orders)
    return changed ?? Promise.reject(false)
  }
}
