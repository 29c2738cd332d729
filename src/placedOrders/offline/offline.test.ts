/*
 * Checks which orders the offline list still shows after the backend was asked which have arrived.
 * `openList` stores orders, sets the backend's answer and opens the screen; the tests then compare
 * the ids that are left. The last test changes the answer while the screen is open and lets the
 * next question go out.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { Fault } from '../../../backend/Faults'
import { passTime, settled } from '../../../testing/clock'
import { startSignedIn } from '../../../testing/phone'
import { visit } from '../../../testing/visit'
import { OfflineOrdersCtrl } from './OfflineOrdersCtrl'

// Only the timers are faked, so that the controller's pauses can be skipped while promises still
// settle by themselves.
beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] }))
afterEach(() => void vi.useRealTimers())

async function openList(answer: Fault) {
  const { backend, services } = await startSignedIn()
  const order = { ownerId: 101, storeId: 11, cart: [], totalPrice: 300, appSubmitTime: 1 }
  const orders = ['a', 'b'].map((offlineOrderId) => ({ ...order, offlineOrderId }))
  // The stored list also holds null and an order with nothing but an id. Neither may show, so the
  // expected lists begin with 'a' and 'b', never with 'c'.
  await services.storage.setCustomData('offlineOrders', [null, { offlineOrderId: 'c' }, ...orders])
  const reply = (next: Fault) => backend.faults.set('/trade/syncedOfflineId', next)
  reply(answer)
  const ctrl = new OfflineOrdersCtrl(services, await visit(services, 'app.offline-orders'))
  await settled()
  const left = () => ctrl.state.orders?.map(({ offlineOrderId }) => offlineOrderId)
  return { left, newest: backend.site.trades.of(101)[0]!.id, reply, services }
}

// The kind 'refused' with status 200 serves to give the answer a fixed body.
test.each<[string, Fault, string[]]>([
  ['those that have arrived are gone', { kind: 'refused', status: 200, body: ['a'] }, ['b']],
  ['without an answer, all of them show', { kind: 'offline' }, ['a', 'b']],
  [
    'an answer that nobody can read counts as none',
    { kind: 'refused', status: 200, body: { a: 1 } },
    ['a', 'b'],
  ],
])('orders that wait for a network: %s', async (_case, answer, expected) => {
  const { left } = await openList(answer)
  expect(left()).toEqual(expected)
})

test('whoever waits for the network sees their order go, and come at the foot', async () => {
  const { left, newest, reply, services } = await openList({ kind: 'offline' })
  const shown = () => [left(), services.latestOrderBanner.latestOrderObject.id]
  expect(shown()).toEqual([['a', 'b'], 0])
  reply({ kind: 'refused', status: 200, body: ['a', 'b'] })
  // Ten seconds is the controller's pause between two questions. The second one hears that both
  // orders have arrived, which empties the list and loads the order at the foot, whose id was 0
  // until then.
  await passTime(10_000)
  expect(shown()).toEqual([[], newest])
})
