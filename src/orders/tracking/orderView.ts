import type { Trade, TradeItem } from '../records/trade'
import { splitDescription, type LineText } from './splitDescription'

/** What an order holds, as people read it. Money is in the lowest unit. */
export interface OrderView {
  /** Lines by the place where they are handed over. What lies in a locker stands in `lockers`. */
  groups: { place: string; lines: OrderLine[] }[]
  lockers: OrderLocker[]
  deals: { id: number; name: string; price: number; items: (LineText & { quantity: number })[] }[]
}

export interface OrderLine {
  id: number
  /** Units beside deals: those in deals show there, with what they cost. */
  quantity: number
  text: string
  price: number
}

interface OrderLocker {
  name: string
  passcode: string
  lines: OrderLine[]
}

/** `place`: where lines are handed over that name no place. */
export function getOrderView(trade: Trade, place: string): OrderView {
  const lockers = lockersOf(trade)
  const deals = trade.mealDeals.map(({ id, items, name, price }) => ({
    id,
    name,
    price,
    items: items.map((item) => ({
      ...splitDescription(item.name ?? ''),
      quantity: Number.parseInt(item.name ?? '', 10) || 1,
    })),
  }))
  const stored = new Set(lockers.flatMap(({ lines }) => lines.map(({ id }) => id)))
  const others = trade.tradeItems.filter(({ id }) => !stored.has(id))
  return { deals, lockers, groups: groupsOf(others, trade, place) }
}

function groupsOf(items: readonly TradeItem[], trade: Trade, place: string) {
  const groups = new Map<string, OrderLine[]>()
  for (const item of items) {
    const name = item.collectionPointName || place
    groups.set(name, [...(groups.get(name) ?? []), ...restOf(item, trade)])
  }
  return [...groups].map(([name, lines]) => ({ place: name, lines }))
}

/** All lines in one list, less what deals hold. */
export const looseLines = (trade: Trade): OrderLine[] =>
  trade.tradeItems.flatMap((item) => restOf(item, trade))

function restOf(item: TradeItem, { mealDealTradeItemIdQuantities: inDeals }: Trade): OrderLine[] {
  const quantity = item.quantity - (inDeals[item.id] ?? 0)
  if (quantity <= 0) return []
  const line = lineOf(item)
  return [{ ...line, quantity, price: Math.round((line.price * quantity) / line.quantity) }]
}

function lockersOf({ lockerInfo, tradeItems }: Trade): OrderLocker[] {
  const lockers = new Map<string, OrderLocker>()
  for (const entry of lockerInfo?.lockerDataArray ?? []) {
    const item = tradeItems.find(({ id }) => id === entry.tradeItemId)
    if (!item) continue
    const id = String(entry.penguinLockerId)
    const passcode = (lockerInfo?.pickingCode && entry.pickingCode) || ''
    const locker = lockers.get(id) ?? { name: entry.lockerName ?? '', passcode, lines: [] }
    if (!locker.lines.some((line) => line.id === item.id)) locker.lines.push(lineOf(item))
    lockers.set(id, locker)
  }
  const numberOf = ([id]: [string, unknown]) => (/^\d+$/.test(id) ? Number(id) : Infinity)
  // Lockers with equal numbers keep their order, also when neither has one.
  return [...lockers]
    .toSorted((a, b) => (numberOf(a) === numberOf(b) ? 0 : numberOf(a) - numberOf(b)))
    .map(([, locker]) => locker)
}

/** The text begins with the quantity. */
const lineOf = ({ description, id, price, quantity }: TradeItem): OrderLine => ({
  id,
  quantity,
  price,
  text: description.slice(description.indexOf(' ') + 1),
})
