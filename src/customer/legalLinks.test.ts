/*
 * Checks which record's address wins for a legal link. Each record's addresses carry the record's
 * own name, so the expected text tells at once where the address came from.
 */
import { expect, test } from 'vitest'
import { legalAddress, type LegalLinkName, type LinkSources } from './legalLinks'

/**
 * The empty texts matter: they must be passed over like missing fields, so that the build's cookie
 * policy and the English terms still get their turn.
 */
const partner = { termsUrlEn: 'partner', termsUrlJa: '', website: 'partner', cookiePolicyUrl: '' }
const country = { termsUrlEn: 'country', termsUrlJa: 'country-ja', website: 'country' }
const subpartner = { termsUrlEn: 'brand', website: 'brand', cookiePolicyUrl: 'brand' }
const store = { website: 'store' }
const build = { cookiePolicyUrl: 'build' }

// Japanese is looked up through all records before English: with `ja`, `country-ja` beats the more
// specific `brand`, which has only English terms.
test.each<[string, LegalLinkName, string, Partial<LinkSources>, string]>([
  ['the brand before the country', 'termsAndConditions', 'en', { country, subpartner }, 'brand'],
  ['the country before the partner', 'termsAndConditions', 'fr', { country }, 'country'],
  ['Japanese where there is any', 'termsAndConditions', 'ja', { country, subpartner }, 'country-ja'],
  ['English without the country', 'termsAndConditions', 'ja', { subpartner }, 'brand'],
  ['English where there is no Japanese', 'termsAndConditions', 'ja', { country: {} }, 'partner'],
  ['nothing where nobody names it', 'privacyPolicy', 'en', { country, subpartner }, ''],
  ['the build’s own cookie policy last', 'cookiePolicy', 'ja', { country }, 'build'],
  ['the brand’s cookie policy', 'cookiePolicy', 'en', { subpartner }, 'brand'],
  ['the store’s own website', 'website', 'en', { country, subpartner, store }, 'store'],
])('%s', (_what, name, language, sources, address) => {
  // The country is null unless a row gives one, and null rules out Japanese; an empty record does
  // not.
  expect(legalAddress(name, { build, partner, country: null, ...sources }, language)).toBe(address)
})
