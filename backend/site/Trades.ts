import { ORDER_TYPE } from '../../src/catalogue/records/orderTypes'
import type { MemoryCloud } from '../../src/platform/cloud/memory'
import type { Trade } from '../../src/orders/records/trade'
import { hasFailed, ORDER_STATE } from '../../src/orders/records/orderStates'
import type { Ride } from '../orders/couriers'
import type { Payment } from '../orders/payment'
import type { RedspotReservation } from '../orders/request'
import type { menus } from './menus'
import { itemNamed, usualChoices } from './offers'

type Menus = ReturnType<typeof menus>

export type TradeRecord = Partial<Trade> &
  Pick<Trade, 'id' | 'storeId' | 'state' | 'tradeItems'> & {
    customerId: number
    buildingId: number
    submitTime: number
    requestedCompletionTime: number
    /** Name of the attempt to order that made it. */
    attempt?: string
    /** Name of the attempt, when the order was queued without a network. */
    offlineId?: string
    /** Id of its payment at the provider. */
    chargeId?: string
    /** Shares of all who pay. Unknown for the orders of the time before the demonstration. */
    payment?: Payment
    isFavourite?: boolean
    /** Number of the order that the customer has changed into this one. */
    replaces?: number
    ride?: Ride
    ratingComments?: string
    redspot?: RedspotReservation | null
  }

const MINUTE = 60_000
const DAY = 24 * 60 * MINUTE
/** Number of the first order since the demonstration began. */
export const FIRST = 4100
const MAYA = 101
const TOM = 103

/** Every order of the site, the newest first. A change reaches the phones through the order's cloud document. */
export class Trades {
  private all: TradeRecord[] = []

  constructor(
    private readonly cloud: MemoryCloud,
    private readonly menus: Menus,
    now: Date,
  ) {
    const earlier = (time: number) => ({ state: 6, actualCompletionTime: now.getTime() - time + 12 * MINUTE })
    const byCredit = (credit: number, rest: number) => ({
      credit,
      amountChargedToQuorvo: credit,
      amountChargedToCustomer: rest,
      ...(rest > 0 && { cardBrand: 'visa', last4: '4242' }),
    })
    this.place(now.getTime() - 2 * DAY, ['Miso salmon bowl'], { ...earlier(2 * DAY), ...byCredit(610, 250) })
    const usual = { ...earlier(DAY), ...byCredit(640, 0), rating: 5, isFavourite: true }
    this.place(now.getTime() - DAY, ['Garden bowl'], usual)
    this.place(now.getTime() - DAY, ['Turkey club'], { ...earlier(DAY), customerId: TOM })
    const submitted = now.getTime() - 4 * MINUTE
    this.place(submitted, ['Garden bowl', 'Miso salmon bowl'], { state: 3, responseTime: submitted + MINUTE })
  }

  /** Orders of one customer; each as it is sent, with the time of this moment. */
  of(customerId: number): TradeRecord[] {
    return this.all.filter((trade) => trade.customerId === customerId).map(stamped)
  }

  /** One of a customer's orders. */
  find(customerId: number, tradeId: unknown): TradeRecord | undefined {
    return this.of(customerId).find(({ id }) => id === Number(tradeId))
  }

  /** Orders that wait at a collection point in some part of the day. */
  taking(meetingRoomId: number | string, from: number, to: number): TradeRecord[] {
    return this.all.filter(
      ({ meetingRoomId: id, requestedCompletionTime: time, state }) =>
        String(id) === String(meetingRoomId) && from < time && time < to && !hasFailed(state),
    )
  }

  /** Orders that an outlet has to prepare or has prepared. */
  at(storeId: number): TradeRecord[] {
    return this.all.filter((trade) => trade.storeId === storeId)
  }

  /** The kitchen finishes Maya's newest order. */
  finish(): void {
    this.change(this.of(MAYA)[0]!.id, { state: ORDER_STATE.done, actualCompletionTime: Date.now() })
  }

  change(id: number, changes: Partial<TradeRecord>): TradeRecord | undefined {
    const trade = this.all.find((one) => one.id === id)
    if (!trade) return undefined
    Object.assign(trade, changes)
    void this.cloud.set(`trades/${id}`, { tradeJson: stamped(trade) })
    return stamped(trade)
  }

  add(orderWith: (id: number) => TradeRecord): TradeRecord {
    const order = orderWith(FIRST + this.all.length)
    this.all = [order, ...this.all].toSorted((a, b) => b.id - a.id)
    return this.change(order.id, {})!
  }

  /**
   * Places an order to be ready after a quarter of an hour; at Green Kitchen, unless `more` names another outlet. A
   * dish may begin with its quantity.
   */
  place(submitTime: number, dishes: string[], more: Partial<TradeRecord> = {}): TradeRecord {
    return this.add((id) => this.lunch(more.id ?? id, submitTime, dishes, more))
  }

  private lunch(id: number, submitTime: number, dishes: string[], more: Partial<TradeRecord>): TradeRecord {
    const { storeId = 11 } = more
    const tradeItems = dishes.map((text, at) => {
      const [, count = '1', name = ''] = /^(?:(\d+) )?(.*)$/.exec(text) ?? []
      const [quantity, dish] = [Number(count), itemNamed(this.menus, storeId, name)]
      const level = dish.menuItemLevels[0]!
      const line = { id: id * 10 + at, menuItemLevelId: level.id, price: level.price * quantity }
      const modifiers = usualChoices(dish).map((choice) => ({ id: choice, quantity: 1 }))
      return { ...line, quantity, description: `${quantity} ${name}`, modifiers }
    })
    const total = tradeItems.reduce((sum, { price }) => sum + price, 0)
    return {
      id,
      customerId: MAYA,
      buildingId: 1,
      storeId,
      type: ORDER_TYPE.orderAhead,
      state: 1,
      realTime: true,
      orderCallNumber: id % 100,
      submitTime,
      requestedCompletionTime: submitTime + 15 * MINUTE,
      currency: 'gbp',
      totalMerchandiseValue: total,
      amountCharged: total,
      amountChargedToCustomer: total,
      tradeItems,
      ...more,
    }
  }
}

const stamped = (trade: TradeRecord): TradeRecord => ({ ...trade, currentTime: Date.now() })
