import type { Services } from '../../foundation/services'
import { askOnce } from '../../foundation/values/askOnce'
import { aFlag, aText, each, recordOf } from '../../foundation/values/reader'
import { billingCountriesOf, type BillingCountryInformation } from '../billing/billingCountries'

type Uses = Pick<Services, 'accountBackend' | 'build' | 'events' | 'notices'>

/** What the provider lets an outlet do; where it says nothing, the build's settings hold. */
export interface FreedompayCredentials {
  /** The host of its frames: only what comes from there is heard. */
  freedompayApiLink?: string
  freedompayApplePayDomain?: string
  freedompayGooglePayDomain?: string
  /** For the phone's own sheet. */
  freedompayGooglePayMerchantId?: string
  /** With what a new card is checked, in major units. */
  freedompayPreAuthAmount?: string
}

const reader = recordOf<{ success?: boolean; freedompayCredentials: FreedompayCredentials }>({
  'success?': aFlag,
  freedompayCredentials: {
    ...recordOf<FreedompayCredentials>(
      each(
        aText,
        'freedompayApiLink?',
        'freedompayApplePayDomain?',
        'freedompayGooglePayDomain?',
        'freedompayGooglePayMerchantId?',
        'freedompayPreAuthAmount?',
      ),
    ),
    nothing: () => ({}),
  },
})

export class FreedompayService {
  private readonly countries
  /** By outlet; the first is for whoever tops up. */
  private readonly known = new Map<number | null, Promise<FreedompayCredentials>>()

  constructor(private readonly use: Uses) {
    this.countries = billingCountriesOf(use, 'freedompay')
    use.events.on('userLogOut', () => this.known.clear())
  }

  /** Asked once in a run, for the screens of every payment provider. */
  retrieveCountryInformation(): Promise<BillingCountryInformation> {
    return this.countries.get()
  }

  /** Rejects when there are none; the next call asks again. */
  getFreedompayCredentials(storeId: number | null): Promise<FreedompayCredentials> {
    return askOnce(this.known, storeId, () => this.ask(storeId))
  }

  /** For payments, which go on without them. */
  async credentialsOrNone(storeId: number | null): Promise<FreedompayCredentials> {
    try {
      return await this.getFreedompayCredentials(storeId)
    } catch (reason) {
      this.use.notices.tellFailure('FREEDOMPAY_CREDENTIALS_NOT_FOUND', reason)
      return {}
    }
  }

  /** Where its frames come from. */
  hostIn({ freedompayApiLink }: FreedompayCredentials): string {
    return freedompayApiLink || this.use.build.settings.hostedPages.FREEDOMPAY_API_LINK_FALL_BACK
  }

  private async ask(storeId: number | null): Promise<FreedompayCredentials> {
    const path = '/freedompay/fetchFreedompayCredentials'
    const asked = storeId === null ? {} : { storeId }
    const reply = await this.use.accountBackend.post(path, asked, reader)
    return reply?.success === true ? reply.freedompayCredentials : Promise.reject(reply)
  }
}

declare module '../../foundation/services' {
  interface Services {
    readonly freedompay: FreedompayService
  }
}
