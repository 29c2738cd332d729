import type { SupportChat, SystemAbility } from '../platform'

export class ScriptedSystem implements SystemAbility {
  splash = true
  statusBar = true
  preferredTextSize: string | null = null

  hideSplash(): void {
    this.splash = false
  }

  showStatusBar(shown: boolean): void {
    this.statusBar = shown
  }

  textSize = async () => this.preferredTextSize
}

export class ScriptedSupportChat implements SupportChat {
  resets = 0

  reset(): void {
    this.resets += 1
  }
}
