/*
 * Answers screens that need the provider's billing countries from one source, which the
 * constructor makes for 'freedompay', and joins the shared `Services` by declaration merging.
 */
import type { Services } from '../../foundation/services'
import { billingCountriesOf, type BillingCountryInformation } from '../billing/billingCountries'

type Uses = Pick<Services, 'accountBackend'>

export class FreedompayService {
  private readonly countries

  constructor(use: Uses) {
    this.countries = billingCountriesOf(use, 'freedompay')
  }

  /** For the screens of every payment provider. */
  retrieveCountryInformation(): Promise<BillingCountryInformation> {
    return this.countries.get()
  }
}

declare module '../../foundation/services' {
  interface Services {
    readonly freedompay: FreedompayService
  }
}
