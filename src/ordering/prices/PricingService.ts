import { shallowReactive } from 'vue'
import type { Received } from '../../catalogue/records/menu'
import type { Services } from '../../foundation/services'
import { sentLine, type CartLine } from '../cart/cartLine'
import type { BackendCart } from './backendCart'
import { priceRequest, type PriceQuestion } from './priceQuestion'
import { standardiseCart } from './standardiseCart'

/** The last price of a cart. */
interface Price {
  cartId: string
  lines: readonly CartLine[]
  reply: BackendCart
  /** See `Since`. */
  deals: ReadonlyMap<number, number>
  /** True: the phone has worked the price out. */
  isOwn: boolean
}

interface FreeRewards {
  freeItemsCount: number
  /** What these items are worth. */
  rewardsPrice: number
}

interface BusyCheck {
  storeTooBusy: boolean
  /** When the store can take the order. Counts only with `storeTooBusy`. */
  busyUntilTimeMillis: number
}

type Order = Pick<PriceQuestion, 'requestedCompletionTime' | 'style' | 'type'>

/** What the backend says of the cart before it is ordered. */
export class PricingService {
  private readonly state = shallowReactive({ price: null as Price | null })
  private questions = 0

  constructor(private readonly use: Services) {
    use.events.on('orderLeft', () => this.forget())
  }

  /**
   * Asks for the price. Null when the cart has changed meanwhile, or was priced again: only the latest answer counts.
   * Rejects with false when the phone is offline.
   */
  async parse(asked: Partial<PriceQuestion>): Promise<BackendCart | null> {
    const { cart, cartTotals, stores } = this.use
    const { eposQRCode, lines, mealDealIds, storeId } = cart.state
    const question = ++this.questions
    const isLatest = () => question === this.questions && lines === cart.state.lines
    const deals = mealDealIds.length ? { mealDealIds } : {}
    try {
      const reply = await this.ask<Received<BackendCart>>('/cart', {
        ...priceRequest(asked),
        eposQRCode,
        ...this.linkedPlace,
        ...deals,
      })
      if (!isLatest()) return null
      if (!Array.isArray(reply.items) || !isAmount(reply.cartPrice ?? 0)) throw reply
      const priced = standardiseCart(reply, cartTotals.getTotalPrice())
      const formed = priced.mealDeals.map(({ id }) => id)
      const known = stores.getStore(storeId)?.autoBundleMealDeal ? [] : [1]
      if (mealDealIds.length) cart.setMealDealIds([...known, ...formed])
      return priced
    } catch (error) {
      if (!isLatest()) return null
      throw error
    }
  }

  /** The last price of the present cart, whichever screen asked for it. */
  get price(): Price | null {
    const { price } = this.state
    return price?.cartId === this.use.cart.state.cartId ? price : null
  }

  /** Keeps a price for the lines as they are now. */
  keep(reply: BackendCart, isOwn = false): void {
    const { cartId, lines } = this.use.cart.state
    this.state.price = { cartId, lines, reply, deals: new Map(), isOwn }
  }

  forget(): void {
    this.state.price = null
  }

  /** Shows one deal more or less at once; the next price forms the deals anew. */
  moveDeal(row: number, direction: 1 | -1): void {
    const { price } = this
    if (!price) return
    const deals = new Map(price.deals).set(row, (price.deals.get(row) ?? 0) + direction)
    this.state.price = { ...price, deals }
  }

  /** What the customer's rewards would make free. Rejects with false when the phone is offline. */
  freeRewardsCount(order: Order, basketCartPrice: number): Promise<FreeRewards> {
    return this.ask('/cart/freeRewardsCount', { ...order, basketCartPrice, ...this.linkedPlace, version: 2 })
  }

  checkStoreBusyAtTime(order: { type: number; style: number }, orderDate: Date): Promise<BusyCheck> {
    return this.ask('/cart/checkStoreBusyAtTime', { ...order, orderDate })
  }

  /** The place that a link to the store has named. */
  private get linkedPlace() {
    return this.use.pendingLink.placeAt(this.use.cart.state.storeId)
  }

  private ask<Reply>(path: string, question: object): Promise<Reply> {
    const { build, cart, http, orderType, platform } = this.use
    if (!platform.network.isOnline()) return Promise.reject(false)
    const { lines, storeId } = cart.state
    return http.post(`${build.getServerUrl()}${path}`, {
      cart: lines.map(sentLine),
      storeId,
      type: orderType.getOrderType(),
      ...question,
    })
  }
}

/** Whether an answer is a price. One below 0 is none: no order goes through at less than nothing. */
const isAmount = (price: unknown) => Number.isFinite(price) && Number(price) >= 0
