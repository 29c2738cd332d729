import { aText, each, recordOf, tableOf } from '../foundation/values/reader'

/** The caterer that runs the backend. */
export interface Partner extends PartnerLinks {
  name: string
  /** The partner's folder in the paths of item pictures, overlays and icons of collection points. */
  imageHostPath: string
  logoFilename: string
  /** File of the mark that shows outlets on maps. */
  markerFilename: string
  /** Points for a reward in the partner's own loyalty scheme. */
  loyaltyPointsForReward: number
  /** Keys by the store's country. */
  stripePublishableKeys?: Record<string, string>
  stripePublishableKey?: string
  /** Key of the error-reporting service. */
  atatusApiKey?: string | null
  /** True: registration asks people to verify their e-mail address. */
  emailVerificationNeeded: boolean
  facebook?: string | null
  instagram?: string | null
  /** The text of an invitation. */
  shareMessage?: string
}

export interface PartnerLinks extends AppStoreLinks, CountryLinks {}

interface AppStoreLinks {
  appStore?: string | null
  googlePlay?: string | null
}

interface CountryLinks {
  termsUrlEn?: string | null
  termsUrlJa?: string | null
  privacyUrlEn?: string | null
  privacyUrlJa?: string | null
  transactionsUrlEn?: string | null
  transactionsUrlJa?: string | null
  cookiePolicyUrl?: string | null
  website?: string | null
}

const appStoreLinks = each(aText, 'appStore?', 'googlePlay?')

const countryLinks = {
  ...each(aText, 'termsUrlEn?', 'termsUrlJa?', 'privacyUrlEn?', 'privacyUrlJa?'),
  ...each(aText, 'transactionsUrlEn?', 'transactionsUrlJa?', 'cookiePolicyUrl?', 'website?'),
}

export const partnerReader = recordOf<Partner>({
  // A record without a name counts as no answer. Stored on the phone, it would make every start wait for the partner.
  name: { read: (value) => aText.read(value) || undefined },
  ...each(aText, 'imageHostPath', 'logoFilename', 'markerFilename', 'stripePublishableKey?', 'atatusApiKey?'),
  ...each(aText, 'facebook?', 'instagram?', 'shareMessage?'),
  'stripePublishableKeys?': tableOf(aText),
  ...appStoreLinks,
  ...countryLinks,
})

export const applicationReader = recordOf<PartnerApplication>(appStoreLinks)
export const countryInformationReader = recordOf<PartnerCountryInformation>(countryLinks)

/** The edition's own record. */
export type PartnerApplication = AppStoreLinks

/** Links that differ for the customer's country. */
export type PartnerCountryInformation = CountryLinks

export interface PartnerCountry {
  id: number
  /** Name of the country, after its flag where there is one. */
  name: string
}

export const UNITED_KINGDOM = 17
export const UNITED_STATES = 11

/** Countries offered until the backend has named its own. */
export const builtInCountries: readonly PartnerCountry[] = [
  { id: UNITED_KINGDOM, name: 'United Kingdom' },
  { id: UNITED_STATES, name: 'United States' },
  { id: 65, name: 'Japan' },
]

export interface PartnerLanguage {
  code: string
  name: string
}
