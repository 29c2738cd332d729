/*
 * Checks which waiting orders stay on show after the backend is asked which of them have arrived.
 * Only a readable answer may remove an order; in the other cases both remain.
 */
import { expect, test } from 'vitest'
import { settled } from '../../../testing/clock'
import { startSignedIn } from '../../../testing/phone'
import { visit } from '../../../testing/visit'
import { OfflineOrdersCtrl } from './OfflineOrdersCtrl'

test.each([
  ['those that have arrived are gone', { kind: 'refused', status: 200, body: ['a'] }, ['b']],
  ['without an answer, all of them show', { kind: 'offline' }, ['a', 'b']],
  [
    'an answer that nobody can read counts as none',
    { kind: 'refused', status: 200, body: { a: 1 } },
    ['a', 'b'],
  ],
] as const)('orders that wait for a network: %s', async (_case, answer, left) => {
  const { backend, services } = await startSignedIn()
  const order = { ownerId: 101, storeId: 11, cart: [], totalPrice: 300, appSubmitTime: 1 }
  const orders = ['a', 'b'].map((offlineOrderId) => ({ ...order, offlineOrderId }))
  // The stored list also holds a null and an entry with nothing but an id. Neither is expected in
  // any case, so such entries must be dropped on reading.
  await services.storage.setCustomData('offlineOrders', [null, { offlineOrderId: 'c' }, ...orders])
  backend.faults.set('/trade/syncedOfflineId', answer)
  const ctrl = new OfflineOrdersCtrl(services, await visit(services, 'app.offline-orders'))
  await settled()
  expect(ctrl.state.orders?.map(({ offlineOrderId }) => offlineOrderId)).toEqual(left)
})
