import { shallowReactive } from 'vue'
import type { Services } from '../foundation/services'
import { themeOf, themeProperties } from './theme'

/** The colours of the whole app. The page takes `state.properties` as its style. */
export class ThemeService {
  readonly state = shallowReactive<{ properties: Record<string, string> }>({ properties: {} })

  /** The version of iOS: null on other phones, and until the phone has told it. */
  private ios: number | null = null

  constructor(private readonly use: Services) {}

  /** Takes the colours of the customer's building. Called whenever that may have changed. */
  changeCSSFile(): void {
    this.apply()
    if (this.ios === null) void this.learnVersion()
  }

  private async learnVersion(): Promise<void> {
    const device = await this.use.platform.device.info().catch(() => null)
    if (device?.platform !== 'iOS') return
    this.ios = Number.parseFloat(device.version ?? '')
    this.apply()
  }

  private apply(): void {
    const { build, buildings, edition } = this.use
    const own = build.settings.editions[build.settings.applicationId]
    if (!own) return
    const theme = themeOf(own, buildings.getCurrentBuilding(), this.ios)
    edition.setTheme(theme)
    this.state.properties = themeProperties(theme, own.appBaseHex)
  }
}
