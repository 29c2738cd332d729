import { shallowReactive } from 'vue'
import type { Services } from '../services'
import type { TextKey } from '../texts/keys'
import type { Lifetime } from './Lifetime'
import { reasonOf } from './trouble'

/**
 * What a screen asks for when it opens. Where that fails, it asks again as soon as there is a network, and when people
 * come back to the app: the signal may be better there.
 */
export class Query<Answer> {
  private readonly state = shallowReactive({
    answer: null as Answer | null,
    trouble: null as TextKey | null,
  })

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    private readonly question: () => Promise<Answer>,
  ) {
    const ask = (online: boolean) => online && this.answer === null && void this.ask()
    life.onEnd(use.platform.network.onChange(ask))
    // What is still on its way may yet come.
    life.onEnd(use.platform.lifecycle.onResume(() => this.trouble && void this.ask()))
    void this.ask()
  }

  /** The answer; null until it has come. */
  get answer(): Answer | null {
    return this.state.answer
  }

  /** Why no answer comes. */
  get trouble(): TextKey | null {
    return this.state.trouble
  }

  async ask(): Promise<void> {
    // `this` names the question, since a screen may have several.
    const isAwaited = this.life.ask(this)
    this.state.trouble = null
    try {
      const answer = await this.question()
      if (isAwaited()) this.state.answer = answer
    } catch (refusal) {
      if (isAwaited()) this.state.trouble = reasonOf(refusal, this.use.platform)
    }
  }
}
