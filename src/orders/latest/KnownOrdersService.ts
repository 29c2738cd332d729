import { shallowReactive } from 'vue'
import type { Services } from '../../foundation/services'
import type { Trade } from '../records/trade'
import { withStore } from '../tracking/completeTrade'
import { placedAt } from '../tracking/countdown'
import { isOrderActive } from '../tracking/stage'

export interface KnownOrder {
  readonly trade: Trade
  /** When the order was placed, by the clock of the phone. */
  readonly placed: number
}

export interface OrderLists {
  pendingTrades: readonly Trade[]
  completedTrades: readonly Trade[]
}

/** Every placed order that the phone has heard of, each once: whatever shows an order reads it here. */
export class KnownOrdersService {
  private readonly orders = shallowReactive(new Map<number, KnownOrder>())
  /** Ids of orders, as the backend has divided them; null until it has. */
  private readonly lists = shallowReactive({
    pending: null as readonly number[] | null,
    completed: [] as readonly number[],
  })

  constructor(private readonly use: Services) {
    use.events.on('userLogOut', () => {
      this.orders.clear()
      Object.assign(this.lists, { pending: null, completed: [] })
    })
  }

  /** The order with its store and collection point, as far as they are known by now. */
  get(id: number): KnownOrder | undefined {
    const known = this.orders.get(id)
    return known && { ...known, trade: withStore(known.trade, this.use.stores.getStore(known.trade.storeId)) }
  }

  /** Answers with the newest copy, which needn't be this one: answers and live documents overtake one another. */
  keep(trade: Trade, placedBefore?: number): KnownOrder {
    const known = this.orders.get(trade.id)
    const placed = placedBefore ?? placedAt(trade, Date.now(), known?.placed)
    // A live document may have been written long ago: by its time, the countdown would go back.
    const first = Math.min(placed, known?.placed ?? placed)
    this.orders.set(trade.id, {
      trade: known && isOlder(trade, known.trade) ? known.trade : trade,
      placed: first,
    })
    return this.get(trade.id)!
  }

  /** Notes the stars that the customer has just given. */
  rate(id: number, customerRating: number): void {
    const known = this.orders.get(id)
    if (known) this.orders.set(id, { ...known, trade: { ...known.trade, customerRating } })
  }

  keepLists({ completedTrades, pendingTrades }: OrderLists): void {
    const idsOf = (trades: readonly Trade[]) => trades.map((trade) => this.keep(trade).trade.id)
    Object.assign(this.lists, { pending: idsOf(pendingTrades), completed: idsOf(completedTrades) })
  }

  /** Whether the backend has listed all orders: there are no others. */
  get areListed(): boolean {
    return this.lists.pending !== null
  }

  /** Orders under way. Those that were placed since the backend listed them come first. */
  get pending(): Trade[] {
    const { completed, pending } = this.lists
    const listed = new Set([...(pending ?? []), ...completed])
    const since = [...this.orders.values()].filter(
      ({ trade }) => !listed.has(trade.id) && isOrderActive(trade),
    )
    const newest = since.toSorted((a, b) => b.placed - a.placed).map(({ trade }) => trade.id)
    return this.all([...newest, ...(pending ?? [])])
  }

  get completed(): Trade[] {
    return this.all(this.lists.completed)
  }

  /** Ids of orders that have ended since the backend listed them as under way, or before it has listed them at all. */
  get ended(): number[] {
    const completed = new Set(this.lists.completed)
    return [...this.orders.values()]
      .filter(({ trade }) => !isOrderActive(trade) && !completed.has(trade.id))
      .map(({ trade }) => trade.id)
  }

  /** When the newest order was placed, by the server's clock; 0: the phone knows none. */
  get newestPlaced(): number {
    return Math.max(0, ...[...this.orders.values()].map(({ trade }) => trade.submitTime ?? 0))
  }

  /** `time`: by the clock of the phone. */
  placedSince(time: number): Trade[] {
    return [...this.orders.values()].filter(({ placed }) => placed >= time).map(({ trade }) => trade)
  }

  private all(ids: readonly number[]): Trade[] {
    return ids.map((id) => this.get(id)!.trade)
  }
}

/** Whether a copy of an order is older than the known one. Without a time, it counts as new. */
function isOlder({ currentTime: time }: Trade, { currentTime: known }: Trade): boolean {
  return !!time && !!known && time < known
}
