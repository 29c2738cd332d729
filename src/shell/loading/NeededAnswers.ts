import { shallowReactive } from 'vue'
import { PATIENCE } from '../../foundation/ConnectionService'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import type { TextKey } from '../../foundation/texts/keys'

/** What hasn't come is asked for again after so long. */
const ASK_AGAIN = 15_000

/** Gets what the first screen can't do without, however long it takes, and says why people have to wait. */
export class NeededAnswers {
  private readonly state = shallowReactive({ isLate: false, isOnline: true, underWay: 0 })
  private readonly pauses = new Set<() => void>()
  private stopTimer = () => {}

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
  ) {
    const { network } = use.platform
    const tell = (online: boolean) => {
      this.state.isOnline = online
      if (online) this.askAnew()
    }
    this.state.isOnline = network.isOnline()
    life.onEnd(network.onChange(tell))
  }

  /** Why nothing comes; null until people wonder. */
  get trouble(): TextKey | null {
    const { isLate, isOnline, underWay } = this.state
    if (!isLate) return null
    if (!isOnline || this.use.connection.state.isInternetOffline) return 'NO_NETWORK_CONNECTIVITY'
    return underWay ? 'SLOW_INTERNET_CONNECTION' : 'AN_UNKNOWN_ERROR_OCCURRED'
  }

  /** Asks until there is an answer, but never while an earlier one may still come. */
  async get<Answer>(ask: () => Promise<Answer>): Promise<Answer> {
    for (;;) {
      const pause = this.pause()
      this.state.underWay += 1
      try {
        return await ask()
      } catch {
        // Asked for again below.
      } finally {
        this.state.underWay -= 1
      }
      await pause
    }
  }

  /** The person waits for `work`. */
  async waitFor(work: Promise<unknown>): Promise<void> {
    this.startTimer()
    await work
    this.stopTimer()
    this.state.isLate = false
  }

  tryAgain(): void {
    this.startTimer()
    this.askAnew()
  }

  private startTimer(): void {
    this.stopTimer()
    this.state.isLate = false
    this.stopTimer = this.life.after(PATIENCE, () => (this.state.isLate = true))
  }

  private askAnew(): void {
    this.use.platform.http.giveUpQuestions()
    for (const end of this.pauses) end()
  }

  private pause(): Promise<void> {
    return new Promise((resolve) => {
      const end = () => {
        stop()
        this.pauses.delete(end)
        resolve()
      }
      const stop = this.life.after(ASK_AGAIN, end)
      this.pauses.add(end)
    })
  }
}
