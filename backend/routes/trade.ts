/*
 * Answers everything the app asks about orders that have been placed, always starting from the
 * signed-in customer's own trades. Part of it concerns the present: which order to show, and which
 * are still awaited. The rest derives habits from the past, such as favourites, stamps and the
 * variant last ordered of each item. Only the favourite mark changes a trade. The code takes the
 * first trade in a list as the latest, so the order in which site.trades.of returns them matters.
 */
import type { Context } from 'hono'
import { ORDER_STYLE, ORDER_TYPE } from '../../src/catalogue/records/orderTypes'
import { isOver, ORDER_STATE } from '../../src/orders/records/orderStates'
import { completeTrade } from '../../src/orders/tracking/completeTrade'
import { isOrderActive } from '../../src/orders/tracking/stage'
import { body, ownOrder, refuse, signedIn, type Env, type Family } from '../family'
import type { TradeRecord } from '../site/Trades'

const DONE = ORDER_STATE.done
/** Milliseconds in which people collect what is ready. */
const ON_COUNTER = 10 * 60_000
/** Orders that nobody collects: they are brought, or people hold them already. */
const uncollected: readonly unknown[] = [ORDER_TYPE.delivery, ORDER_TYPE.scanAndGo]

/** Whether people are still to get their order: it is being made or brought, or waits on the counter. */
function isAwaited(order: TradeRecord): boolean {
  const { actualCompletionTime: ready, state, type } = order
  // Only finished orders that wait on the counter follow the clock; deliveries, scan-and-go orders
  // and unfinished ones are left to isOrderActive.
  const isCollected = state === DONE && !uncollected.includes(type)
  // An order ready at 12:00 is awaited until 12:10. Without a completion time the sum lies far in
  // the past, so the order counts as collected.
  return isCollected ? Date.now() < (ready ?? 0) + ON_COUNTER : isOrderActive(completeTrade(order))
}

/** Today's running order, where the last one is for another day: people wait for today's first. */
function dueBefore([last, ...earlier]: readonly TradeRecord[]): TradeRecord | undefined {
  // Compares calendar days in the server's time zone, not spans of 24 hours.
  const dayOf = (order: TradeRecord) => new Date(order.requestedCompletionTime).toDateString()
  const today = new Date().toDateString()
  // Undefined makes the caller fall back to the latest order, which is right when that one is for
  // today or there is none.
  if (!last || dayOf(last) === today) return undefined
  return earlier.find((order) => !isOver(order.state) && dayOf(order) === today)
}

/** Placed orders, and the customer's habits that follow from them. */
const trade: Family = (app, site) => {
  const ordersOf = (c: Context<Env>) => site.trades.of(signedIn(c).customer.id)

  app.post('/trade/latest', async (c) => {
    const { type = -1, buildingId } = await body<{ type: number; buildingId: number | null }>(c)
    const orders = ordersOf(c)
    // Orders that are prepared on arrival were placed ahead.
    const types = type === ORDER_TYPE.orderAhead ? [type, ORDER_TYPE.prepareOnArrival] : [type]
    // A type of -1 and a missing building each switch their filter off. An order without a type
    // becomes -1 as well, so it never fits a request for a particular type.
    const fits = (order: (typeof orders)[number]) =>
      (type === -1 || types.includes(order.type ?? -1)) && (!buildingId || order.buildingId === buildingId)
    const placed = orders.filter(fits)
    // Only a request for any type may prefer today's order. If the latest is for tomorrow and an
    // earlier one is still running today, the earlier one is sent; no orders at all give null.
    return c.json((type === -1 && dueBefore(placed)) || (placed[0] ?? null))
  })
  app.post('/trade/find', async (c) => {
    const { tradeId } = await body<{ tradeId: number }>(c)
    return c.json(ownOrder(c, site, tradeId) ?? null)
  })
  app.post('/trade/fullListBreakdown', (c) => {
    const orders = ordersOf(c)
    return c.json({
      pendingTrades: orders.filter(isAwaited),
      completedTrades: orders.filter((order) => !isAwaited(order)),
    })
  })
  app.post('/trade/getLoyaltyTrades', async (c) => {
    const { offset = 0 } = await body<{ offset: number }>(c)
    // Older orders have each brought a stamp.
    const orders = ordersOf(c).map((order) => ({
      loyaltyPointsAwarded: isOver(order.state) ? 1 : 0,
      ...order,
    }))
    // Pages hold five orders: offset 5 gives the sixth to the tenth. The stamp set above is a
    // default, which an order's own loyaltyPointsAwarded overrides, as the order is spread after
    // it.
    return c.json(orders.slice(offset, offset + 5))
  })

  // An order that doesn't say whether it is taken away gets null, not the eat-in style. The table
  // is found by its name within the order's store, and tableId stays undefined if either is
  // unknown.
  const seatOf = ({ storeId, tableName, takeaway }: Partial<TradeRecord>) => ({
    style: takeaway === undefined ? null : takeaway ? ORDER_STYLE.takeaway : ORDER_STYLE.eatIn,
    tableId: site.stores.find(({ id }) => id === storeId)?.storeTables?.find(({ name }) => name === tableName)
      ?.id,
  })
  app.get('/trade/tradesMenuItemLevels', (c) => {
    const done = ordersOf(c).filter(({ state }) => state === DONE)
    // Gives one entry for each line of an order, with the order's own fields repeated in each. The
    // completion time changes from milliseconds to seconds here: 90,500 becomes 91.
    return c.json(
      done.flatMap(({ tradeItems, mealDeals, actualCompletionTime, ...order }) =>
        tradeItems.map(({ menuItemLevelId, quantity, modifiers, comments }) => ({
          ...order,
          ...seatOf(order),
          menuItemLevelId,
          quantity,
          comments: comments ?? '',
          mealDealIds: mealDeals?.map(({ id }) => id) ?? [],
          actualCompletionTime: Math.round((actualCompletionTime ?? 0) / 1000),
          selectedModifierIds: modifiers?.map(({ id }) => id) ?? [],
          selectedModifierObjects:
            modifiers?.map((chosen) => ({ modifierId: chosen.id, quantity: chosen.quantity ?? 1 })) ?? [],
        })),
      ),
    )
  })
  app.get('/trade/lastOrderedMenuItemLevels', (c) => {
    const lines = ordersOf(c).flatMap(({ tradeItems }) => tradeItems)
    // The item's id is the level's id without its last digit, so levels 121 and 122 both belong to
    // item 12.
    const ofItem = lines.map(
      ({ menuItemLevelId }) => [Math.trunc(menuItemLevelId / 10), menuItemLevelId] as const,
    )
    // A Map keeps the last value set for a key, so the lines are reversed to let the first one
    // win: of 121 followed by 122, item 12 keeps 121, the level from the later order.
    return c.json(
      [...new Map(ofItem.toReversed())].map(([menuItemId, menuItemLevelId]) => ({
        menuItemId,
        menuItemLevelId,
      })),
    )
  })
  app.get('/trade/getFavouriteOrder', (c) => {
    const favourites = ordersOf(c).filter(({ isFavourite }) => isFavourite)
    return c.json({ success: true, tradeIdList: favourites.map(({ id }) => id) })
  })
  /** Marks an order, or takes its mark away. */
  app.post('/trade/setFavouriteOrder', async (c) => {
    const { favouriteTradeId } = await body<{ favouriteTradeId: number }>(c)
    const order = ownOrder(c, site, favouriteTradeId) ?? refuse(404, 'There is no such order')
    // The request doesn't say which state is wanted, so sending it twice brings back the first
    // one.
    site.trades.change(order.id, { isFavourite: !order.isFavourite })
    return c.json({ success: true })
  })
  // Counts four minutes for each order, whatever its state: three orders make 720 seconds.
  app.get('/trade/timeSaved', (c) => c.json({ timeSavedInSeconds: 240 * ordersOf(c).length }))
}

export default trade
