import { deepClone } from '../../foundation/values/copy'
import { sentLine, type CartLine, type SentLine } from '../cart/cartLine'
import type { QuantityChange } from '../cart/QuantityChangeService'
import type { TradeRequest } from '../request/tradeRequest'

/** An order as it leaves the phone. */
export interface SentTradeRequest extends Omit<TradeRequest, 'cart'> {
  cart: SentLine[]
  quantityChangeMap?: readonly QuantityChange[]
}

/** A copy to send: what leaves is cleaned, and the screen may go on changing its order. */
export function sentRequest<Request extends { cart: readonly CartLine[] }>(
  request: Request,
): Omit<Request, 'cart'> & { cart: SentLine[] } {
  return deepClone({ ...request, cart: request.cart.map(sentLine) })
}

/** The order as a text, by which two attempts show whether they order the same. */
export const generateLocalSnapshot = (request: TradeRequest | null): string =>
  request ? JSON.stringify(sentRequest(request)) : ''
