import type { Services } from '../../foundation/services'
import { KeptAnswer } from '../../foundation/http/keptAnswer'
import { getCountryFlagsMap } from '../../foundation/values/countryFlags'
import { anId, aNumber, aText, each, listOf, recordOf } from '../../foundation/values/reader'

type Uses = Pick<Services, 'accountBackend'>

export interface PhoneCountry {
  id: number
  /** ISO code such as `GB`. */
  code: string
  name: string
  /** Without a plus. */
  phoneCountryCode: string
  /** Empty: the country has none. */
  flag: string
}

/** What bills and phone numbers need to know of countries. */
interface BillingCountryInformation {
  countryCodeList: { code: string; countryCode: number; name: string }[]
  phoneCountryCodeList: PhoneCountry[]
  currencyList: { code: string; currency: string }[]
}

const reader = recordOf<BillingCountryInformation>({
  countryCodeList: listOf(
    recordOf<BillingCountryInformation['countryCodeList'][0]>({
      countryCode: aNumber,
      ...each(aText, 'code', 'name'),
    }),
  ),
  phoneCountryCodeList: listOf(
    recordOf<PhoneCountry>({ id: anId, ...each(aText, 'code', 'name', 'phoneCountryCode', 'flag') }),
  ),
  currencyList: listOf(
    recordOf<BillingCountryInformation['currencyList'][0]>(each(aText, 'code', 'currency')),
  ),
})

export class FreedompayService {
  private readonly countries = new KeptAnswer(() => this.ask())

  constructor(private readonly use: Uses) {}

  /** Asked once in a run, for the screens of every payment provider. */
  retrieveCountryInformation(): Promise<BillingCountryInformation> {
    return this.countries.get()
  }

  private async ask(): Promise<BillingCountryInformation | null> {
    const reply = await this.use.accountBackend.cached('/freedompay/getCountryInformation', reader)
    const flags = getCountryFlagsMap()
    return (
      reply && {
        ...reply,
        phoneCountryCodeList: reply.phoneCountryCodeList.map((country) => ({
          ...country,
          flag: flags[country.id] ?? '',
        })),
      }
    )
  }
}

declare module '../../foundation/services' {
  interface Services {
    readonly freedompay: FreedompayService
  }
}
