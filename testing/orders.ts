import { completeTrade, type ReceivedTrade } from '../src/orders/tracking/completeTrade'

/** An order ahead that the store has accepted. */
export const aTrade = (fields: ReceivedTrade = {}) =>
  completeTrade({ id: 1, storeId: 11, type: 7, state: 3, realTime: true, ...fields })

export const delivery = (provider: string, state: number | null, delivered?: number, more = {}) => ({
  type: 2,
  deliveryJob: {
    provider,
    state,
    ...(delivered !== undefined && { delivery: { state: delivered, ...more } }),
  },
})
