import type { SupportChat, SupportFacts, SystemAbility } from '../platform'

export class ScriptedSystem implements SystemAbility {
  splash = true
  statusBar = true
  preferredTextSize: string | null = null
  readonly settingsOpened: string[] = []

  hideSplash(): void {
    this.splash = false
  }

  showStatusBar(shown: boolean): void {
    this.statusBar = shown
  }

  textSize = async () => this.preferredTextSize
  openSettings = (page: 'app' | 'location') => void this.settingsOpened.push(page)
}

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

  reset(): void {
    this.resets += 1
    this.user = null
  }
}
