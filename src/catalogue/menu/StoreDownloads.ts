import { shallowReactive } from 'vue'
import { DOWNLOAD_STATE, type DownloadState } from '../../foundation/settings/catalogue'
import { pause } from '../../platform/pause'

/** Milliseconds between a failure and the next try, so that a backend in trouble isn't asked without end. */
const RETRY_PAUSE = 5_000

/** A download for each store, and how far it has come. */
export class StoreDownloads {
  private readonly states = shallowReactive(new Map<number, DownloadState>())
  private readonly failures = new Map<number, number>()
  private readonly underway = new Map<number, Promise<void>>()

  constructor(private readonly ask: (storeId: number) => Promise<unknown>) {}

  /** The state of a store's download. One that nobody asked about counts as failed. */
  stateOf(storeId: number): DownloadState {
    return this.states.get(storeId) ?? DOWNLOAD_STATE.FAILED
  }

  setState(storeId: number, state: DownloadState): void {
    this.states.set(storeId, state)
  }

  /** Whether a store's download has failed a moment ago: the next one begins only after a pause. */
  hasJustFailed(storeId: number): boolean {
    return this.pauseOf(storeId) > 0
  }

  /** Downloads for a store. It ends with a state, never with a failure. A second call joins the first. */
  download(storeId: number): Promise<void> {
    const download = this.underway.get(storeId) ?? this.start(storeId)
    this.underway.set(storeId, download)
    return download
  }

  /** Asks once, apart from any download. Rejects without an answer. */
  async take(storeId: number): Promise<void> {
    await this.ask(storeId)
    this.setState(storeId, DOWNLOAD_STATE.DOWNLOADED)
  }

  private async start(storeId: number): Promise<void> {
    // An earlier download stays good for use while a newer one is asked for, and when that fails.
    const isThere = this.stateOf(storeId) === DOWNLOAD_STATE.DOWNLOADED
    if (!isThere) this.setState(storeId, DOWNLOAD_STATE.IN_PROGRESS)
    try {
      const left = this.pauseOf(storeId)
      if (left > 0) await pause(left)
      await this.ask(storeId)
      this.failures.delete(storeId)
      this.setState(storeId, DOWNLOAD_STATE.DOWNLOADED)
    } catch {
      this.failures.set(storeId, Date.now())
      if (!isThere) this.setState(storeId, DOWNLOAD_STATE.FAILED)
    } finally {
      this.underway.delete(storeId)
    }
  }

  /** Milliseconds until the next download may begin. */
  private pauseOf(storeId: number): number {
    return (this.failures.get(storeId) ?? -Infinity) + RETRY_PAUSE - Date.now()
  }
}
