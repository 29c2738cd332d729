import type { Services } from '../../foundation/services'
import { each, orNothing, recordOf, type Reader } from '../../foundation/values/reader'
import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { Trade } from '../records/trade'
import { completeTrade, withStore, type ReceivedTrade } from '../tracking/completeTrade'
import { tradeReader, tradesReader } from '../tracking/tradeReader'

type Uses = Pick<Services, 'accountBackend' | 'buildings' | 'customer' | 'events' | 'stores'>

interface ReceivedBreakdowns {
  pendingTrades?: ReceivedTrade[] | null
  completedTrades?: ReceivedTrade[] | null
}

const breakdownsReader = recordOf<ReceivedBreakdowns>(
  each(tradesReader, 'pendingTrades?', 'completedTrades?'),
)

/** The backend says that there is none. After any other failure nobody knows. */
export class NoOrder extends Error {}

/** Fetches placed orders and completes them. It keeps none: an order belongs to who asked for it. */
export class LatestOrderService {
  /** When the newest order was placed that the phone knows, by the server's clock; 0: it knows none. */
  newestKnown = 0

  constructor(private readonly use: Uses) {
    use.events.on('userLogOut', () => (this.newestKnown = 0))
  }

  /** The customer's latest order at their site. `type` -1: of any type. */
  async refreshLatestOrder(type: number): Promise<Trade> {
    const scheduled = type === ORDER_TYPE.officeCollection || type === ORDER_TYPE.scheduledHospitality
    const order = await this.ask('/trade/latest', tradeReader, 'no latest order', {
      type: scheduled ? ORDER_TYPE.orderAhead : type,
      buildingId: this.use.buildings.getBuildingId(),
    })
    return this.setLatestOrder(order)
  }

  async refreshOrder(tradeId: number): Promise<Trade> {
    return completeTrade(await this.ask('/trade/find', tradeReader, 'trade not found', { tradeId }))
  }

  async getOrderBreakdowns(): Promise<{ pendingTrades: Trade[]; completedTrades: Trade[] }> {
    const lists = await this.ask('/trade/fullListBreakdown', breakdownsReader, 'no orders')
    return {
      pendingTrades: (lists.pendingTrades ?? []).map(completeTrade),
      completedTrades: (lists.completedTrades ?? []).map(completeTrade),
    }
  }

  /** The next orders after the newest `offset` ones. */
  async getLoyaltyOrders(offset: number): Promise<Trade[]> {
    const orders = await this.ask('/trade/getLoyaltyTrades', tradesReader, 'no orders', { offset })
    return orders.map(completeTrade)
  }

  /** The order that the customer should be asked to rate. */
  async getOrderToRate(): Promise<Trade> {
    return completeTrade(await this.ask('/trade/latestToRate', tradeReader, 'no latest order to rate'))
  }

  /** Completes an order that was placed or has changed: the customer's credit and points may have changed too. */
  setLatestOrder(received: ReceivedTrade): Trade {
    this.use.customer.retrieve().catch(() => {})
    const trade = completeTrade(received)
    this.newestKnown = Math.max(this.newestKnown, trade.submitTime ?? 0)
    return withStore(trade, this.use.stores.getStore(trade.storeId))
  }

  /** "There is none" may come as null, or as an empty reply. */
  private async ask<Reply extends object>(
    path: string,
    reader: Reader<Reply>,
    refusal: string,
    body?: object,
  ): Promise<Reply> {
    const orNone = orNothing<Reply | null>({ ...reader, nothing: () => null })
    const reply = await this.use.accountBackend.post(path, body, {
      read: (sent, miss) => (sent === null ? null : orNone.read(sent, miss)),
    })
    return reply ?? Promise.reject(new NoOrder(refusal))
  }
}

declare module '../../foundation/services' {
  interface Services {
    readonly latestOrder: LatestOrderService
  }
}
