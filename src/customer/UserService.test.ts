/*
 * Checks how the user service notices other phones on the account and a session that has ended,
 * and how its questions lead to a sign-out. Simulated answers are queued before the call that
 * asks, and polling waits for work that the service starts without awaiting it.
 */
import { expect, test, vi } from 'vitest'
import { settled } from '../../testing/clock'
import { startPhone, startSignedIn } from '../../testing/phone'
import { mobileSessions, recentSessions, recentSessionsDiffer } from './mobileSessions'

const now = 1_000_000
const phone = (id: number, age: number, type = 4) => ({ id, type, updated: now - age })

test('only phones seen in the last five minutes count', () => {
  // The limit is inclusive: an age of 300,000 ms still counts, 300,001 doesn't. Id 6 is dropped
  // for its type, however recent it is.
  const list = { tokens: [phone(9, 0), phone(4, 300_000), phone(5, 300_001), phone(6, 0, 1)] }
  const sessions = mobileSessions(list)
  expect(sessions.map(({ id }) => id)).toEqual([4, 5, 9])
  expect(recentSessions(sessions, now).map(({ id }) => id)).toEqual([4, 9])
  expect(recentSessionsDiffer(sessions, [phone(4, 10), phone(9, 10)], now)).toBe(false)
  // Both sides have two recent phones, but 4 and 9 became 4 and 5, so the ids decide and not the
  // number.
  expect(recentSessionsDiffer(sessions, [phone(4, 10), phone(5, 10)], now)).toBe(true)
  expect(mobileSessions({ tokens: null })).toEqual([])
})

test('a second phone brings one warning, from which all phones can be signed out', async () => {
  const { answers, backend, services, shown } = await startSignedIn()
  const { user } = services
  await user.validateToken()
  await user.validateToken()
  expect(shown).toEqual([])

  backend.site.sessions.start(101)
  // The list arrives through the cloud watch that `validateToken` opened; the regular check comes
  // only every three minutes.
  await expect.poll(() => user.state.phones).toBe(2)
  answers.push('Yes, log me out')
  await user.reviewSessions()
  await expect.poll(() => services.navigation.current?.name).toBe('app.building-check-in-guest')
  expect(shown).toMatchObject([
    { kind: 'alert', message: expect.stringContaining('There are 2 active MOBILE sessions') },
  ])
  expect(backend.site.sessions.of(101)).toEqual([])
})

test('a session that the backend refuses ends when the person agrees twice', async () => {
  const { answers, backend, services, shown } = await startSignedIn()
  backend.site.sessions.end(101, () => true)
  await expect(services.user.validateToken()).rejects.toBeUndefined()
  // The rejection doesn't wait for the question. With no answer queued the question counts as
  // dismissed, and the customer stays signed in.
  await vi.waitFor(() => expect(shown).toHaveLength(1))
  expect(services.customer.load()).not.toBeNull()

  // One answer for each of the two questions. They can appear again because the first offer was
  // cleared when it finished.
  answers.push('Log out', 'Log out')
  await expect(services.user.validateToken()).rejects.toBeUndefined()
  await expect.poll(() => shown.at(-1)?.message).toBe('Please re-login for security purposes!')
  expect(services.customer.load()).toBeNull()
})

test('the question about an ended session leaves when a link in an e-mail brings a new one', async () => {
  const { backend, services } = await startSignedIn()
  // Stays open until `until` resolves, then answers null like a dismissed dialog, so the second
  // question never comes.
  const asked = vi
    .spyOn(services.platform.dialogs, 'alert')
    .mockImplementation(async ({ until }) => (await until, null))
  backend.site.sessions.end(101, () => true)
  await expect(services.user.validateToken()).rejects.toBeUndefined()
  await services.session.completeSignIn('session-of-tom', 'deepLink')
  expect(await asked.mock.results[0]?.value).toBeNull()
  expect(asked).toHaveBeenCalledOnce()
})

test('nobody is asked about a session while nobody is signed in', async () => {
  const { backend, services } = await startPhone()
  // Faked before the intervals are set, so that ten minutes cover two validations and three
  // session checks.
  vi.useFakeTimers()
  services.user.setupIntervals()
  vi.advanceTimersByTime(600_000)
  await settled()
  vi.useRealTimers()
  await expect(services.user.validateToken()).rejects.toBeUndefined()
  expect(backend.requests).toEqual([])
})
