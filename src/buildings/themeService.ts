import { shallowReactive } from 'vue'
import type { Services } from '../foundation/services'
import { themeOf, themeProperties } from './theme'

type Uses = Pick<Services, 'build' | 'buildings' | 'edition'>

/** The colours of the whole app. The page takes `state.properties` as its style. */
export class ThemeService {
  readonly state = shallowReactive({ properties: {} as Record<string, string> })

  constructor(private readonly use: Uses) {}

  /** Takes the colours of the customer's building; called when it may have changed. */
  changeCSSFile(): void {
    const { build, buildings, edition } = this.use
    const own = build.settings.editions[build.settings.applicationId]
    if (!own) return
    const theme = themeOf(own, buildings.getCurrentBuilding())
    edition.setTheme(theme)
    this.state.properties = themeProperties(theme, own.appBaseHex)
  }
}

declare module '../foundation/services' {
  interface Services {
    readonly theme: ThemeService
  }
}
