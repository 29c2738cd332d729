/*
 * Runs AutoTopUp against the services and backend of a test phone, to pin down when changed
 * settings are sent, and which ones show afterwards. The shared open() stores settings in the
 * backend, loads them back, and then opens the window without which change() does nothing. From
 * there, tests edit, move the clock by hand, and compare what was sent with what shows. The last
 * test goes without open(), since it needs a first load that fails.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { Fault } from '../../../backend/Faults'
import { startSignedIn } from '../../../testing/phone'
import type { CreditRenewal } from '../../customer/records'
import { Lifetime } from '../../foundation/screens/Lifetime'
import { AutoTopUp } from './AutoTopUp'
import { topUpAmounts } from './topUpAmounts'

const stored: CreditRenewal = {
  active: true,
  amount: 1500,
  threshold: 750,
  token: '41',
  paymentProviderId: 0,
}

beforeEach(() => {
  // Just these two are faked: Date and setInterval keep running for real.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
})
afterEach(() => {
  vi.useRealTimers()
})

async function open(settings = stored, saved: 'soon' | 'button' = 'soon') {
  const { answers, backend, services, shown } = await startSignedIn()
  // Written before the spy is set, so this never shows up in `sent`, though the backend counts it
  // as a request.
  await services.credit.updateCreditRenewal(settings)
  const sent: CreditRenewal[] = []
  // Bound before the spy replaces the method; the mock would otherwise call itself without end.
  const update = services.credit.updateCreditRenewal.bind(services.credit)
  vi.spyOn(services.credit, 'updateCreditRenewal').mockImplementation((renewal) => {
    sent.push(renewal)
    return update(renewal)
  })
  const offered = topUpAmounts({})
  const autoTopUp = new AutoTopUp(services, { paymentProviderId: 0, offered, saved })
  await autoTopUp.load()
  const window = new Lifetime()
  autoTopUp.open(window)
  return { answers, autoTopUp, backend, sent, shown, window }
}

const seconds = (count: number) => vi.advanceTimersByTimeAsync(count * 1000)

// Both rows store 750. Settings in use are kept as they are, while those that are off pass through
// fitRenewal, which makes it 500 here.
test.each([
  ['in use show as they are', true, 750],
  ['off show in steps that the site offers', false, 500],
])('settings that are %s', async (_what, active, threshold) => {
  const { autoTopUp } = await open({ ...stored, active })
  expect(autoTopUp.state.settings?.threshold).toBe(threshold)
})

test('several changes are saved once, 3 s after the last', async () => {
  const { autoTopUp, sent } = await open()
  for (const amount of [1000, 2000, 2500]) {
    autoTopUp.change({ amount })
    await seconds(1)
  }
  // The loop has already let 1 s pass since the last change, so this makes 2.9 s, and the next
  // step completes the 3 s.
  await seconds(1.9)
  expect(sent).toEqual([])
  await seconds(0.1)
  expect(sent).toEqual([{ ...stored, amount: 2500 }])
})

test('a change that is on its way when the settings are asked for again still shows', async () => {
  const { autoTopUp, backend } = await open()
  backend.faults.set('/customer/updateCreditRenewal', { kind: 'late', milliseconds: 2_000 })
  autoTopUp.change({ amount: 2500 })
  await seconds(3)
  const loading = autoTopUp.load()
  // The first of the two is the write in open(), the second the change that is still on its way.
  // load() waits for that one before it asks, or it could read 1500 and show it again.
  await vi.waitFor(() => expect(backend.requestsTo('updateCreditRenewal')).toHaveLength(2))
  await seconds(2)
  await loading
  expect(autoTopUp.state.settings?.amount).toBe(2500)
})

test('a window that closes drops what wasn’t saved, but not that somebody has switched it off', async () => {
  const changed = await open()
  changed.autoTopUp.change({ amount: 2500 })
  changed.window.end()
  await seconds(5)
  expect([changed.sent, changed.autoTopUp.state.settings?.amount]).toEqual([[], 1500])

  for (const saved of ['soon', 'button'] as const) {
    const off = await open(stored, saved)
    off.autoTopUp.change({ amount: 2500 })
    await off.autoTopUp.switchTo(false, '41')
    await seconds(1)
    off.window.end()
    await seconds(0)
    // The amount is 1500 and not 2500: leaving takes the settings sent last and changes `active`
    // alone, so the unsaved amount is dropped even here.
    expect(off.sent).toEqual([{ ...stored, active: false }])
  }
})

test.each<Fault>([
  { kind: 'offline' },
  { kind: 'refused', status: 200, body: { successful: false, message: 'Not now' } },
])('a failed save is told, and then what the backend holds shows: %o', async (fault) => {
  const { autoTopUp, backend, shown, window } = await open()
  backend.faults.set('/customer/updateCreditRenewal', fault)
  await autoTopUp.switchTo(false, '41')
  window.end()
  // Turns true only once the save has failed. As the window has ended by then, the confirmed
  // settings come back; in an open window the customer's edit would stay.
  await vi.waitFor(() => expect(autoTopUp.state.settings?.active).toBe(true))
  expect(JSON.stringify(shown)).toContain('error saving your changes')
})

test('nobody is charged by itself who hasn’t agreed, or whose card is gone', async () => {
  const { answers, autoTopUp, sent, shown } = await open({ ...stored, active: false, token: '' })
  // Answers to the two consent dialogs, in order: the first declines and leaves the settings
  // alone, the second agrees.
  answers.push(false, true)
  await autoTopUp.switchTo(true, '41')
  expect(autoTopUp.state.settings?.active).toBe(false)
  await autoTopUp.switchTo(true, '41')
  expect(autoTopUp.state.settings).toMatchObject({ active: true, token: '41' })
  await seconds(3)
  expect(sent).toHaveLength(1)
  // The number 41 has to match the stored token '41', or a card that is still there would end the
  // top-ups.
  await autoTopUp.checkCard([{ id: 41 }], () => Promise.resolve(false))
  // The provider of another site doesn't know the card.
  await autoTopUp.checkCard([{ id: 'pm_1' }], () => Promise.resolve(true))
  expect(sent).toHaveLength(1)
  await autoTopUp.checkCard([{ id: 'pm_1' }], () => Promise.resolve(false))
  await vi.waitFor(() => expect(sent[1]).toMatchObject({ active: false, token: '' }))
  // The one toast is for the customer's own save; switching off because of a missing card is sent
  // without telling them.
  expect(shown.filter(({ kind }) => kind === 'toast')).toHaveLength(1)
})

test('settings that can’t be read aren’t “off”, and nothing replaces them', async () => {
  const { backend, services } = await startSignedIn()
  backend.faults.set('/customer/creditRenewalStatus', { kind: 'refused', status: 500 })
  const autoTopUp = new AutoTopUp(services, {
    paymentProviderId: 0,
    offered: topUpAmounts({}),
    saved: 'soon',
  })
  await autoTopUp.load()
  expect(autoTopUp.state).toEqual({ settings: null, trouble: 'AN_UNKNOWN_ERROR_OCCURRED' })
  // With null settings there is nothing to send, so a failed load can't overwrite what the backend
  // holds.
  await autoTopUp.save()
  expect(backend.requestsTo('updateCreditRenewal')).toEqual([])
})
