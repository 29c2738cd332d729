import { COLLECTION_AT_SELECTED_TIME_STORES } from '../../foundation/settings/clients/orders'
import { ORDER_STATE } from '../records/orderStates'
import type { Trade } from '../records/trade'

/**
 * When an order can be had, in milliseconds since the epoch; 0: nobody has said. Some stores keep what is done until
 * its time.
 */
export function readyAt(
  { actualCompletionTime, requestedCompletionTime, state, storeId }: Trade,
  keepers = COLLECTION_AT_SELECTED_TIME_STORES,
): number {
  const isEarlier = state === ORDER_STATE.done && !keepers.includes(storeId)
  return (isEarlier && actualCompletionTime) || requestedCompletionTime || 0
}
