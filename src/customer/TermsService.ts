import type { Services } from '../foundation/services'
import type { TextKey } from '../foundation/texts/keys'
import { legalAddress, legalLinks, mostSpecific, type LegalLinkName, type LinkSource } from './legalLinks'

interface LinkingStore extends LinkSource {
  id: number
  subpartner?: LinkSource | null
}

/** Opens the legal pages, the operator's website and the app's page in the phone's app store. */
export class TermsService {
  constructor(private readonly use: Services) {}

  /** Opens a legal page. Without a store, the first one of the customer's site counts. */
  async open(name: LegalLinkName, store?: LinkingStore | null): Promise<void> {
    const { sandbox, title } = legalLinks[name]
    if (this.isSandbox()) this.explain(sandbox, title)
    else this.openLink(await this.addressOf(name, store?.id ? store : this.use.stores.siteStore))
  }

  openAppStore(): void {
    const { partner, platform } = this.use
    const records = [partner.load(), partner.loadApplication()]
    if (this.isSandbox()) this.explain('This button links to your App Store.', 'APPLICATION')
    else if (platform.name === 'ios') this.openLink(mostSpecific('appStore', records))
    else if (platform.name === 'android') this.openLink(mostSpecific('googlePlay', records))
    else this.explain('App Store is not available for this device.', 'APPLICATION')
  }

  private async addressOf(name: LegalLinkName, store: LinkingStore | null): Promise<string> {
    const { build, partner, texts } = this.use
    const country = await partner.countryInformation().catch(() => null)
    const sources = {
      build: { cookiePolicyUrl: build.settings.hostedPages.DEFAULT_COOKIE_POLICY_URL },
      // Where the app opens at a screen for signing in, nobody has asked for it yet.
      partner: await partner.whenLoaded().catch(() => null),
      country,
      subpartner: store?.subpartner,
      store,
    }
    return legalAddress(name, sources, texts.state.language)
  }

  private isSandbox(): boolean {
    return this.use.build.settings.features.isSandbox
  }

  private explain(message: string, title: TextKey): void {
    const { notices, texts } = this.use
    void notices.alert(message, texts.t(title))
  }

  private openLink(address: string): void {
    if (address) this.use.notices.openLink(address)
  }
}
