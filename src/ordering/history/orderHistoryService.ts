import type { Services } from '../../foundation/services'
import type { Trade } from '../records/trade'
import { completeTrade, type ReceivedTrade } from '../tracking/completeTrade'

/** The orders that the customer has edited. */
export class OrderHistoryService {
  constructor(private readonly use: Pick<Services, 'accountBackend'>) {}

  async list(): Promise<Trade[]> {
    const orders = await this.use.accountBackend.cached<ReceivedTrade[]>('/trade/listEditedOrders')
    if (!Array.isArray(orders)) throw new Error('no list of orders')
    return orders.map(completeTrade)
  }
}

declare module '../../foundation/services' {
  interface Services {
    readonly orderHistory: OrderHistoryService
  }
}
