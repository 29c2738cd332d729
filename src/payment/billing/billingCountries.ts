import type { Services } from '../../foundation/services'
import { KeptAnswer } from '../../foundation/http/KeptAnswer'
import { getCountryFlagsMap } from '../../foundation/values/countryFlags'
import { anId, aNumber, aText, each, listOf, recordOf } from '../../foundation/values/reader'

interface BillingCountry {
  /** ISO code such as `GB`. */
  code: string
  /** ISO code as a number, such as 826. */
  countryCode: number
  name: string
}

export interface PhoneCountry {
  id: number
  /** ISO code such as `GB`. */
  code: string
  name: string
  /** Calling code without its plus. */
  phoneCountryCode: string
  /** Flag as a sign of text; empty: the country has none. */
  flag: string
}

/** Facts about countries that bills and phone numbers need. */
export interface BillingCountryInformation {
  countryCodeList: BillingCountry[]
  phoneCountryCodeList: PhoneCountry[]
  currencyList: { code: string; currency: string }[]
}

const reader = recordOf<BillingCountryInformation>({
  countryCodeList: listOf(recordOf<BillingCountry>({ countryCode: aNumber, ...each(aText, 'code', 'name') })),
  phoneCountryCodeList: listOf(
    recordOf<PhoneCountry>({ id: anId, ...each(aText, 'code', 'name', 'phoneCountryCode', 'flag') }),
  ),
  currencyList: listOf(
    recordOf<BillingCountryInformation['currencyList'][0]>(each(aText, 'code', 'currency')),
  ),
})

/** Countries that one payment provider knows, asked for once in a run. */
export const billingCountriesOf = (
  use: Services,
  folder: 'freedompay' | 'judopay',
): KeptAnswer<BillingCountryInformation> =>
  new KeptAnswer(async () => {
    const reply = await use.accountBackend.cached(`/${folder}/getCountryInformation`, reader)
    const flags = getCountryFlagsMap()
    const withFlag = (country: PhoneCountry) => ({ ...country, flag: flags[country.id] ?? '' })
    return reply && { ...reply, phoneCountryCodeList: reply.phoneCountryCodeList.map(withFlag) }
  })

/** The country where a card is billed, and how its owner's phone number begins. */
export interface BilledIn {
  countryCode: number
  phoneCountryId: number
  /** Calling code without its plus. */
  phoneCountryCode: string
  currency: string
}

/** A country's code, calling code and currency; what isn't known is taken from `otherwise`. */
export function billedIn(
  { countryCodeList, currencyList, phoneCountryCodeList }: BillingCountryInformation,
  code: string,
  otherwise: BilledIn,
): BilledIn {
  const inCountry = (one: { code: string }) => one.code === code
  const phone = phoneCountryCodeList.find(inCountry)
  return {
    countryCode: countryCodeList.find(inCountry)?.countryCode ?? otherwise.countryCode,
    phoneCountryId: phone?.id ?? otherwise.phoneCountryId,
    phoneCountryCode: phone?.phoneCountryCode ?? otherwise.phoneCountryCode,
    currency: currencyList.find(inCountry)?.currency ?? otherwise.currency,
  }
}

export const britain: BilledIn = {
  countryCode: 826,
  phoneCountryId: 17,
  phoneCountryCode: '44',
  currency: 'GBP',
}

export const unitedStates: BilledIn = {
  countryCode: 840,
  phoneCountryId: 11,
  phoneCountryCode: '1',
  currency: 'USD',
}
