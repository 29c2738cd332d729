import type { SystemAbility } from '../platform'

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
