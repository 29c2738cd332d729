import { shallowRef } from 'vue'
import { renew } from '../values/copy'

/** A question that is asked once in a run. Without an answer nothing is kept, and the next call asks again. */
export class KeptAnswer<Answer> {
  private readonly kept = shallowRef<Answer | null>(null)

  constructor(private readonly ask: () => Promise<Answer | null>) {}

  get value(): Answer | null {
    return this.kept.value
  }

  /** `force` asks again, and replaces what is kept once the new answer has come. */
  async get(force = false): Promise<Answer> {
    if (this.kept.value !== null && !force) return this.kept.value
    const answer = await this.ask()
    if (answer === null) throw new Error('Nobody answered')
    this.kept.value = renew(this.kept.value, answer)
    return answer
  }

  forget(): void {
    this.kept.value = null
  }
}
