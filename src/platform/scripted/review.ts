import type { ReviewAbility } from '../platform'

export class ScriptedReview implements ReviewAbility {
  possible: Awaited<ReturnType<ReviewAbility['way']>> = 'page'
  /** What the window of the app store tells of itself. */
  statuses = ['requested', 'shown']

  async way() {
    return this.possible
  }

  async ask(tell: (status: string) => void): Promise<void> {
    for (const status of this.statuses) tell(status)
  }
}
