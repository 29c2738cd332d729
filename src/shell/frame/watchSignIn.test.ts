import { expect, test } from 'vitest'
import { startBackend } from '../../../testing/backend'
import { personAt } from '../../../testing/people'
import { startPhone, startSignedIn } from '../../../testing/phone'
import { asksInVain, watchSignIn } from './watchSignIn'

test('whom the link of an e-mail has signed in elsewhere goes on where they asked for it, and doesn’t step back to it', async () => {
  const { lifecycle, services } = await startPhone()
  const { navigation, storage } = services
  watchSignIn(services)
  await navigation.go('app.email-login')
  await storage.setLocalToken('session-of-maya')
  lifecycle.resume()
  await expect.poll(() => navigation.current?.name).toBe('app.loading')
  await navigation.go('app.before-home')
  await navigation.go('app.login')
  await expect.poll(() => navigation.current?.name).toBe('app.loading')
})

test('a guest may sign in, also while nobody answers who they are', async () => {
  const backend = startBackend()
  personAt(backend.site, 'Tom').roles = { roles: ['GUEST'] }
  const { services } = await startSignedIn('session-of-tom', backend)
  backend.faults.set('*', { kind: 'offline' })
  expect(await asksInVain(services, 'app.login')).toBe(false)
  backend.faults.clear()
  expect(await asksInVain(services, 'app.login')).toBe(false)
})
