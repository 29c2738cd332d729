import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { TextKey } from '../../foundation/texts/keys'
import { uniqueArray } from '../../foundation/values/lists'
import type { PriceRange } from '../../outlets/filters/priceRange'
import type { Trade } from '../../orders/records/trade'

/** How a person narrows the list of receipts, beside the dates that the backend is asked for. */
export interface ReceiptFilters {
  /** The wanted way to order; empty: any. */
  orderMethod: string
  /** Names of collection points. */
  outlets: readonly string[]
  /** 0 to 5; 0 is off. */
  minimumRating: number
  /** The wanted amounts; null: any. */
  amounts: PriceRange | null
}

export const orderMethods: readonly { id: string; text: TextKey; types: readonly number[] }[] = [
  { id: '1', text: 'ORDER', types: [ORDER_TYPE.orderAhead, ORDER_TYPE.prepareOnArrival] },
  { id: '2', text: 'SCAN_AND_GO', types: [ORDER_TYPE.scanAndGo] },
  { id: '3', text: 'DELIVERY', types: [ORDER_TYPE.delivery] },
]

/** What an order came to, in units of the currency by which people filter. */
type Amount = (trade: Trade) => number

export function passesReceiptFilters(trade: Trade, filters: ReceiptFilters, amountOf: Amount): boolean {
  const { amounts, minimumRating, orderMethod, outlets } = filters
  const method = orderMethods.find(({ id }) => id === orderMethod)
  if (method && !method.types.includes(trade.type)) return false
  if (outlets.length && !placesOf(trade).some((name) => outlets.includes(name))) return false
  const rating = trade.customerRating ?? 0
  // Orders that nobody has rated stay.
  if (rating > 0 && rating < minimumRating) return false
  if (!amounts) return true
  const { lower, upper } = amounts
  const amount = amountOf(trade)
  return amount >= Math.min(lower, upper) && amount <= Math.max(lower, upper)
}

/** The places where an order was handed over. */
const placesOf = ({ meetingRoomsName, tradeItems }: Trade): string[] =>
  [meetingRoomsName, ...tradeItems.map((item) => item.collectionPointName)].filter(
    (name) => !!name,
  ) as string[]

/** What these orders let people filter by. */
export function receiptFilterChoices(receipts: readonly Trade[], amountOf: Amount) {
  const types = new Set(receipts.map(({ type }) => type))
  const names = uniqueArray(receipts.flatMap(placesOf))
  const largest = Math.max(0, ...receipts.map(amountOf))
  return {
    orderMethods: orderMethods.filter((method) => method.types.some((type) => types.has(type))),
    outlets: names.toSorted((a, b) => a.toLowerCase().localeCompare(b.toLowerCase())),
    /** Where the scale of amounts ends. */
    most: Math.ceil(largest / 10) * 10,
  }
}

const standing: readonly number[] = [
  ORDER_TYPE.hospitality,
  ORDER_TYPE.officeCollection,
  ORDER_TYPE.scheduledHospitality,
  ORDER_TYPE.orderAhead,
]

/** Whether an order has a receipt. One that people wait for has none until its store has taken it. */
export const hasReceipt = ({ state, type }: Trade): boolean =>
  (state !== 1 && state !== 2) || standing.includes(type)
