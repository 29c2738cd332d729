import type { Trade } from '../records/trade'

/** An order that has left the phone, and of which nobody has said yet what became of it. */
export interface SentOrder {
  /** The basket that it was. */
  cartId: string
  storeId: number
  /** One of `ORDER_TYPE`, as the screen counts it. */
  orderType: number
  /** Names the attempt. */
  uuid: string
  /** When it left, by the phone's clock. */
  time: number
  /** When the newest order was placed that the phone knew then, by the server's clock. */
  newestKnown: number
}

/** In milliseconds. An order that was placed since is taken for the one that nobody has answered for. */
const RECENT = 180_000

/** Whether the customer's latest order is the one that was sent. `now`: by the phone's clock. */
export function isSentOrder(latest: Trade, sent: SentOrder, now: number): boolean {
  const { currentTime, storeId, submitTime } = latest
  if (!submitTime || submitTime <= sent.newestKnown) return false
  const age = (currentTime ?? now) - submitTime
  // The app may have been closed for hours: by then, people may have ordered elsewhere by other means.
  return age < RECENT || (storeId === sent.storeId && age <= now - sent.time)
}
