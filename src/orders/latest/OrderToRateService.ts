import type { Services } from '../../foundation/services'
import type { Trade } from '../records/trade'

const STORED = 'latestToRateLastRefresh'
/** Milliseconds between two questions, so that nobody is asked for stars at every step. */
const COOL_DOWN = 300_000

/** Asks now and then whether there is an order to rate. */
export class OrderToRateService {
  /** When the backend was last asked; in the future while the customer wants no such questions. */
  private lastRefresh = 0
  private readonly stored: Promise<unknown>

  constructor(private readonly use: Services) {
    this.stored = use.storage.getCustomData<number>(STORED).then(
      (time) => (this.lastRefresh ||= time ?? 0),
      () => {},
    )
  }

  /** A question without an answer counts too. */
  async refreshLatestOrderToRate(): Promise<Trade> {
    await this.stored
    const now = Date.now()
    if (now - this.lastRefresh < COOL_DOWN) throw new Error('latest to rate fetch on cool down')
    this.updateLatestToRateLastRefresh(now)
    return this.use.latestOrder.getOrderToRate()
  }

  /** A time to come pauses the questions until then. */
  updateLatestToRateLastRefresh(time: number): void {
    if (!time) return
    this.lastRefresh = time
    void this.use.storage.setCustomData(STORED, time)
  }
}
