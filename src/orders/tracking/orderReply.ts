import type { Trade } from '../records/trade'
import { completeTrade, type ReceivedTrade } from './completeTrade'
import { tradeReader } from './tradeReader'

/** What the backend says to a wish that concerns an order. */
export interface OrderReply {
  successful?: boolean
  trade?: Trade
  /** Why the wish was refused, in words for the customer. */
  message?: string
}

export type ReceivedOrderReply = Omit<OrderReply, 'trade'> & { trade?: ReceivedTrade | null }

export function completeReply(received: ReceivedOrderReply | null): OrderReply {
  const { trade, ...reply } = received ?? {}
  const known = tradeReader.read(trade)
  return known ? { ...reply, trade: completeTrade(known) } : reply
}
