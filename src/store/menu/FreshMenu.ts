import { shallowReactive } from 'vue'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import { askAgain } from '../../foundation/screens/askAgain'
import type { Services } from '../../foundation/services'
import type { TextKey } from '../../foundation/texts/keys'
import { DOWNLOAD_STATE } from '../../foundation/settings/catalogue'
import { settledWithin } from '../../foundation/settledWithin'
import { whenIdle } from '../../foundation/whenIdle'

type Uses = Pick<
  Services,
  'events' | 'http' | 'liveMenus' | 'menus' | 'nutrition' | 'platform' | 'promotions'
>

const CHECK = 30_000
/** Milliseconds for which dishes wait for deals, which would push them away if they came later. */
const DEALS_PATIENCE = 2_000
/** Milliseconds after which people are told why they see nothing. */
const PATIENCE = 6_000
/** Milliseconds between two refreshes that nothing calls for. */
const PAUSE = 60_000
/** A kitchen that changes its menu tells it a moment before the backend has it. */
const DELAY = 500

/** Has a store's menu, and keeps it as the kitchen has it, for as long as a screen is there. */
export class FreshMenu {
  readonly state = shallowReactive({ isReady: false, isLate: false })
  private lastRefresh = Date.now()

  constructor(
    private readonly use: Uses,
    private readonly life: Lifetime,
    private readonly storeId: number,
  ) {
    this.state.isReady = this.isThere
  }

  /** Why the menu doesn't come; null until people wonder. */
  get trouble(): TextKey | null {
    if (this.state.isReady || !this.state.isLate) return null
    return this.use.platform.network.isOnline() ? 'SLOW_INTERNET_CONNECTION' : 'NO_NETWORK_CONNECTIVITY'
  }

  async start(): Promise<void> {
    const { events, http, liveMenus, menus, platform, promotions } = this.use
    const { life, storeId } = this
    life.every(CHECK, () => this.refresh())
    life.onEnd(platform.lifecycle.onResume(() => this.refresh()))
    life.onEnd(
      events.on(`menuJson-${storeId}`, ({ changed }) => {
        if (changed) life.after(DELAY, () => this.refreshNow())
      }),
    )
    liveMenus.realtimeMenuListen(storeId)
    life.onEnd(() => liveMenus.realtimeMenuStopListen(storeId))
    void this.learnAllergens()
    if (this.state.isReady) {
      // What the phone knows may be of yesterday.
      whenIdle(() => this.refreshNow())
      return
    }
    // Those of the last visit keep the place of the new ones, and never come after them.
    const kept = http.fromPhone(() => promotions.mealDealsAsMenuItems(storeId)).catch(() => {})
    const deals = kept.then(() => promotions.mealDealsAsMenuItems(storeId)).catch(() => {})
    life.after(PATIENCE, () => (this.state.isLate = true))
    while (!this.isThere && !life.ended) await menus.whenThere(storeId)
    await settledWithin(DEALS_PATIENCE, deals)
    this.state.isReady = true
  }

  /** Refreshes the menu at most once a minute, however often it is asked for. */
  refresh(): void {
    if (this.state.isReady && Date.now() - this.lastRefresh >= PAUSE) this.refreshNow()
  }

  private refreshNow(): void {
    const { menus, promotions } = this.use
    this.lastRefresh = Date.now()
    void menus.download(this.storeId)
    void promotions.mealDealsAsMenuItems(this.storeId).catch(() => {})
  }

  /**
   * Fetches the allergens, which the menu asks for once. Without them nobody knows that almonds are nuts, and dishes
   * show that shouldn't.
   */
  private async learnAllergens(): Promise<void> {
    const { life, storeId, use } = this
    await askAgain(use, life, () => use.nutrition.prepareAllergens(storeId))
  }

  private get isThere(): boolean {
    const { menus } = this.use
    const states = [
      menus.getMenuDataLoadedForStore(this.storeId),
      menus.getModifierDataLoadedForStore(this.storeId),
    ]
    return states.every((state) => state === DOWNLOAD_STATE.DOWNLOADED)
  }
}
