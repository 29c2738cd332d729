/*
 * Checks how build settings turn into addresses, a version and an edition's look, and that the
 * demonstration settings agree with each other. The address and version cases replace single
 * fields of those settings; the others use them as they are.
 */
import { expect, test } from 'vitest'
import { BuildService } from './BuildService'
import { EditionService } from './EditionService'
import { demonstration } from './settings/demonstration/build'

const addresses = {
  ...demonstration.addresses,
  partners: { 4: 'https://four', 9: 'https://nine', 16: 'https://sixteen' },
  partnersByCountry: {
    16: { GB: 'https://sixteen', ES: 'https://sixteen', US: 'https://west', CA: 'https://west' },
  },
  contentDelivery: { 9: 'https://cdn-nine', 16: 'https://cdn-sixteen' },
}

// The country's address comes first, then the partner's, then an empty text. Partner 16 has none
// for FR and falls back to its own. Lists ignore the country unless the partner has no content
// delivery, as with 4, which takes the server's address.
test.each([
  [4, 'US', 'https://four', 'https://four'],
  [9, 'GB', 'https://nine', 'https://cdn-nine'],
  [16, 'GB', 'https://sixteen', 'https://cdn-sixteen'],
  [16, 'FR', 'https://sixteen', 'https://cdn-sixteen'],
  [16, 'CA', 'https://west', 'https://cdn-sixteen'],
  [5, 'GB', '', ''],
])('partner %i in %s', (partnerId, country, server, lists) => {
  const build = new BuildService({ ...demonstration, partnerId, addresses })
  build.setCustomerCountryCode(country)
  expect([build.getServerUrl(), build.getCDNServerUrl()]).toEqual([server, lists])
})

test('the version is the build number without its last part', () => {
  const version = (buildNumber: string) => new BuildService({ ...demonstration, buildNumber }).getVersion()
  expect(['2.35.20.0', '7', ''].map(version)).toEqual(['2.35.20', '', ''])
})

test('the demonstration knows twenty editions of thirteen partners, and where each partner’s backend is', () => {
  const { editions, signOn } = demonstration
  const all = Object.values(editions)
  // Integer keys come in ascending order, so a gap or an extra edition shows.
  expect(Object.keys(editions)).toEqual(Array.from({ length: 20 }, (_, index) => String(index + 1)))
  for (const field of ['pushApplicationId', 'partnerFilename', 'splashScreenPartnerName'] as const)
    expect(new Set(all.map((edition) => edition[field])).size, field).toBe(20)
  // `parseInt` stops at the letter: '9' and '9a' are editions of the same partner, 9.
  const partners = new Set(all.map((edition) => parseInt(edition.partnerFilename)))
  expect([...partners].toSorted((a, b) => a - b).map(String)).toEqual(
    Object.keys(demonstration.addresses.partners),
  )
  expect(Object.keys(editions).filter((id) => editions[Number(id)]!.primarySso.apiKey)).toEqual([
    '8',
    '12',
    '17',
  ])

  const keys = Object.values(signOn.ssoAPIKeys)
  // A value that starts with '@' names another domain whose key it shares. That one must hold a
  // key itself, so a single step is enough.
  const shared = keys.filter((key) => key.startsWith('@'))
  expect([keys.length, shared.length]).toEqual([54, 9])
  expect(shared.every((domain) => signOn.ssoAPIKeys[domain]?.startsWith('sso_'))).toBe(true)
})

test('an edition’s look follows from its number', () => {
  const look = (applicationId: number) =>
    new EditionService({ build: new BuildService({ ...demonstration, applicationId }) }).state
  // The RGB text is the hex colour in decimals: c7 is 199, 3a is 58 and 1d is 29.
  expect(look(2)).toMatchObject({
    primaryHex: '#c73a1d',
    primaryRGB: '199,58,29',
    secondaryHex: '#292750',
    partnerFilename: '9',
    iconImage: 'Icon-9.png',
    bgImage: 'url(../img/background/bg-9.png)',
    baseBgImage: '#c73a1d url(../img/bg.png)',
    guestRegistrationImage: 'image-2.png',
    googleBundleIdName: 'com.quorvo.noonling',
  })
  expect(look(1)).toMatchObject({ googleBundleIdName: '', appleBundleIdName: '', primarySso: {} })
  expect(look(3).partnerFilename).toBe('9a')
  expect(look(3).appleBundleIdName).not.toBe(look(3).googleBundleIdName)
  // A colour of three digits gets no RGB text.
  expect(look(14)).toMatchObject({ primaryHex: '#000', primaryRGB: undefined, partnerFilename: '16a' })
  // There is no edition 21: its look is empty, and asking for it doesn't throw.
  expect(look(21)).toMatchObject({
    pushApplicationId: '',
    primaryHex: '',
    partnerName: '',
    iconImage: '',
    primarySso: {},
  })
})
