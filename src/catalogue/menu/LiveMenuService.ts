import type { Services } from '../../foundation/services'

/** Tells screens when a kitchen changes its menu. */
export class LiveMenuService {
  private readonly stops = new Map<number, () => void>()
  private readonly states = new Map<number, object>()

  constructor(private readonly use: Services) {}

  /**
   * The state of a menu: the same object for as long as the menu is listened to and doesn't change; else null, or
   * another one.
   */
  stateOf(storeId: number): object | null {
    return this.states.get(storeId) ?? null
  }

  /**
   * Listens to a menu, and raises `menuJson-<storeId>` when it changes, until it is stopped. One listener serves all
   * screens.
   */
  realtimeMenuListen(storeId: number): void {
    if (this.stops.has(storeId)) return
    const { events, platform } = this.use
    let changed = false
    const stop = platform.cloud.watch(
      `storeMenuJson/${storeId}`,
      (record) => {
        if (record?.menuJson) {
          this.states.set(storeId, {})
          events.emit(`menuJson-${storeId}`, { menuJson: record.menuJson, changed })
        }
        changed = true
      },
      () => this.realtimeMenuStopListen(storeId),
    )
    this.stops.set(storeId, stop)
  }

  realtimeMenuStopListen(storeId: number): void {
    this.stops.get(storeId)?.()
    this.stops.delete(storeId)
    this.states.delete(storeId)
  }

  stopAll(): void {
    for (const storeId of this.stops.keys()) this.realtimeMenuStopListen(storeId)
  }
}

declare module '../../foundation/Events' {
  interface AppEvents {
    /**
     * Raised when a menu changes, and once without `changed` for how it stood when listening began. The content itself
     * is of no use.
     */
    [menu: `menuJson-${number}`]: { menuJson: unknown; changed: boolean }
  }
}
