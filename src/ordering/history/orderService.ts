import { shallowReactive } from 'vue'
import { ifRefused } from '../../foundation/http/accountChanged'
import { listOf } from '../../foundation/http/reply'
import type { Services } from '../../foundation/services'
import { unitsBy } from '../../foundation/values/lists'
import { isSameDay } from '../../foundation/values/time'
import { receivedLine, type CartLine } from '../cart/cartLine'
import type { EposTradeCart } from '../tillBasketService'

type Uses = Pick<Services, 'accountBackend' | 'events' | 'menus'>

/** One line of a recent order. The lines of one order follow one another. */
export interface TradeMenuItemLevel {
  /** The order's. */
  id: number
  menuItemLevelId: number
  quantity: number
  selectedModifierIds: number[]
  selectedModifierObjects: Record<string, unknown>[]
  comments?: string | null
  /** Milliseconds since the epoch. */
  requestedCompletionTime: number
  /** Seconds since the epoch. */
  actualCompletionTime: number
  storeId: number
  type: number
  style?: number | null
  tableId?: number | null
  totalMerchandiseValue?: number | null
  amountDiscountedFromPromotions?: number | null
  mealDealIds?: number[] | null
}

interface FavouriteOrders {
  success?: boolean
  tradeIdList?: number[] | null
  /** How older backends name the only one. */
  tradeId?: number | string | null
}

interface OrderedLevel {
  menuItemId: number
  menuItemLevelId: number
}

const nothing = () => ({
  lines: [] as readonly TradeMenuItemLevel[],
  levelByMenuItem: new Map() as ReadonlyMap<number, number>,
  favouriteOrderIds: [] as readonly number[],
  /** Seconds. */
  totalTimeSaved: 0,
})

/** What the customer ordered before. Answered from the stored copy while the app starts or is offline. */
export class OrderService {
  readonly state = shallowReactive(nothing())

  constructor(private readonly use: Uses) {
    use.events.on('userLogOut', () => Object.assign(this.state, nothing()))
  }

  async lastTenOrders(): Promise<readonly TradeMenuItemLevel[]> {
    this.state.lines = listOf(
      await this.use.accountBackend.cached<TradeMenuItemLevel[]>('/trade/tradesMenuItemLevels'),
    )
    return this.state.lines
  }

  hasAtLeastOneOrder(): boolean {
    return this.state.lines.length > 0
  }

  /** Which size of each item the customer ordered last. Without an answer, what is known stays. */
  async lastOrderedMenuItemLevels(): Promise<OrderedLevel[]> {
    const levels = await this.use.accountBackend.cached<OrderedLevel[]>('/trade/lastOrderedMenuItemLevels')
    if (!Array.isArray(levels)) return Promise.reject(false)
    this.state.levelByMenuItem = new Map(
      levels.map(({ menuItemId, menuItemLevelId }) => [menuItemId, menuItemLevelId]),
    )
    return levels
  }

  getLastOrderedMenuItemLevelsMap(): ReadonlyMap<number, number> {
    return this.state.levelByMenuItem
  }

  /** Units by subcategory in the orders that were completed on a day, for the limits of that day. */
  getSubcategoryQuantityMap(day = new Date()): ReadonlyMap<number, number> {
    const { menus } = this.use
    const lines = this.state.lines.filter(({ actualCompletionTime }) =>
      isSameDay(new Date(actualCompletionTime * 1000), day),
    )
    return unitsBy(
      lines,
      (line) =>
        menus.getMenuItem(menus.getMenuItemLevel(line.menuItemLevelId)?.menuItemId)?.menuSubcategoryId,
    )
  }

  async fetchFavouriteOrder(): Promise<readonly number[]> {
    const answer = this.use.accountBackend.cached<FavouriteOrders>('/trade/getFavouriteOrder')
    this.state.favouriteOrderIds = favouritesIn(
      await ifRefused(answer, () => (this.state.favouriteOrderIds = [])),
    )
    return this.state.favouriteOrderIds
  }

  async timeSaved(): Promise<void> {
    const reply = await this.use.accountBackend.cached<{ timeSavedInSeconds?: number }>('/trade/timeSaved')
    this.state.totalTimeSaved = reply?.timeSavedInSeconds ?? this.state.totalTimeSaved
  }

  getTotalTimeSaved(): number {
    return this.state.totalTimeSaved
  }

  /** The basket behind the code of a till. */
  async retrieveEposTradeCart(qrCode: string): Promise<EposTradeCart> {
    const reply = await this.use.accountBackend.post<ReceivedTillBasket>('/trade/retrieveEposTradeCart', {
      qrCode,
    })
    const sent = JSON.parse(reply?.cartJson || '[]') as Partial<CartLine>[]
    const cartJson = sent.flatMap((line) => receivedLine(line) ?? [])
    return { storeId: 0, sourceId: 1, ...reply, cartJson }
  }
}

/** Its lines come as JSON text. */
type ReceivedTillBasket = Partial<Omit<EposTradeCart, 'cartJson'>> & { cartJson?: string | null }

function favouritesIn(reply: FavouriteOrders | null): number[] {
  if (!reply?.success) return []
  const { tradeIdList, tradeId } = reply
  if (tradeIdList?.length) return tradeIdList
  return tradeId ? [Number(tradeId)] : []
}

declare module '../../foundation/services' {
  interface Services {
    readonly orders: OrderService
  }
}
