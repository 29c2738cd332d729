import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import { ORDER_STATE } from '../records/orderStates'
import type { Trade } from '../records/trade'

const ACCEPTED = 3

/**
 * The code that the staff read off the phone before they hand the order over; empty: none. It tells when it was drawn.
 * `before`: the code that shows. It stays until the page is closed, though its order may be over.
 */
export function nextStaffCode(trade: Trade, before: string, now: number): string {
  const { firestoreId, id, state, store, type } = trade
  if (!store?.showOrderQrCode) return ''
  const isWaiting = state === ACCEPTED || (state === ORDER_STATE.done && type !== ORDER_TYPE.prepareOnArrival)
  return isWaiting ? `${id}_${firestoreId || id}_${now}` : before
}

/** The code that some caterers' own tills read; empty: the store has no such till. */
export const codeForTill = ({ id, store, type }: Trade): string =>
  store?.osteraTag && type === ORDER_TYPE.scanAndGo ? `D${id}` : ''
