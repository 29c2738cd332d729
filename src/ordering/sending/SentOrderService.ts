import { isUnanswered } from '../../foundation/http/reply'
import type { Services } from '../../foundation/services'
import { settledWithin } from '../../foundation/settledWithin'
import { NoOrder } from '../../orders/latest/LatestOrderService'
import type { Trade } from '../../orders/records/trade'
import type { OfflineOrder } from './OfflineOrdersService'
import {
  isLikeIt,
  isOnItsWay,
  orderedBaskets,
  sentOrderIn,
  sentOrders,
  type OrderedBasket,
  type SentOrder,
  type SentOrderEnd,
} from './sentOrder'

const KEY = 'sentOrder'
/** The longest that a press of pay waits for what has become of queued orders, in milliseconds. */
const PATIENCE = 3_000
/** Key of the time at which the newest order was placed that this phone has heard of, in this run or before. */
const NEWEST = 'newestOrderTime'
/** Key of the baskets that were ordered last, in any tab. */
const ORDERED = 'orderedBasket'
/** How many of them are kept, as other tabs may still show them. */
const SHOWN_ELSEWHERE = 10

/** Remembers the last order to each outlet until its end is known, also when the app is killed before. */
export class SentOrderService {
  /** The orders whose end isn't known. Empty until they were read from the phone. */
  private sent: readonly SentOrder[] = []
  private sending: Promise<unknown> = Promise.resolve()
  /**
   * The baskets that were ordered in this run, and when each order was placed, by the server's clock. An order in the
   * phone's queue has no time yet.
   */
  private readonly ordered = new Map<string, number | null | undefined>()

  constructor(private readonly use: Services) {
    use.events.on('userLogOut', () => {
      this.sent = []
      this.ordered.clear()
    })
  }

  /** Notes the order before it leaves the phone, with what tells it from the customer's other orders. */
  async remember(order: Omit<SentOrder, 'newestKnown' | 'queued' | 'time'>): Promise<SentOrder> {
    const { knownOrders, offlineOrders, storage } = this.use
    // Queued orders that were placed meanwhile leave the queue first.
    await settledWithin(PATIENCE, offlineOrders.dropArrived(await offlineOrders.getOfflineOrders()))
    const queue = await offlineOrders.getOfflineOrders()
    const before = await storage.getCustomData<number>(NEWEST).catch(() => null)
    const sent = {
      ...order,
      time: Date.now(),
      newestKnown: Math.max(knownOrders.newestPlaced, Number(before) || 0),
      queued: this.countQueued(order, queue),
    }
    // Of the outlet's other orders, only those stay that were paid and never left the phone: the payment still counts.
    // A later search for any other could find this order instead.
    const others = (await this.read()).filter(
      ({ cartId, hasStayed, paid, storeId }) =>
        storeId !== order.storeId ||
        (hasStayed && cartId !== order.cartId && paid?.chargeId !== order.paid?.chargeId),
    )
    await this.keep([...others, sent])
    return sent
  }

  /** How many orders like this one the phone's queue still holds, and the backend may place any moment. */
  private countQueued(order: Pick<SentOrder, 'dishes' | 'storeId'>, queue: readonly OfflineOrder[]): number {
    const waiting = queue.filter(({ cart, storeId }) => isLikeIt(order, storeId, cart))
    // Where the queue couldn't be checked, the phone may know some of them as placed. Those it has sent itself are others.
    const sentAtOnce = new Set(this.ordered.values())
    const placed = this.use.knownOrders
      .placedSince(Math.min(...waiting.map(({ appSubmitTime }) => appSubmitTime)))
      .filter(
        ({ storeId, submitTime, tradeItems }) =>
          isLikeIt(order, storeId, tradeItems) && !sentAtOnce.has(submitTime),
      )
    return Math.max(0, waiting.length - placed.length)
  }

  /** Notes when the newest order was placed: the next run takes none up to then for one that it sends. */
  async noteNewest(time = this.use.knownOrders.newestPlaced): Promise<void> {
    if (time) await this.use.storage.setCustomData(NEWEST, time)
  }

  /** Notes that an order never left the phone. Of such an order, only the charge that has paid for it is kept. */
  stay(uuid: string): void {
    const left = (sent: SentOrder) => (sent.paid?.chargeId ? { ...sent, hasStayed: true } : [])
    void this.keep(this.sent.flatMap((one) => (one.uuid === uuid ? left(one) : one)))
  }

  /** Forgets an order whose end is known. */
  forget(uuid: string): void {
    const others = this.sent.filter((one) => one.uuid !== uuid)
    if (others.length < this.sent.length) void this.keep(others)
  }

  /**
   * Notes that a basket has become an order. The sent order is forgotten only once the phone has removed the basket,
   * `isGone`: an app that is killed before then offers the basket again, and must find that it was ordered.
   */
  finish(
    { cartId, dishes }: OrderedBasket,
    submitTime: number | null | undefined,
    isGone: Promise<unknown>,
  ): void {
    this.ordered.set(cartId, submitTime)
    void this.noteOrdered({ cartId, dishes })
    void this.noteNewest(submitTime ?? 0)
    const sent = this.sent.find((one) => one.cartId === cartId)
    void isGone.then(() => sent && this.forget(sent.uuid))
  }

  isOrdered(cartId: string): boolean {
    return this.ordered.has(cartId)
  }

  /** The basket as another tab has ordered it, where this one still shows it. */
  async orderedElsewhere(cartId: string): Promise<OrderedBasket | null> {
    return (await this.readOrdered()).find((basket) => basket.cartId === cartId) ?? null
  }

  private async noteOrdered(basket: OrderedBasket): Promise<void> {
    const latest = [basket, ...(await this.readOrdered())].slice(0, SHOWN_ELSEWHERE)
    await this.use.storage.setCustomData(ORDERED, latest)
  }

  private async readOrdered(): Promise<readonly OrderedBasket[]> {
    const kept = await this.use.storage.getCustomData(ORDERED).catch(() => null)
    return orderedBaskets.read(kept) ?? []
  }

  /** Has `open` wait until an order was sent: people may leave the screen meanwhile, and come back. */
  follow(sending: Promise<unknown>): void {
    this.sending = sending.catch(() => {})
  }

  /** The sent orders whose end isn't known. */
  async open(): Promise<readonly SentOrder[]> {
    await this.sending
    return (await this.read()).filter(({ cartId }) => !this.isOrdered(cartId))
  }

  /** Finds out what has become of a sent order. Rejects while nobody can tell. */
  async find(sent: SentOrder): Promise<SentOrderEnd> {
    const { latestOrder, offlineOrders } = this.use
    if (sent.hasStayed) return 'lost'
    const waiting = await offlineOrders.getOfflineOrders()
    if (waiting.some(({ uuid }) => uuid === sent.uuid)) return 'waiting'
    const sentIn = (orders: readonly Trade[] | null) => orders && sentOrderIn(orders, sent, Date.now())
    const latest = await ordersIn(latestOrder.refreshLatestOrder(sent.orderType).then((order) => [order]))
    const all = sentIn(latest) ? latest : await ordersIn(this.listAll(), latest)
    const found = sentIn(all)
    if (found) return found
    // Without the list, the latest order tells enough if the phone knew it before: nothing was placed since.
    const isKnown = all ?? latest?.every(({ submitTime }) => (submitTime ?? 0) <= sent.newestKnown)
    if (!isKnown || isOnItsWay(sent, Date.now())) throw new Error('Nobody can tell yet')
    return 'lost'
  }

  private async listAll(): Promise<readonly Trade[]> {
    const { completedTrades, pendingTrades } = await this.use.latestOrder.getOrderBreakdowns()
    return [...pendingTrades, ...completedTrades]
  }

  private async read(): Promise<readonly SentOrder[]> {
    if (this.sent.length) return this.sent
    const kept = await this.use.storage.getCustomData(KEY).catch(() => null)
    if (!this.sent.length) this.sent = sentOrders.read(kept) ?? []
    return this.sent
  }

  private async keep(sent: readonly SentOrder[]): Promise<void> {
    this.sent = sent
    const written = sent.map(({ paid, ...order }) => (paid?.isPersonal ? order : { ...order, paid }))
    await (sent.length ? this.use.storage.setCustomData(KEY, written) : this.use.storage.removeData(KEY))
  }
}

/** The orders in an answer; null: there was none. `known` stand in for a refusal, which may come for good. */
async function ordersIn(
  asked: Promise<readonly Trade[]>,
  known: readonly Trade[] | null = null,
): Promise<readonly Trade[] | null> {
  try {
    return await asked
  } catch (refusal) {
    if (refusal instanceof NoOrder) return []
    return isUnanswered(refusal) ? null : known
  }
}
