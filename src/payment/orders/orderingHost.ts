import type { BackendCart } from '../../ordering/prices/backendCart'
import type { Trade } from '../../ordering/records/trade'
import type { OrderRecord } from '../../ordering/request/orderRecord'
import type { Bill, PayingHost } from '../payingHost'

/** What a screen tells of itself, so that its orders can be paid. */
export interface OrderingHost extends PayingHost {
  /** Runs the checks. False: one refused, and has said why. */
  mayOrder(): Promise<boolean>
  /** The order as it is now. What happens later doesn't change it. */
  freeze(): OrderToPay
  /** Leads on to what has become of the order. */
  showOrder(placed: PlacedOrder): void
}

export interface OrderToPay {
  record: OrderRecord
  /** Wanted as soon as possible, whenever that is. */
  isAsap: boolean
  /** The basket that it is. */
  cartId: string
  cart: BackendCart
  bill: Bill
  /** The event order, saved to be paid later, that this one changes. */
  savedOrderId: number | null
}

/**
 * The order itself; null when nobody can tell which one it is. `waiting`: it is placed once there is a network.
 * `changed`: it was saved before.
 */
export type PlacedOrder = Trade | 'waiting' | 'changed' | null
