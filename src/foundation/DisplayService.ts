import { reactive } from 'vue'
import type { Services } from './services'
import { allergenDisclaimerPartners } from './settings/clients/partners'
import { displayOf, type SiteDisplay } from './siteDisplay'

/** What the customer's site decides about the look of every screen. It stays in force until another site says more. */
export class DisplayService {
  readonly state: SiteDisplay

  constructor(private readonly use: Services) {
    const { partnerId } = use.build.settings
    this.state = reactive<SiteDisplay>({
      applicationFont: 'nunito-font',
      hourMinuteFormat: 'HH:mm',
      pricesHidden: false,
      loyaltyHidden: false,
      defaultLoyaltyHidden: true,
      useLegacyHomePage: false,
      appShouldShowAllergenDisclaimer: allergenDisclaimerPartners.includes(partnerId),
    })
  }

  /** Takes the display of a site. Called whenever the site, its stores or the account may have changed. */
  apply(...[building, stores, facts]: Parameters<typeof displayOf>): void {
    const found = displayOf(building, stores, facts)
    if (!found) return
    const { build, currency, storage } = this.use
    const { country, timeFormat, separators, site } = found
    Object.assign(this.state, site)
    build.setCustomerCountryCode(country)
    build.setTimeFormat(timeFormat)
    if (separators) currency.setSeparators(separators)
    void storage.setCustomData('customerCountryCode', country)
    void storage.setCustomData('useLegacyHomePage', site.useLegacyHomePage)
  }

  /** The home screen of the last run, until the building's own record is there. */
  async restore(): Promise<void> {
    const stored = await this.use.storage.getCustomData('useLegacyHomePage').catch(() => null)
    if (stored) this.state.useLegacyHomePage = true
  }
}
