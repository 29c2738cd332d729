import { expect, test } from 'vitest'
import { startBackend } from '../../../testing/backend'
import { startPhone, startSignedIn } from '../../../testing/phone'
import { addressOf } from '../../foundation/navigation/screenAddress'
import { scriptedDevice } from '../../platform/scripted/device'
import { openByAddress } from './openByAddress'

test.each([
  ['a member’s check-in', startSignedIn, 'app.building-check-in', 'app.loading', 'app.building-check-in'],
  ['a guest’s check-in', startPhone, 'app.building-check-in-guest', 'app.building-check-in-guest', undefined],
  ['the sign-in', startPhone, 'app.splash', 'app.splash', undefined],
  ['a sign-in that is over', startSignedIn, 'app.building-check-in-guest', 'app.loading', undefined],
  ['the terms, which show only when they are due', startSignedIn, 'app.tac-accept', 'app.loading', undefined],
] as const)(
  'who reloads the page at %s comes there by way of the loading screen if it needs data',
  async (_where, start, name, first, afterwards) => {
    const { services } = await start()
    await openByAddress(services, addressOf(name, {}))
    expect(services.navigation.current?.name).toBe(first)
    const { deepLinkRedirectObject } = services.pendingLink.state
    expect(deepLinkRedirectObject?.link).toBe(afterwards)
  },
)

test.each([
  ['fr-FR', 'fr'],
  ['pt-BR', 'en'],
])('who reloads the sign-in on a phone in %s goes on in "%s", unasked', async (phone, language) => {
  const { device, services, shown } = await startPhone()
  Object.assign(device, scriptedDevice(null, phone))
  await openByAddress(services, addressOf('app.login', {}))
  await expect.poll(() => services.texts.state.language).toBe(language)
  expect(shown).toEqual([])
})

test('on a weak line, a guest who reloads the page at the entrance sees it at once', async () => {
  const backend = startBackend()
  backend.faults.set('/customer/retrieveUserRoles', { kind: 'held' })
  const { services } = await startSignedIn('session-of-tom', backend)
  await openByAddress(services, addressOf('app.building-check-in-guest', {}))
  expect(services.navigation.current?.name).toBe('app.building-check-in-guest')
})
