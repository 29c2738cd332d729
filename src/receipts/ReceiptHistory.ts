import { shallowReactive } from 'vue'
import type { Lifetime } from '../foundation/screens/Lifetime'
import { reasonOf } from '../foundation/screens/trouble'
import type { Services } from '../foundation/services'
import type { TextKey } from '../foundation/texts/keys'
import type { Trade } from '../orders/records/trade'
import { momentsOf, type DateRange } from './filters/dateRange'
import { PAGE_SIZE } from './ReceiptsService'

export const nothingLoaded = () =>
  shallowReactive({
    /** True once the first request has succeeded or failed. */
    receiptsInitialized: false,
    /** The newest first. */
    receipts: [] as readonly Trade[],
    /** All orders loaded so far, also those of other dates. The filters offer what occurs in them. */
    known: [] as readonly Trade[],
    dates: null as DateRange | null,
    pagesLoaded: 0,
    isLastPage: false,
    loadingData: false,
    /** Why the next page isn't there. What has come stays. */
    trouble: null as TextKey | null,
  })

/** The customer's past orders, page by page as people come to them. */
export class ReceiptHistory {
  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    readonly state: ReturnType<typeof nothingLoaded>,
  ) {
    const { lifecycle, network } = use.platform
    const ask = () => this.state.trouble && void this.tryAgain()
    life.onEnd(network.onChange((online) => online && ask()))
    life.onEnd(lifecycle.onResume(ask))
    void this.reload()
  }

  /** Asks for more when people come near the end. */
  async loadNextReceiptsPage(): Promise<void> {
    const { isLastPage, loadingData, trouble } = this.state
    if (!isLastPage && !loadingData && !trouble) await this.load()
  }

  async tryAgain(): Promise<void> {
    await this.load()
  }

  /** Asks for the newest orders. What has come stays. */
  async reload(): Promise<void> {
    await this.load(0)
  }

  async showDates(dates: DateRange | null): Promise<void> {
    Object.assign(this.state, { dates, receipts: [], pagesLoaded: 0 })
    await this.reload()
  }

  /** Shows what the customer has just done with an order. */
  change(id: number, changes: Partial<Trade>): void {
    const { state } = this
    state.receipts = state.receipts.map((trade) => (trade.id === id ? { ...trade, ...changes } : trade))
  }

  /** Loads a page. An earlier request that is still under way no longer counts. */
  private async load(page = this.state.pagesLoaded): Promise<void> {
    const { life, state, use } = this
    const isAwaited = life.ask('receipts')
    Object.assign(state, { loadingData: true, trouble: null })
    try {
      const { fromDate, toDate } = momentsOf(state.dates)
      const answer = await use.receipts.paginatedList(fromDate, toDate, PAGE_SIZE * page)
      if (!isAwaited()) return
      const { tradeCount, trades } = answer
      state.receipts = joined(state.receipts, trades)
      state.known = joined(state.known, trades)
      state.pagesLoaded = Math.max(state.pagesLoaded, page + 1)
      state.isLastPage =
        tradeCount == null ? trades.length < PAGE_SIZE : tradeCount <= PAGE_SIZE * state.pagesLoaded
    } catch (refusal) {
      if (isAwaited()) state.trouble = reasonOf(refusal, use.platform)
    }
    if (isAwaited()) Object.assign(state, { loadingData: false, receiptsInitialized: true })
  }
}

/** A new order shifts the pages: then the next one begins with orders that are there already. */
function joined(known: readonly Trade[], page: readonly Trade[]): Trade[] {
  const byId = new Map([...known, ...page].map((trade) => [trade.id, trade]))
  return [...byId.values()].toSorted((a, b) => b.id - a.id)
}
