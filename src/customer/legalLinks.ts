import type { TextKey } from '../foundation/texts/keys'

/** A record that may name addresses of its own. */
export type LinkSource = { [Field in LinkField]?: string | null }

type LinkField =
  | 'termsUrlEn'
  | 'termsUrlJa'
  | 'privacyUrlEn'
  | 'privacyUrlJa'
  | 'transactionsUrlEn'
  | 'transactionsUrlJa'
  | 'cookiePolicyUrl'
  | 'website'
  | 'appStore'
  | 'googlePlay'

interface LegalLink {
  field: LinkField
  /** Field with the Japanese address, where there is one. */
  japaneseField?: LinkField
  /** Words that a sandbox build shows instead of opening the link. */
  sandbox: string
  title: TextKey
}

export const legalLinks = {
  termsAndConditions: {
    field: 'termsUrlEn',
    japaneseField: 'termsUrlJa',
    sandbox: 'This button links to your Terms & Conditions.',
    title: 'TERMS_AND_CONDITIONS',
  },
  privacyPolicy: {
    field: 'privacyUrlEn',
    japaneseField: 'privacyUrlJa',
    sandbox: 'This button links to your Privacy Policy.',
    title: 'PRIVACY_POLICY',
  },
  commercialTransactions: {
    field: 'transactionsUrlEn',
    japaneseField: 'transactionsUrlJa',
    sandbox: 'This button links to your Commercial Transaction Information.',
    title: 'COMMERCIAL_TRANSACTION_INFORMATION',
  },
  cookiePolicy: {
    field: 'cookiePolicyUrl',
    sandbox: 'This button links to your Cookie Policies.',
    title: 'COOKIE_POLICY',
  },
  website: {
    field: 'website',
    sandbox: 'This button links to your website.',
    title: 'WEBSITE',
  },
} satisfies Record<string, LegalLink>

export type LegalLinkName = keyof typeof legalLinks

export interface LinkSources {
  /** Addresses that the build itself knows. */
  build: LinkSource
  partner: LinkSource | null
  /** The partner's links for the customer's country; null when they can't be had. */
  country: LinkSource | null
  /** The sub-brand that runs the store. */
  subpartner?: LinkSource | null
  store?: { website?: string | null } | null
}

/** The address in the most specific record that has one; empty for none. */
export function legalAddress(name: LegalLinkName, sources: LinkSources, language: string): string {
  const link: LegalLink = legalLinks[name]
  const { build, partner, country, subpartner, store } = sources
  // Without the country's links everybody reads the English document.
  const japanese = language === 'ja' && country !== null
  const records = [build, partner, country, subpartner, name === 'website' ? store : null]
  const translated = japanese && link.japaneseField ? mostSpecific(link.japaneseField, records) : ''
  return translated || mostSpecific(link.field, records)
}

/** The address of the most specific record that names one. The records go from the general to the specific. */
export function mostSpecific(field: LinkField, records: (LinkSource | null | undefined)[]): string {
  return records.map((record) => record?.[field]).findLast(Boolean) ?? ''
}
