import type { Store } from '../../catalogue/records/store'
import { idFilterComparator } from '../../foundation/values/lists'
import type { Trade } from '../records/trade'

/** An order as the backend sends it. */
export type ReceivedTrade = { [K in keyof Trade]?: Trade[K] | null }

/** Every order passes here before anybody reads it. */
export function completeTrade(received: ReceivedTrade | null): Trade {
  return {
    customerRating: received?.rating,
    ...received,
    tradeItems: received?.tradeItems ?? [],
    mealDeals: received?.mealDeals ?? [],
    mealDealTradeItemIdQuantities: received?.mealDealTradeItemIdQuantities ?? {},
  } as Trade
}

/** The order with its store, and with what only the store may know: its currency, and the collection point that it names. */
export function withStore(trade: Trade, known: Store | undefined): Trade {
  const store = known ?? trade.store ?? { id: trade.storeId, meetingRooms: [] }
  const currency = trade.currency || store.currency
  if (!('meetingRoomId' in trade)) return { ...trade, store, currency }
  const meetingRoom = store.meetingRooms.find(({ id }) => idFilterComparator(id, trade.meetingRoomId))
  return { ...trade, store, currency, meetingRoom: meetingRoom ?? null }
}
