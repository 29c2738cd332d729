import { reactive } from 'vue'
import type { BuildSettings } from './settings/build'
import type { TimeFormat } from './values/time'

interface BuildState {
  /** Chooses the backend of partners that serve by country. */
  customerCountryCode: string
  timeFormat: TimeFormat
  /** True: every store shows its menu without ordering. */
  viewOnly: boolean
  enableSignInWithApple: boolean
}

/** What the build fixes, and the few values of it that change while the app runs. */
export class BuildService {
  readonly state: BuildState

  constructor(readonly settings: BuildSettings) {
    this.state = reactive<BuildState>({
      customerCountryCode: 'GB',
      timeFormat: 0,
      viewOnly: false,
      enableSignInWithApple: settings.features.enableSignInWithApple,
    })
  }

  /** The partner's backend for the customer's country, asked anew for every request. */
  getServerUrl(): string {
    const { partnerId, addresses } = this.settings
    const address = addresses.partnersByCountry[partnerId]?.[this.state.customerCountryCode]
    return address ?? addresses.partners[partnerId] ?? ''
  }

  /** Where the partner's large public lists come from. */
  getCDNServerUrl(): string {
    return this.settings.addresses.contentDelivery[this.settings.partnerId] ?? this.getServerUrl()
  }

  getLogsServerUrl(): string {
    return this.settings.addresses.logs
  }

  getBuild(): string {
    return this.settings.buildNumber
  }

  /** The build number without its last part. */
  getVersion(): string {
    const build = this.getBuild()
    return build.slice(0, Math.max(build.lastIndexOf('.'), 0))
  }

  setCustomerCountryCode(code: string): void {
    this.state.customerCountryCode = code
  }

  setTimeFormat(format: TimeFormat): void {
    this.state.timeFormat = format
  }

  setViewOnly(viewOnly: boolean): void {
    this.state.viewOnly = viewOnly
  }

  /** Takes away the sign-in with Apple, which some phones don't have. */
  disableSignInWithApple(): void {
    this.state.enableSignInWithApple = false
  }
}
