import { computed, shallowReactive } from 'vue'
import { ifRefused } from '../../foundation/http/AccountChanged'
import { NoAnswer } from '../../foundation/http/reply'
import type { ModifierObject } from '../../catalogue/records/modifiers'
import type { Services } from '../../foundation/services'
import { steady } from '../../foundation/steady'
import {
  aFlag,
  anId,
  aNumber,
  aText,
  each,
  listOf,
  listOrNothing,
  recordOf,
} from '../../foundation/values/reader'
import { renew } from '../../foundation/values/copy'
import { toggled, unitsBy } from '../../foundation/values/lists'
import { isSameDay } from '../../foundation/values/time'
import type { PastLine, PastMenu } from './pastLine'
import { lastLines, recentOrders, type RecentOrder, type TradeMenuItemLevel } from './recentOrders'

interface FavouriteOrders {
  success?: boolean
  tradeIdList?: number[] | null
  /** The only favourite, as older backends send it. */
  tradeId?: number | string | null
}

interface OrderedLevel {
  menuItemId: number
  menuItemLevelId: number
}

const rowReader = recordOf<TradeMenuItemLevel>({
  id: anId,
  ...each(aNumber, 'menuItemLevelId', 'quantity', 'storeId', 'type'),
  // Missing while the order isn't done.
  actualCompletionTime: { ...aNumber, nothing: () => 0 },
  selectedModifierIds: listOf(aNumber),
  selectedModifierObjects: listOf(recordOf<ModifierObject>(each(aNumber, 'modifierId', 'quantity'))),
  'comments?': aText,
  'mealDealIds?': listOf(aNumber),
})

const orderedLevelReader = recordOf<OrderedLevel>(each(aNumber, 'menuItemId', 'menuItemLevelId'))
const favouritesReader = recordOf<FavouriteOrders>({ 'success?': aFlag, 'tradeIdList?': listOf(aNumber) })
const timeSavedReader = recordOf<{ timeSavedInSeconds?: number }>({ 'timeSavedInSeconds?': aNumber })

const nothing = () => ({
  lines: [] as readonly TradeMenuItemLevel[],
  /** True: the lines are known, if only from the phone. */
  isKnown: false,
  /** True: nobody could tell the lines, not even the phone. */
  areLost: false,
  levelByMenuItem: new Map() as ReadonlyMap<number, number>,
  favouriteOrderIds: [] as readonly number[],
  /** True: the favourites are known, or can't be had. */
  areFavouritesKnown: false,
  /** Seconds. */
  totalTimeSaved: 0,
})

/** What the customer ordered before. Answered from the stored copy while the app starts or is offline. */
export class OrderService {
  readonly state = shallowReactive(nothing())
  private readonly recent = computed(() => {
    const { favouriteOrderIds, lines } = this.state
    return recentOrders(lines, favouriteOrderIds, (id) => this.use.stores.getStore(id))
  })
  private readonly lastOfItems = steady(() => lastLines(this.state.lines, this.menuOf(0)))

  constructor(private readonly use: Services) {
    use.events.on('userLogOut', () => Object.assign(this.state, nothing()))
  }

  async lastTenOrders(): Promise<readonly TradeMenuItemLevel[]> {
    const { accountBackend, menus } = this.use
    this.state.areLost = false
    const reply = await accountBackend.cached('/trade/tradesMenuItemLevels', listOrNothing(rowReader))
    const lines = reply ?? []
    this.state.lines = renew(this.state.lines, lines)
    this.state.isKnown ||= !!reply
    this.state.areLost = !this.state.isKnown
    const ordered = new Set(lines.map(({ menuItemLevelId }) => menuItemLevelId))
    menus.setFavouriteMenuItemLevelIds([...ordered].toSorted((a, b) => a - b))
    return lines
  }

  hasAtLeastOneOrder(): boolean {
    return this.state.lines.length > 0
  }

  /** The newest first, but favourites before all others. */
  getLastFewOrders(): readonly RecentOrder[] {
    return this.recent.value
  }

  /** The last line of each menu item that can be had today. */
  getLastFewOrdersMap(): ReadonlyMap<number, PastLine> {
    return this.lastOfItems.value
  }

  /** What a store offers today of what was ordered before. */
  menuOf(storeId: number): PastMenu {
    const { cartTotals, modifiers } = this.use
    return {
      of: cartTotals.menu.of,
      groups: modifiers.getModifierGroups(storeId),
      modifier: (id) => modifiers.getModifierById(id),
    }
  }

  /** Which size of each item the customer ordered last. Without an answer, what is known stays. */
  async lastOrderedMenuItemLevels(): Promise<OrderedLevel[]> {
    const path = '/trade/lastOrderedMenuItemLevels'
    const levels = await this.use.accountBackend.cached(path, listOf(orderedLevelReader))
    if (!levels) return Promise.reject(false)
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
    const { menu } = this.use.cartTotals
    const lines = this.state.lines.filter(({ actualCompletionTime }) =>
      isSameDay(new Date(actualCompletionTime * 1000), day),
    )
    return unitsBy(lines, (line) => menu.of(line)?.item.menuSubcategoryId)
  }

  async fetchFavouriteOrder(): Promise<readonly number[]> {
    const answer = this.use.accountBackend.cached('/trade/getFavouriteOrder', favouritesReader)
    const take = (favouriteOrderIds: readonly number[]) =>
      Object.assign(this.state, { favouriteOrderIds, areFavouritesKnown: true })
    take(favouritesIn(await ifRefused(answer, () => take([]))))
    return this.state.favouriteOrderIds
  }

  /**
   * Asks the backend alone, since what the phone keeps is older than the last heart. Without an answer, all stays as it
   * was.
   */
  private async learnFavouriteOrders(): Promise<void> {
    const { accountBackend } = this.use
    const fresh = { fresh: true }
    const reply = await accountBackend.cached('/trade/getFavouriteOrder', favouritesReader, fresh)
    this.state.favouriteOrderIds = favouritesIn(reply)
  }

  /**
   * Marks an order as a favourite, or takes the mark away. The request doesn't say which way: after a lost answer the
   * backend is asked how things are, never told again.
   */
  async toggleFavouriteOrder(id: number): Promise<void> {
    const isMarked = () => this.state.favouriteOrderIds.includes(id)
    const before = isMarked()
    try {
      await this.setFavouriteOrder(id)
    } catch (refusal) {
      if (!(refusal instanceof NoAnswer)) throw refusal
      await this.learnFavouriteOrders()
      if (isMarked() === before) throw refusal
    }
  }

  async setFavouriteOrder(favouriteTradeId: number): Promise<unknown> {
    const favourite = !this.state.favouriteOrderIds.includes(favouriteTradeId)
    const reply = await this.use.accountBackend.post('/trade/setFavouriteOrder', { favouriteTradeId })
    this.state.favouriteOrderIds = toggled(this.state.favouriteOrderIds, favouriteTradeId, favourite)
    return reply
  }

  async timeSaved(): Promise<void> {
    const reply = await this.use.accountBackend.cached('/trade/timeSaved', timeSavedReader)
    this.state.totalTimeSaved = reply?.timeSavedInSeconds ?? this.state.totalTimeSaved
  }

  getTotalTimeSaved(): number {
    return this.state.totalTimeSaved
  }
}

function favouritesIn(reply: FavouriteOrders | null): number[] {
  if (!reply?.success) return []
  const { tradeIdList, tradeId } = reply
  if (tradeIdList?.length) return tradeIdList
  return tradeId ? [Number(tradeId)] : []
}
