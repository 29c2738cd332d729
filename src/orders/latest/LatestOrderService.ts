import type { Services } from '../../foundation/services'
import { each, orNothing, recordOf, type Reader } from '../../foundation/values/reader'
import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { Trade } from '../records/trade'
import type { OrderLists } from './KnownOrdersService'
import { completeTrade, type ReceivedTrade } from '../tracking/completeTrade'
import { tradeReader, tradesReader } from '../tracking/tradeReader'

interface ReceivedBreakdowns {
  pendingTrades?: ReceivedTrade[] | null
  completedTrades?: ReceivedTrade[] | null
}

const breakdownsReader = recordOf<ReceivedBreakdowns>(
  each(tradesReader, 'pendingTrades?', 'completedTrades?'),
)

/** The backend says that there is no such order. After any other failure nobody knows. */
export class NoOrder extends Error {}

/** Fetches placed orders and completes them. Those that somebody follows become known to the whole app. */
export class LatestOrderService {
  constructor(private readonly use: Services) {}

  /** The customer's latest order at their site. `type` -1: of any type. */
  async refreshLatestOrder(type = -1): Promise<Trade> {
    const scheduled = type === ORDER_TYPE.officeCollection || type === ORDER_TYPE.scheduledHospitality
    const order = await this.ask('/trade/latest', tradeReader, 'no latest order', {
      type: scheduled ? ORDER_TYPE.orderAhead : type,
      buildingId: this.use.buildings.getBuildingId(),
    })
    return this.setLatestOrder(order)
  }

  async refreshOrder(tradeId: number): Promise<Trade> {
    const order = await this.ask('/trade/find', tradeReader, 'trade not found', { tradeId })
    return this.use.knownOrders.keep(completeTrade(order)).trade
  }

  async getOrderBreakdowns(): Promise<OrderLists> {
    const received = await this.ask('/trade/fullListBreakdown', breakdownsReader, 'no orders')
    const lists = {
      pendingTrades: (received.pendingTrades ?? []).map(completeTrade),
      completedTrades: (received.completedTrades ?? []).map(completeTrade),
    }
    this.use.knownOrders.keepLists(lists)
    return lists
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
    return this.use.knownOrders.keep(completeTrade(received)).trade
  }

  /** "There is none" may come as null, or as an empty reply. */
  private async ask<Reply extends object>(
    path: string,
    reader: Reader<Reply>,
    refusal: string,
    body: object = {},
  ): Promise<Reply> {
    const orNone = orNothing<Reply | null>({ ...reader, nothing: () => null })
    const reply = await this.use.accountBackend.ask(path, body, {
      read: (sent, miss) => (sent === null ? null : orNone.read(sent, miss)),
    })
    return reply ?? Promise.reject(new NoOrder(refusal))
  }
}
