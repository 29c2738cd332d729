import { reactive, shallowReactive } from 'vue'
import { chooseOne } from '../../foundation/screens/fetchLate'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import type { TextKey } from '../../foundation/texts/keys'
import { uniqueArray } from '../../foundation/values/lists'
import {
  billedIn,
  britain,
  unitedStates,
  type BilledIn,
  type BillingCountryInformation,
} from './billingCountries'
import {
  billingOf,
  billingProblem,
  cleanBilling,
  type BillingDetails,
  type BillingField,
} from './billingDetails'

interface BillingProfile {
  /** Country that holds until the others are known, and for what they leave out. */
  home: BilledIn
  /** Fields that may stay empty. */
  optional: readonly BillingField[]
  /** True: the form asks for the name on the card, and where it is billed. Otherwise the site's country counts. */
  asksAll: boolean
}

/** Differences between the card forms of the providers. */
export const billingProfiles = {
  FREEDOMPAY: { home: unitedStates, optional: [], asksAll: true },
  JUDOPAY: { home: britain, optional: ['firstName', 'lastName', 'town'], asksAll: false },
} as const satisfies Record<string, BillingProfile>

const noCountries: BillingCountryInformation = {
  countryCodeList: [],
  phoneCountryCodeList: [],
  currencyList: [],
}

/** Owner and address of a new card. */
export class BillingForm {
  readonly details: BillingDetails
  readonly state = shallowReactive({
    countries: noCountries,
    /** ISO code of the country in which the card is billed. */
    country: '',
    /** The first field that is missing or wrong. */
    problem: null as { field: BillingField; text: string } | null,
  })

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    readonly profile: BillingProfile,
  ) {
    const store = use.stores.siteStore
    this.state.country = store ? store.country || 'US' : 'GB'
    const home = { ...profile.home, currency: store?.currency || profile.home.currency }
    this.details = reactive(billingOf(use, home))
  }

  get postcodeLabel(): TextKey {
    return this.state.country === 'GB' ? 'POSTCODE' : 'ZIP_CODE'
  }

  get countryName(): string {
    const { countryCode } = this.details
    return this.state.countries.countryCodeList.find((one) => one.countryCode === countryCode)?.name ?? ''
  }

  get flag(): string {
    const { countries } = this.state
    return countries.phoneCountryCodeList.find(({ id }) => id === this.details.phoneCountryId)?.flag ?? ''
  }

  /** Fills in what the site's country tells. */
  take(countries: BillingCountryInformation): void {
    this.state.countries = countries
    Object.assign(this.details, billedIn(countries, this.state.country, this.details))
  }

  /**
   * Asks for the country, and takes its phone number and currency, which most people have. Both can still be changed.
   */
  async chooseCountry(): Promise<void> {
    const { countries } = this.state
    const choices = countries.countryCodeList.map(({ code, name }) => ({ id: code, name }))
    const code = await this.choose('COUNTRY', choices, this.state.country)
    if (!code) return
    this.state.country = code
    Object.assign(this.details, billedIn(countries, code, this.profile.home))
  }

  async choosePhoneCountry(): Promise<void> {
    const { phoneCountryCodeList } = this.state.countries
    const offered = this.profile.asksAll
      ? phoneCountryCodeList
      : uniqueArray(phoneCountryCodeList, 'phoneCountryCode')
    const choices = offered.map(({ flag, id, name, phoneCountryCode }) => ({
      id: String(id),
      name: this.profile.asksAll ? `${flag} ${name} +${phoneCountryCode}` : `+${phoneCountryCode}`,
    }))
    const id = await this.choose('COUNTRY', choices, String(this.details.phoneCountryId))
    const country = phoneCountryCodeList.find((one) => String(one.id) === id)
    if (country)
      Object.assign(this.details, { phoneCountryId: country.id, phoneCountryCode: country.phoneCountryCode })
  }

  async chooseCurrency(): Promise<void> {
    const currencies = uniqueArray(this.state.countries.currencyList, 'currency')
    const choices = currencies.map(({ currency }) => ({ id: currency, name: currency }))
    this.details.currency =
      (await this.choose('CURRENCY', choices, this.details.currency)) ?? this.details.currency
  }

  /** The cleaned details; null: something is missing, and the form says what. */
  check(): BillingDetails | null {
    const { texts } = this.use
    const details = cleanBilling(this.details)
    const problem = billingProblem(details, this.profile.optional)
    // Some texts are whole sentences.
    const words = (text: string) => (text.endsWith('.') ? text : text + texts.t('FULL_STOP')).trim()
    this.state.problem = problem && { field: problem.field, text: words(texts.t(problem.text)) }
    return problem ? null : details
  }

  private choose(title: TextKey, choices: { id: string; name: string }[], chosen: string) {
    const question = { title: this.use.texts.t(title), choices, chosen: [chosen] }
    return chooseOne(this.use, this.life, question)
  }
}
