import { computed, shallowReactive } from 'vue'
import type { Services } from '../../foundation/services'
import type { Trade } from '../records/trade'
import { getDuration, getMillisFinishedFromSubmit, isCountingDown } from '../tracking/countdown'
import { getBanner, noBanner, type LatestOrderBanner } from './banner'
import { MARKER } from './bannerStatus'

type Uses = Pick<Services, 'deliveryNotices' | 'events' | 'platform' | 'session' | 'storage' | 'texts'>

export interface OrderCountdown {
  /** Seconds. */
  duration: number
  /** When it began, by the clock of the phone. */
  since: number
}

const DISMISSED = 'dismissedOrderId'
const SHOWN = 'latestOrder'

/** The order of the last run, with the time at which it was placed. */
interface StoredOrder {
  trade: Trade
  placed: number
}

/** Which order the foot of the screens shows, and which one the customer has put away. */
export class LatestOrderBannerService {
  private readonly state = shallowReactive({
    trade: null as Trade | null,
    /** When `trade` was placed, by the clock of the phone. */
    placed: 0,
    now: 0,
    /** 0: none. */
    dismissedOrderId: 0,
  })
  private readonly banner = computed(() => {
    const { trade, now, dismissedOrderId } = this.state
    const hidden = !trade || trade.id === dismissedOrderId || this.use.session.state.isKioskTablet
    return hidden ? noBanner : getBanner(trade, now, (key) => this.use.texts.t(key))
  })

  constructor(private readonly use: Uses) {
    use.events.on('userLogOut', () => this.createStatusMessage(null))
    void this.restore()
  }

  get latestOrderObject(): LatestOrderBanner {
    return this.banner.value
  }

  /** Milliseconds since the epoch, as fresh as `updateClock` keeps it. */
  get now(): number {
    return this.state.now
  }

  /** Null while there is nothing to wait for. */
  get countdown(): OrderCountdown | null {
    const { trade, placed } = this.state
    if (!trade || !isCountingDown(trade)) return null
    return { duration: getDuration(trade), since: placed }
  }

  /** Shows this order from now on, or none. */
  createStatusMessage(trade: Trade | null): void {
    const now = Date.now()
    const placed = trade ? this.placedAt(trade, now) : 0
    Object.assign(this.state, { placed, trade, now })
    const { storage } = this.use
    if (trade) void storage.setCustomData(SHOWN, { trade, placed } satisfies StoredOrder)
    else void storage.removeData(SHOWN)
    if (trade && this.latestOrderObject.id) this.use.deliveryNotices.tell(trade)
  }

  /** An order whose time has passed leaves by itself. */
  updateClock(): void {
    this.state.now = Date.now()
  }

  /** Without an id, the shown order goes, unless it is still under way. */
  dismissLatestOrder(orderId?: number | null): void {
    const { id, marker } = this.latestOrderObject
    const closable = marker === MARKER.ready || marker === MARKER.failed
    this.state.dismissedOrderId = orderId || (closable ? id : 0)
    void this.use.storage.setCustomData(DISMISSED, this.state.dismissedOrderId)
  }

  /** A live document may have been written long ago: by its time, the countdown would go back. */
  private placedAt(trade: Trade, now: number): number {
    const placed = now - getMillisFinishedFromSubmit(trade)
    return trade.id === this.state.trade?.id ? Math.min(placed, this.state.placed) : placed
  }

  /**
   * The order of the last run shows from the start: if it came later, the tabs would move up under the thumb. It stays
   * until the backend says how things are, or until its time has passed.
   */
  private async restore(): Promise<void> {
    const { storage } = this.use
    const [dismissed, shown] = await Promise.all([
      storage.getCustomData<number>(DISMISSED).catch(() => null),
      storage.getCustomData<StoredOrder>(SHOWN).catch(() => null),
    ])
    this.state.dismissedOrderId ||= dismissed ?? 0
    const isFirst = !this.state.now
    if (shown && isFirst) Object.assign(this.state, { ...shown, now: Date.now() })
  }
}

declare module '../../foundation/services' {
  interface Services {
    readonly latestOrderBanner: LatestOrderBannerService
  }
}
