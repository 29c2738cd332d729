import { expect, test } from 'vitest'
import { settled } from '../../../testing/clock'
import { startSignedIn } from '../../../testing/phone'
import { provoked } from '../../../testing/provoked'
import { visit } from '../../../testing/visit'
import { AifiOrdersCtrl } from './AifiOrdersCtrl'

async function openVisits(entries?: object[]) {
  const phone = await startSignedIn('session-of-ada')
  const { backend, services } = phone
  if (entries)
    backend.faults.set('/aifi/orders', { kind: 'refused', status: 200, body: { orderList: entries } })
  const ctrl = new AifiOrdersCtrl(services, await visit(services, 'app.aifi-orders'))
  await settled()
  return { ...phone, ctrl }
}

test('visits to shops without tills are listed as the backend tells them', async () => {
  const { backend, ctrl } = await openVisits()
  const own = backend.site.visits.map(({ order }) => [String(order.orderId), order.timeOfIssue])
  expect(ctrl.orders.answer?.map(({ orderId, timeOfIssue }) => [orderId, timeOfIssue])).toEqual(own)
})

test('one visit that nobody can read leaves the others; when none can be read, nobody says that there are none', async () => {
  provoked(/can't be read/)
  const order = { orderId: 7, timeOfIssue: '2026-12-21T10:00:00Z', amount: 5.5, cart: [] }
  const readable = { orderJson: JSON.stringify(order), totalTax: null, cardBrand: 'visa' }
  const broken = [
    { orderJson: '{"orderId":' },
    { orderJson: '{"amount":1}' },
    { orderJson: 'null' },
    {},
    'none',
  ]
  const { ctrl } = await openVisits([...broken, readable] as object[])
  expect(ctrl.orders.answer).toEqual([
    {
      ...order,
      orderId: '7',
      timeOfIssue: Date.UTC(2026, 11, 21, 10),
      cardBrand: 'visa',
      totalTax: 0,
      tippingAmount: 0,
      donationAmount: 0,
    },
  ])

  const { ctrl: other } = await openVisits(broken as object[])
  expect(other.orders).toMatchObject({ answer: null, trouble: expect.any(String) })
  expect((await openVisits([])).ctrl.orders.answer).toEqual([])
})
