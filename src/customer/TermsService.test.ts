/*
 * Follows links from the terms service to the browser, or to a dialog in a sandbox build. The
 * first test takes addresses from the simulated partner's records, the second swaps only the build
 * settings.
 */
import { expect, test } from 'vitest'
import { startSignedIn } from '../../testing/phone'
import { BuildService } from '../foundation/BuildService'
import { demonstration } from '../foundation/settings/demonstration/build'
import { TermsService } from './TermsService'

test('legal pages open in the app, with and without the country’s own', async () => {
  const { backend, browser, services } = await startSignedIn()
  const { partner, terms } = services
  await terms.open('privacyPolicy')
  await terms.open('website')
  await partner.retrieveApplication()
  backend.site.partner.record.transactionsUrlEn = ''
  await partner.retrieve(true)
  await terms.open('commercialTransactions')
  terms.openAppStore()
  const { application, countryInformation, record } = backend.site.partner
  // Four calls leave three addresses, because `openLink` drops an empty one. The last is
  // `appStore`, which is read only where the platform is `ios`.
  expect(browser.opened).toEqual([countryInformation.privacyUrlEn, record.website, application.appStore])
})

test('a sandbox build explains its links instead of opening them', async () => {
  const { backend, browser, services, shown } = await startSignedIn()
  const features = { ...demonstration.features, isSandbox: true }
  const terms = new TermsService({ ...services, build: new BuildService({ ...demonstration, features }) })
  // Counted after the sign-in, whose own requests would otherwise hide whether the links asked for
  // anything.
  const asked = backend.requests.length
  await terms.open('termsAndConditions')
  terms.openAppStore()
  expect(shown.map(({ title }) => title)).toEqual(['Terms & Conditions', 'Application'])
  expect([browser.opened.length, backend.requests.length]).toEqual([0, asked])
})
