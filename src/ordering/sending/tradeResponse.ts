import type { OrderReply } from '../../orders/tracking/orderReply'
import type { SentLine } from '../cart/cartLine'
import type { SentTradeRequest } from './sentRequest'

/** What the backend says to an order. */
interface PlacedReply extends OrderReply {
  /** True: the card's bank has a question for the customer. */
  requires_action?: boolean
  /** The secret with which the question is asked. */
  payment_intent_client_secret?: string
}

/** Stands for an order that waits for a network. Its id, a text, is that of the offline order. */
export interface WaitingTrade extends Pick<
  SentTradeRequest,
  'storeId' | 'requestedCompletionTime' | 'meetingRoomId' | 'type'
> {
  id: string
  tradeItems: SentLine[]
  redspotLockerReservation: object | null
  customerFirstName: string
  customerLastName: string
  requireCutlery: boolean
}

export type TradeResponse =
  | (PlacedReply & { isWaiting?: false })
  | { successful: true; isWaiting: true; trade: WaitingTrade }
