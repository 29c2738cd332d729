import { COLLECTION_AT_SELECTED_TIME_STORES } from '../../foundation/settings/clients/orders'
import { ORDER_STATE } from '../records/orderStates'
import type { Trade } from '../records/trade'

/** When an order can be had, in milliseconds since the epoch; 0: nobody has said. Some outlets keep what is done until its time. */
export function readyAt({ actualCompletionTime, requestedCompletionTime, state, storeId }: Trade): number {
  const isEarlier = state === ORDER_STATE.done && !COLLECTION_AT_SELECTED_TIME_STORES.includes(storeId)
  return (isEarlier && actualCompletionTime) || requestedCompletionTime || 0
}
