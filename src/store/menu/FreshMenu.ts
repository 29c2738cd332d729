import { shallowReactive } from 'vue'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import { askAgain } from '../../foundation/screens/askAgain'
import type { Services } from '../../foundation/services'
import type { TextKey } from '../../foundation/texts/keys'
import { DOWNLOAD_STATE } from '../../foundation/settings/catalogue'
import { settledWithin } from '../../foundation/settledWithin'
import { whenIdle } from '../../foundation/whenIdle'

const CHECK = 30_000
/** Milliseconds for which the dishes wait for the deals, which would push them down if they came later. */
const DEALS_PATIENCE = 2_000
/** Milliseconds after which people are told why they see nothing. */
const PATIENCE = 6_000
/** Milliseconds between two refreshes, unless the kitchen has changed the menu. */
const PAUSE = 60_000
/** Milliseconds from the news of a changed menu until the backend has it. */
const DELAY = 500

/** Loads a store's menu, and keeps it up to date for as long as a screen shows it. */
export class FreshMenu {
  readonly state = shallowReactive({ isReady: false, isLate: false })
  private lastRefresh = Date.now()

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    private readonly storeId: number,
  ) {
    this.state.isReady = this.isThere
  }

  /** Why the menu doesn't come. Null: it is there, or hasn't taken long yet. */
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
      // The stored menu may be from yesterday.
      whenIdle(() => this.refreshNow())
      return
    }
    // The stored deals come first, and hold the place of the new ones. Later, they could replace these.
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
   * Fetches the allergens, and tries again until they are there. Without them, the app doesn't know that almonds are
   * nuts, and shows dishes that it should hide.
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
