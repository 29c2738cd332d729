import { shallowReactive } from 'vue'
import { NoAnswer } from '../../foundation/http/reply'
import type { Lifetime } from '../../foundation/screens/lifetime'
import type { Services } from '../../foundation/services'
import type { TextKey } from '../../foundation/texts/keys'

/** What was refused is asked for again after so long. */
const ASK_AGAIN = 15_000
/** After so many milliseconds people wonder whether anything happens. */
const PATIENCE = 6_000

interface State {
  isLate: boolean
  isOnline: boolean
  /** Somebody did answer. */
  isRefused: boolean
}

/** Gets what the first screen can't do without, however long it takes, and says why people have to wait. */
export class NeededAnswers {
  private readonly state = shallowReactive<State>({ isLate: false, isOnline: true, isRefused: false })
  /** For each answer that is missing, how to ask for it. */
  private readonly missing = new Set<() => void>()
  private stopTimer = () => {}

  constructor(
    { network }: Services['platform'],
    private readonly life: Lifetime,
  ) {
    this.state.isOnline = network.isOnline()
    const tell = (online: boolean) => {
      this.state.isOnline = online
      if (online) this.askAgain()
    }
    life.onEnd(network.onChange(tell))
  }

  /** Why nothing comes; null until people wonder. */
  get trouble(): TextKey | null {
    const { isLate, isOnline, isRefused } = this.state
    if (!isLate) return null
    if (!isOnline) return 'NO_NETWORK_CONNECTIVITY'
    return isRefused ? 'AN_UNKNOWN_ERROR_OCCURRED' : 'SLOW_INTERNET_CONNECTION'
  }

  /** Asks until there is an answer: by itself only after a refusal, since a late answer may still come. */
  get<Answer>(ask: () => Promise<Answer>): Promise<Answer> {
    return new Promise((resolve) => {
      let underWay = 0
      const attempt = async () => {
        underWay += 1
        try {
          resolve(await ask())
          this.missing.delete(attempt)
          stop()
        } catch (error) {
          this.state.isRefused = !(error instanceof NoAnswer)
        }
        underWay -= 1
      }
      const stop = this.life.every(ASK_AGAIN, () => void (underWay || attempt()))
      this.missing.add(attempt)
      void attempt()
    })
  }

  /** The person waits for `work`. */
  async waitFor(work: Promise<unknown>): Promise<void> {
    this.startTimer()
    await work
    this.stopTimer()
    this.state.isLate = false
  }

  /** After a pause in a lift, a question that is still under way has no answer to hope for: all are asked anew. */
  tryAgain(): void {
    this.startTimer()
    this.askAgain()
  }

  private startTimer(): void {
    this.stopTimer()
    Object.assign(this.state, { isLate: false, isRefused: false })
    this.stopTimer = this.life.after(PATIENCE, () => (this.state.isLate = true))
  }

  private askAgain(): void {
    for (const ask of this.missing) ask()
  }
}
