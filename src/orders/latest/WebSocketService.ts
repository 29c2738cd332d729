import type { Services } from '../../foundation/services'
import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import { ORDER_STATE } from '../records/orderStates'
import type { Trade } from '../records/trade'
import type { ReceivedTrade } from '../tracking/completeTrade'
import { tradeReader } from '../tracking/tradeReader'
import { isOrderActive } from '../tracking/stage'

/** Milliseconds that the screen which shows the order has for itself first. */
const DELAY = 500

const { outOfStock, done, cancelled, notAcceptedInTime } = ORDER_STATE
const lastStates: readonly number[] = [outOfStock, done, cancelled, notAcceptedInTime]
/** The store has less to offer than its menu said. */
const menuIsOutdated = (state: number) => state === outOfStock || state === notAcceptedInTime

/** Follows the live documents of running orders. Every change is told as `new-trade`. */
export class WebSocketService {
  /** How to stop following, by document. A document that has ended stays, so that it isn't followed again. */
  private readonly followed = new Map<string, () => void>()

  constructor(private readonly use: Services) {
    use.events.on('userLogOut', () => this.forget())
  }

  /** An order that is followed already, or over, changes nothing. */
  initialize(trade: Trade): void {
    const document = String(trade.firestoreId || trade.id || '')
    if (!document || this.followed.has(document) || !isOrderActive(trade)) return
    const timer = setTimeout(() => this.follow(document), DELAY)
    this.followed.set(document, () => clearTimeout(timer))
  }

  private follow(document: string): void {
    const stop = this.use.platform.cloud.watch(`trades/${document}`, (live) => {
      const received = tradeReader.read(live?.tradeJson)
      if (received) this.tell(document, received)
    })
    this.followed.set(document, stop)
  }

  private tell(document: string, received: ReceivedTrade): void {
    const { events, latestOrder, menus } = this.use
    const trade = latestOrder.setLatestOrder(received)
    if (menuIsOutdated(trade.state)) menus.refresh(trade.storeId).catch(() => {})
    events.emit('new-trade', { trade })
    if (trade.type !== ORDER_TYPE.delivery && lastStates.includes(trade.state))
      this.followed.get(document)?.()
  }

  private forget(): void {
    for (const stop of this.followed.values()) stop()
    this.followed.clear()
  }
}

declare module '../../foundation/Events' {
  interface AppEvents {
    /** An order has changed, or was just begun to be followed. */
    'new-trade': { trade: Trade }
  }
}
