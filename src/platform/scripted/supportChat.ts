import type { SupportChat, SupportFacts } from '../platform'

export class ScriptedSupportChat implements SupportChat {
  available = true
  resets = 0
  user: ({ userId: string } & SupportFacts) | null = null
  readonly composed: string[] = []

  identify(userId: string, facts: SupportFacts): void {
    this.user = { userId, ...facts }
  }

  compose(message: string): void {
    this.composed.push(message)
  }

  openConversations(): void {
    this.composed.push('earlier messages')
  }

  reset(): void {
    this.resets += 1
    this.user = null
  }
}
