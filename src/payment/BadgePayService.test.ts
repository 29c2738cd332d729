/*
 * Signs in on a simulated phone and checks that balances come back complete, first from the
 * backend's ordinary answers, then from a sparse and an unsuccessful one.
 */
import { expect, test } from 'vitest'
import { startSignedIn } from '../../testing/phone'

test('badges have all that screens show, whatever the backend leaves out', async () => {
  const { backend, services } = await startSignedIn('session-of-kai')
  const { badgePay } = services
  const amounts = (badges: { amount: number }[]) => badges.map(({ amount }) => amount)
  await badgePay.refresh()
  expect(badgePay.state.badges.map(({ amount }) => amount)).toEqual([2500, -1240])
  expect(amounts(await badgePay.getBadgePayWallets(67))).toEqual([2500, -1240])

  const answer = (body: object) =>
    backend.faults.set('/customer/getPaymentTenders', { kind: 'refused', status: 200, body })
  // One id is all that arrives, so the name, the amount and the rest have to come from the
  // defaults.
  answer({ success: true, wallet: [{ storePaymentTenderId: 3 }] })
  const known = {
    name: 'Badge Pay',
    paymentProviderId: 0,
    storePaymentTenderId: 3,
    paymentTypeId: 0,
    amount: 0,
  }
  expect(await badgePay.getBadgePayWallets(67)).toEqual([known])
  // A wallet in an unsuccessful reply is ignored.
  answer({ success: false, wallet: [{ storePaymentTenderId: 3 }] })
  expect(await badgePay.getBadgePayWallets(67)).toEqual([])
})
