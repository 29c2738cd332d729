/*
 * Checks the default payment, credit and allowance services on a signed-in phone, both by what
 * they return or keep and by what the backend received. Faults set on a path make the backend
 * refuse, garble or drop the request, which shows what the services put back and what they reject
 * with. Each test starts its own phone.
 */
import { expect, test, vi } from 'vitest'
import { startSignedIn } from '../../testing/phone'
import { personAt } from '../../testing/people'

/** The last request to the path, as the backend saw it. */
async function sentTo({ backend }: Awaited<ReturnType<typeof startSignedIn>>, path: string) {
  const request = backend.requestsTo(path).at(-1)!
  // A GET has no body, so its query string is compared instead, question mark included.
  return request.method === 'GET' ? new URL(request.url).search : ((await request.json()) as object)
}

test('the usual way to pay shows at once, and is put back when the backend refuses it', async () => {
  const phone = await startSignedIn()
  const { defaultPayment } = phone.services
  await defaultPayment.updateDefaultPayment(41)
  // The number 41 comes back as text.
  expect(await defaultPayment.getDefaultPaymentFromApi()).toBe('41')

  await expect(defaultPayment.updateDefaultPayment('')).rejects.toBe('error')
  // An error status and a reply of null must both count as a refusal.
  for (const fault of [
    { kind: 'refused', status: 500 } as const,
    { kind: 'malformed', body: 'null' } as const,
  ]) {
    phone.backend.faults.set('/customer/updateDefaultPaymentMethod', fault)
    const refused = defaultPayment.updateDefaultPayment('applePay')
    // Read before the request is awaited: the new choice shows while the backend still decides.
    expect(defaultPayment.getDefaultPaymentStored()).toBe('applePay')
    await expect(refused).rejects.toBeDefined()
    expect(defaultPayment.getDefaultPaymentStored()).toBe('41')
  }

  // Empties the choice on the backend's side. The read then rejects, yet the stored choice must be
  // emptied too.
  personAt(phone.backend.site, 'Maya').defaultPayment = ''
  await expect(defaultPayment.getDefaultPaymentFromApi()).rejects.toBe('error')
  expect(defaultPayment.getDefaultPaymentStored()).toBe('')
})

test('of two quick choices that nobody takes, neither stays', async () => {
  const { backend, services } = await startSignedIn()
  const { defaultPayment } = services
  await defaultPayment.updateDefaultPayment(41)
  backend.faults.set('/customer/updateDefaultPaymentMethod', { kind: 'offline' })
  // Both start before either has failed. The second replaces applePay, which was itself never
  // confirmed, so going back by one step would be wrong: both must end at 41.
  const choices = ['applePay', 'paypal'].map((way) => defaultPayment.updateDefaultPayment(way))
  expect(defaultPayment.getDefaultPaymentStored()).toBe('paypal')
  await Promise.allSettled(choices)
  expect(defaultPayment.getDefaultPaymentStored()).toBe('41')
})

test('a second tap buys no second credit', async () => {
  const phone = await startSignedIn()
  const { credit } = phone.services
  // Left running on purpose, so that the next purchase meets it. That one uses the other method,
  // which shows that the two share one lock.
  const first = credit.buyCredit('card-1', 1000, 3)
  await expect(credit.buyCustomerPaymentTenderCredit('card-1', 1000, 3, 8)).rejects.toBe(
    'Already buying credit',
  )
  await first
  expect(await sentTo(phone, '/customer/buyCredit')).toEqual({
    token: 'card-1',
    creditAmount: 1000,
    paymentProvider: 3,
  })
  phone.backend.faults.set('*', { kind: 'refused', status: 500 })
  await expect(credit.buyCredit('card-1', 1000)).rejects.toEqual({})
  // The same rejection again, and not the one about buying already, proves that a failed purchase
  // releases the lock.
  await expect(credit.buyCredit('card-1', 1000)).rejects.toEqual({})
})

test('automatic top-ups are asked by provider, and a refusal says why', async () => {
  const phone = await startSignedIn()
  const { credit } = phone.services
  await credit.getPaymentTenderRenewals([3, 11])
  expect(await sentTo(phone, '/customer/paymentTenderRenewal')).toBe('?paymentProviderIds=3,11')
  await credit.getPaymentTenderRenewals()
  expect(await sentTo(phone, '/customer/paymentTenderRenewal')).toBe('?paymentProviderIds=')
  const renewal = { active: true, amount: 2000, threshold: 500, token: 'card-1' }
  await credit.updateCreditRenewal(renewal)
  // The renewal was sent without a provider and comes back with 0.
  expect(await credit.getCreditRenewal()).toEqual({ ...renewal, paymentProviderId: 0 })
  // The status is 200, so only the message in the body tells that there is no renewal to return.
  phone.backend.faults.set('/customer/creditRenewalStatus', {
    kind: 'refused',
    status: 200,
    body: { message: 'No card' },
  })
  await expect(credit.getCreditRenewal()).rejects.toBe('No card')
})

test('allowances are asked for an order, and kept for a site', async () => {
  const phone = await startSignedIn()
  const { allowances } = phone.services
  // Holds the clock at 5000 ms, as the request takes its completion time from it.
  vi.useFakeTimers({ now: 5_000, toFake: ['Date'] })
  const usable = await allowances.getCreditAllowance({ buildingId: 1, storeId: 11, tradeType: 0 })
  vi.useRealTimers()
  expect(usable).toMatchObject([{ tradeTypes: [] }])
  // A trade type of 0 goes out as -1, and a missing coupon as empty text.
  expect(await sentTo(phone, '/customer/employeeAllowance')).toEqual({
    requestedCompletionTime: 5_000,
    buildingId: 1,
    storeId: 11,
    tradeType: -1,
    couponCode: '',
  })
  const listed = await allowances.listAllowances(1)
  // The second listing is answered with an empty list, yet the allowances kept for site 1 must
  // stay.
  phone.backend.faults.set('/customer/listAllowances', { kind: 'refused', status: 200, body: [] })
  await allowances.listAllowances(1)
  // Guards the next comparison, which two empty lists would pass as well.
  expect(listed.length).toBeGreaterThan(0)
  expect(allowances.getBuildingAllowances(1)).toEqual(listed)
  expect(allowances.getBuildingAllowances(2)).toEqual([])
})
