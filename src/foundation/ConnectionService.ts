import { reactive, ref } from 'vue'
import { whenIdle } from './whenIdle'

/** Milliseconds without an answer after which people wonder whether anything happens. */
export const PATIENCE = 6_000

/** Milliseconds by which the clock of a phone may be wrong before food comes at another time than people expect. */
const WRONG = 300_000

/** What the last probe found, whether answers are late, and whether phone and backend mean the same by now. */
export class ConnectionService {
  readonly state = reactive({ isServerOffline: false, isInternetOffline: false, isClockWrong: false })
  private readonly lateAnswers = ref(0)
  private readonly awaited = new Set<Promise<unknown>>()

  /** Whether the backend can't be asked, for whatever reason. The phone's own word on its network comes sooner. */
  get isOffline(): boolean {
    return this.state.isServerOffline || this.state.isInternetOffline
  }

  async notice<Answer>(answer: Promise<Answer>): Promise<Answer> {
    const { lateAnswers } = this
    let isLate = false
    this.awaited.add(answer)
    const timer = setTimeout(() => {
      isLate = true
      lateAnswers.value += 1
    }, PATIENCE)
    try {
      return await answer
    } finally {
      clearTimeout(timer)
      this.awaited.delete(answer)
      if (isLate) lateAnswers.value -= 1
    }
  }

  /** Resolves when the phone has nothing to do and waits for no answer: the screen has all that it asked for. */
  async quiet(): Promise<void> {
    for (;;) {
      await new Promise<void>(whenIdle)
      if (!this.awaited.size) return
      await Promise.allSettled(this.awaited)
    }
  }

  get isSlow(): boolean {
    return this.lateAnswers.value > 0
  }

  /** Compares the clocks: a request left at `asked` by the phone's, and was answered at `date` by the backend's. */
  compareClocks(asked: number, date: number): void {
    this.state.isClockWrong = date < asked - WRONG || date > Date.now() + WRONG
  }

  setServerOffline(offline: boolean): void {
    this.state.isServerOffline = offline
  }

  setInternetOffline(offline: boolean): void {
    this.state.isInternetOffline = offline
  }
}
