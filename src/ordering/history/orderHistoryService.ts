import { listOfAny } from '../../foundation/http/answers'
import type { Services } from '../../foundation/services'

/** One change of an order after it was placed. Times are milliseconds since the epoch. */
export interface EditedOrder {
  tradeDetails: { id: number; requestedCompletionTime: number }
  changes: OrderChanges
}

/** Only what has changed is there. */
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

/** What customers have changed about their orders. */
export class OrderHistoryService {
  constructor(private readonly use: Pick<Services, 'accountBackend'>) {}

  /** For each order that was changed, all its changes. */
  async list(): Promise<EditedOrder[][]> {
    const isList = listOfAny((changes) => Array.isArray(changes))
    return (await this.use.accountBackend.cached<EditedOrder[][]>('/trade/listEditedOrders', isList)) ?? []
  }
}

declare module '../../foundation/services' {
  interface Services {
    readonly orderHistory: OrderHistoryService
  }
}
