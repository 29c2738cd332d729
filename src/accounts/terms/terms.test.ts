/*
 * Takes the terms screen through accepting, failing and declining, on a signed-in phone whose
 * session is told that the terms are still open. That flag has to be set before the controller is
 * built, which otherwise leads straight on and sets up nothing.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { passTime, settled } from '../../../testing/clock'
import { startSignedIn } from '../../../testing/phone'
import { visit } from '../../../testing/visit'
import { TermsAndConditionsCtrl } from './TermsAndConditionsCtrl'

async function open() {
  const phone = await startSignedIn()
  phone.services.session.learn({ tacStatusNotAccepted: true })
  const ctrl = new TermsAndConditionsCtrl(phone.services, await visit(phone.services, 'app.tac-accept'))
  // The list starts with the built-in countries and grows once the backend's have arrived.
  await vi.waitFor(() => expect(ctrl.state.countries).toHaveLength(5))
  const sent = () =>
    Promise.all(phone.backend.requestsTo('/sso/termsAndConditionsAccepted').map((request) => request.json()))
  return { ...phone, ctrl, sent }
}

afterEach(() => vi.useRealTimers())

it('leads back two seconds after the terms were accepted, with a country that nobody chose', async () => {
  const { ctrl, sent, services } = await open()
  // Not accepted yet, so this shows an alert and sends nothing.
  await ctrl.promotions()
  expect(await sent()).toEqual([])
  ctrl.state.accepted = true
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  void ctrl.promotions()
  // The second tap meets a busy controller and sends no second request.
  void ctrl.promotions()
  await settled()
  expect(await sent()).toEqual([{ newsOptIn: false, promotionsOptIn: false, countryId: 11 }])
  await passTime(1_999)
  expect(services.session.state.tacStatusNotAccepted).toBe(true)
  await passTime(1)
  expect(services.session.state.tacStatusNotAccepted).toBe(false)
  expect(services.navigation.current?.name).toBe('app.before-home')
})

it('can be accepted again after a failure, for the chosen country', async () => {
  const { answers, backend, ctrl, sent, shown } = await open()
  answers.push(['53'])
  await ctrl.chooseCountry()
  expect(ctrl.state.countryMap[ctrl.state.countryId]).toContain('Germany')
  ctrl.state.accepted = true
  backend.faults.set('/sso/termsAndConditionsAccepted', { kind: 'offline' })
  // A failure returns before the two-second pause and leaves the session's flag alone, so busy is
  // free at once for another try.
  await ctrl.promotions()
  expect([ctrl.busy.now, shown]).toMatchObject([false, [{ message: expect.stringContaining('network') }]])
  backend.faults.clear()
  // Runs on the real clock and so takes the full two seconds.
  await ctrl.promotions()
  expect((await sent()).at(-1)).toMatchObject({ countryId: 53 })
})

it('signs out whoever goes back', async () => {
  const { backButton, backend, services } = await open()
  backButton.press()
  await vi.waitFor(() => expect(services.navigation.current?.name).toBe('app.building-check-in-guest'))
  expect(await services.storage.localTokenExists()).toBe(false)
  expect(backend.site.sessions.seen('session-of-maya')).toBe(null)
})
