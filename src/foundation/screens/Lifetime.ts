import type { OpenWindow } from '../../platform/platform'

/** Everything a screen started, so that it ends with the screen. */
export class Lifetime {
  private readonly endings = new Set<() => void>()
  private readonly questions = new Map<unknown, object>()
  private over = false
  private asking = false

  get ended(): boolean {
    return this.over
  }

  /** Runs `ending` when the screen goes; at once when it has gone already. The result takes it back. */
  onEnd(ending: () => void): () => void {
    if (this.over) ending()
    else this.endings.add(ending)
    return () => this.endings.delete(ending)
  }

  after(milliseconds: number, run: () => void): () => void {
    if (this.over) return () => {}
    const timer = setTimeout(() => {
      forget()
      run()
    }, milliseconds)
    const stop = () => clearTimeout(timer)
    const forget = this.onEnd(stop)
    return () => {
      forget()
      stop()
    }
  }

  /** Resolves after this time; never when the screen goes before. */
  pause(milliseconds: number): Promise<void> {
    return new Promise((resolve) => this.after(milliseconds, resolve))
  }

  every(milliseconds: number, run: () => void): () => void {
    if (this.over) return () => {}
    const timer = setInterval(run, milliseconds)
    const stop = () => clearInterval(timer)
    const forget = this.onEnd(stop)
    return () => {
      forget()
      stop()
    }
  }

  /**
   * Marks a question whose answer may come late. The result tells whether the answer still counts: the screen is there,
   * and nobody has asked the same question again. An object that asks only one passes itself.
   */
  ask(question: string | object): () => boolean {
    const mark = {}
    this.questions.set(question, mark)
    return () => !this.over && this.questions.get(question) === mark
  }

  /** Closes the window with the screen. An answer that comes after the screen has gone counts as none. */
  async answerOf<Answer>(window: OpenWindow<Answer>): Promise<Answer | undefined> {
    const forget = this.onEnd(() => window.close())
    const answer = await window.answer
    forget()
    return this.over ? undefined : answer
  }

  /**
   * Like `answerOf`, with one window at a time: a second tap while a window is open, or on its way, opens none and
   * answers nothing. Nor does one open over the next screen.
   */
  async openOne<Answer>(open: () => OpenWindow<Answer>): Promise<Answer | undefined> {
    if (this.asking || this.over) return undefined
    this.asking = true
    try {
      return await this.answerOf(open())
    } finally {
      this.asking = false
    }
  }

  end(): void {
    if (this.over) return
    this.over = true
    for (const ending of this.endings) ending()
    this.endings.clear()
  }
}
