import type { Services } from '../foundation/services'
import { aFlag, aNumber, recordOf, unlessLost, type Reader } from '../foundation/values/reader'
import { isJsonString } from '../foundation/values/text'
import type { Trade } from '../orders/records/trade'
import { completeTrade, type ReceivedTrade } from '../orders/tracking/completeTrade'
import { tradesReader } from '../orders/tracking/tradeReader'

/** A part of the customer's past orders, the newest first. */
export interface TradePage {
  trades: Trade[]
  /** Number of orders in all parts together. Not every backend tells. */
  tradeCount?: number | null
}

interface ReceivedPage {
  success?: boolean
  trades: ReceivedTrade[]
  tradeCount?: number | null
}

export const PAGE_SIZE = 10

/** Some backends send the list as a text. */
const listReader: Required<Reader<ReceivedTrade[]>> = {
  ...tradesReader,
  read: (sent, miss) =>
    tradesReader.read(typeof sent === 'string' && isJsonString(sent) ? JSON.parse(sent) : sent, miss),
}

const readablePage = unlessLost(
  recordOf<ReceivedPage>({ 'success?': aFlag, trades: listReader, 'tradeCount?': aNumber }),
  ({ trades }) => !trades.length,
)

/** A refusal counts as unreadable, so that the phone doesn't keep it in place of an earlier answer. */
const pageReader: Reader<ReceivedPage> = {
  read(sent, miss) {
    const page = readablePage.read(sent, miss)
    return page?.success ? page : undefined
  },
}

/** The customer's past orders as receipts. They are kept for when there is no network. */
export class ReceiptsService {
  constructor(private readonly use: Services) {}

  /**
   * Dates are milliseconds since the epoch; 0: of all times. Rejects with false where neither backend nor phone knows.
   */
  async paginatedList(fromDate: number, toDate: number, offset: number): Promise<TradePage> {
    const start = offset > 0 ? `&offset=${offset}` : ''
    const dates = fromDate && toDate ? `&fromDate=${fromDate}&toDate=${toDate}` : ''
    const path = `/trade/paginatedList?pageSize=${PAGE_SIZE}${start}${dates}`
    const page = await this.use.accountBackend.cached(path, pageReader)
    return page ? { ...page, trades: page.trades.map(completeTrade) } : Promise.reject(false)
  }

  async list(): Promise<Trade[]> {
    const trades = await this.use.accountBackend.cached('/trade/list', listReader)
    return trades ? trades.map(completeTrade) : Promise.reject(false)
  }

  /** Has the receipt sent to the customer's address. */
  async email(tradeId: number): Promise<unknown> {
    const reply = await this.use.accountBackend.post<{ success?: boolean }>('/trade/emailReceipt', {
      tradeId,
    })
    return reply?.success === false ? Promise.reject(reply) : reply
  }
}
