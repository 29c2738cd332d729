import { ORDER_TYPE } from '../../src/catalogue/records/orderTypes'
import { sumOf } from '../../src/foundation/values/lists'
import type { TradeItem } from '../../src/orders/records/trade'
import type { PricedBasket } from '../pricing/priceBasket'
import type { PricedLine } from '../pricing/lines'
import type { StoreRecord } from '../site/stores'
import type { OrderRequest } from './request'

/** Milliseconds that a chosen time may have passed: phones' clocks differ, and people take a while to pay. */
const GRACE = 10 * 60_000

/** Reason why the outlet doesn't take the order, in words for the customer; null when it does. */
export function orderRefusal(
  store: StoreRecord,
  { lines, cart }: PricedBasket,
  { eposQRCode, requestedCompletionTime, type }: OrderRequest,
  now: number,
  /** Dishes of the order that this one replaces. They count as in stock. */
  held: readonly TradeItem[] = [],
): string | null {
  if (!lines.length) return 'There is nothing in this basket'
  if (!store.live) return `${store.name} takes no orders at the moment`
  const isShelf = type === ORDER_TYPE.scanAndGo
  const heldDishes = held.map(({ menuItemLevelId }) => menuItemLevelId)
  const heldChoices = held.flatMap(({ modifiers }) => modifiers?.map(({ id }) => id) ?? [])
  const gone = lines.find(
    ({ goneChoices, sent, size }) =>
      !size ||
      (size.level.hidden && !isShelf && !heldDishes.includes(sent.menuItemLevelId)) ||
      goneChoices.some((id) => !heldChoices.includes(id)),
  )
  if (gone) return `${gone.size?.dish.name ?? 'A dish of this basket'} is no longer available`
  const scarce = lines.find((line) => unitsOf(lines, line) > (line.size?.level.inventoryLevel ?? Infinity))
  // People hold these dishes already, whatever the stock says.
  if (scarce && !isShelf) return `Only ${scarce.size!.level.inventoryLevel} left of ${scarce.size!.dish.name}`
  if (!cart.passCartLimit) return 'This is more than the outlet can make at that time'
  const price = sumOf(lines, ({ unitPrice, quantity }) => unitPrice * quantity)
  // The minimum doesn't count for what a till has rung up.
  if (!isShelf && !eposQRCode && price < (store.minimumOrderAmount ?? 0))
    return 'The basket is below the outlet’s minimum'
  if (requestedCompletionTime && requestedCompletionTime < now - GRACE) return 'The time you chose has passed'
  return null
}

const unitsOf = (lines: readonly PricedLine[], { sent }: PricedLine): number =>
  sumOf(
    lines.filter((line) => line.sent.menuItemLevelId === sent.menuItemLevelId),
    ({ quantity }) => quantity,
  )
