import type { Store } from '../catalogue/records/store'
import { ORDER_TYPE } from '../catalogue/records/orderTypes'
import { ORDER_STATE } from '../orders/records/orderStates'
import type { Trade } from '../orders/records/trade'

const HOUR = 3_600_000

/** Whether an event that is paid later can still be changed or called off. `store`: its own, if it belongs to the site. */
export function canChange(
  { requestedCompletionTime: time, state, type }: Trade,
  store:
    | Pick<Store, 'hospitalityAllowedCancellationTimeInHours' | 'hospitalityPostPaymentEnabled'>
    | undefined,
  now: number,
): boolean {
  if (type !== ORDER_TYPE.hospitality || state >= ORDER_STATE.cancelled) return false
  if (!store?.hospitalityPostPaymentEnabled || !time) return false
  return time - now >= store.hospitalityAllowedCancellationTimeInHours * HOUR
}
