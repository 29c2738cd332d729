/*
 * Shows the order of choice: the phone provider 3 wins, the unknown ids 99 and 0 are passed over,
 * and 11 stays.
 */
import { expect, test } from 'vitest'
import { paymentProviderOf } from './PaymentProviderService'

test.each([
  [{ paymentProviders: { MOBILE: { id: 3 } }, paymentProvider: { id: 8 } }, 3],
  [{ paymentProviders: { MOBILE: { id: 99 } }, paymentProvider: { id: 8 } }, 8],
  [{ paymentProviders: null, paymentProvider: { id: 0 } }, 11],
  [{}, 11],
])('%j pays through %i', (building, provider) => {
  expect(paymentProviderOf(building, 11)).toBe(provider)
})
