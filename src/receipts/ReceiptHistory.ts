import { shallowReactive } from 'vue'
import type { Lifetime } from '../foundation/screens/Lifetime'
import { reasonOf } from '../foundation/screens/trouble'
import type { Services } from '../foundation/services'
import type { TextKey } from '../foundation/texts/keys'
import type { Trade } from '../orders/records/trade'
import { momentsOf, type DateRange } from './filters/dateRange'
import { PAGE_SIZE } from './ReceiptsService'

type Uses = Pick<Services, 'platform' | 'receipts'>

/** The customer's past orders, page by page as people come to them. */
export class ReceiptHistory {
  readonly state = shallowReactive({
    /** True once the first request has succeeded or failed. */
    receiptsInitialized: false,
    /** The newest first. */
    receipts: [] as readonly Trade[],
    /** All orders loaded so far, also those of other dates. The filters offer what occurs in them. */
    known: [] as readonly Trade[],
    dates: null as DateRange | null,
    isLastPage: false,
    loadingData: false,
    /** Why the next page isn't there. What has come stays. */
    trouble: null as TextKey | null,
  })
  private pagesLoaded = 0

  constructor(
    private readonly use: Uses,
    private readonly life: Lifetime,
  ) {
    const { network } = use.platform
    life.onEnd(network.onChange((online) => online && this.state.trouble && void this.tryAgain()))
    void this.loadNextReceiptsPage()
  }

  /** Asks for more when people come near the end. */
  async loadNextReceiptsPage(): Promise<void> {
    const { isLastPage, loadingData, trouble } = this.state
    if (!isLastPage && !loadingData && !trouble) await this.load()
  }

  async tryAgain(): Promise<void> {
    await this.load()
  }

  /** Begins anew. What shows stays until it is replaced. */
  async reload(): Promise<void> {
    this.pagesLoaded = 0
    await this.load()
  }

  async showDates(dates: DateRange | null): Promise<void> {
    Object.assign(this.state, { dates, receipts: [] })
    await this.reload()
  }

  /** Shows what the customer has just done with an order. */
  change(id: number, changes: Partial<Trade>): void {
    const { state } = this
    state.receipts = state.receipts.map((trade) => (trade.id === id ? { ...trade, ...changes } : trade))
  }

  /** Loads the next page. An earlier request that is still under way no longer counts. */
  private async load(): Promise<void> {
    const { life, state, use } = this
    const isAwaited = life.ask('receipts')
    Object.assign(state, { loadingData: true, trouble: null })
    try {
      const { fromDate, toDate } = momentsOf(state.dates)
      const page = await use.receipts.paginatedList(fromDate, toDate, PAGE_SIZE * this.pagesLoaded)
      if (!isAwaited()) return
      const { tradeCount, trades } = page
      state.receipts = joined(this.pagesLoaded ? state.receipts : [], trades)
      state.known = joined(state.known, trades)
      this.pagesLoaded += 1
      state.isLastPage =
        tradeCount == null ? trades.length < PAGE_SIZE : tradeCount <= PAGE_SIZE * this.pagesLoaded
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
