import { shallowReactive } from 'vue'

/** Does one piece of work at a time: taps that come meanwhile begin nothing. */
export class Busy<Button extends string | number = never> {
  private readonly state = shallowReactive({ working: false, button: null as Button | null })

  get now(): boolean {
    return this.state.working
  }

  /** The button at work, for screens that mark it. */
  get button(): Button | null {
    return this.state.button
  }

  /** Does some work. Undefined: something else is under way, and it wasn't done. */
  async run<Answer>(work: () => Promise<Answer>, button?: Button): Promise<Answer | undefined> {
    if (this.now) return undefined
    Object.assign(this.state, { working: true, button: button ?? null })
    try {
      return await work()
    } finally {
      Object.assign(this.state, { working: false, button: null })
    }
  }
}
