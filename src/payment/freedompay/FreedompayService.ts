import type { Services } from '../../foundation/services'
import { askOnce } from '../../foundation/values/askOnce'
import { aFlag, aText, each, recordOf } from '../../foundation/values/reader'
import { billingCountriesOf, type BillingCountryInformation } from '../billing/billingCountries'

/** An outlet's account with the provider. Where it says nothing, the build's settings hold. */
export interface FreedompayCredentials {
  /** Host of the provider's frames: only what comes from there is heard. */
  freedompayApiLink?: string
  freedompayApplePayDomain?: string
  freedompayGooglePayDomain?: string
  /** Merchant in the phone's own sheet. */
  freedompayGooglePayMerchantId?: string
  /** Sum with which a new card is checked, in major units. */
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
  /** Accounts by outlet. That of null is for whoever tops up, and names the host of all frames. */
  private readonly known = new Map<number | null, Promise<FreedompayCredentials>>()

  constructor(private readonly use: Services) {
    this.countries = billingCountriesOf(use, 'freedompay')
    use.events.on('userLogOut', () => this.known.clear())
  }

  /** Countries, asked for once in a run by the screens of every payment provider. */
  retrieveCountryInformation(): Promise<BillingCountryInformation> {
    return this.countries.get()
  }

  /** The account of an outlet. Rejects when there is none; the next call asks again. */
  getFreedompayCredentials(storeId: number | null): Promise<FreedompayCredentials> {
    return askOnce(this.known, storeId, () => this.ask(storeId))
  }

  /** The account for payments, which go on without one. */
  async credentialsOrNone(storeId: number | null): Promise<FreedompayCredentials> {
    try {
      return await this.getFreedompayCredentials(storeId)
    } catch (reason) {
      this.use.notices.tellFailure('FREEDOMPAY_CREDENTIALS_NOT_FOUND', reason)
      return {}
    }
  }

  /** Host of the provider's frames. */
  hostIn({ freedompayApiLink }: FreedompayCredentials): string {
    return freedompayApiLink || this.use.build.settings.hostedPages.FREEDOMPAY_API_LINK_FALL_BACK
  }

  private async ask(storeId: number | null): Promise<FreedompayCredentials> {
    const path = '/freedompay/fetchFreedompayCredentials'
    const asked = storeId === null ? {} : { storeId }
    const reply = await this.use.accountBackend.post(path, asked, reader)
    return reply.success === true ? reply.freedompayCredentials : Promise.reject(reply)
  }
}
