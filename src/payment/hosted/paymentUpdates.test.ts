import { expect, test } from 'vitest'
import { isForOtherApp } from './paymentPage'
import { paymentUpdates, readUpdate } from './paymentUpdates'

test.each([
  ['multisafepay', { financialStatus: 'completed' }, 'paid'],
  ['multisafepay', { financialStatus: 'Completed' }, undefined],
  ['multisafepay', { financialStatus: 'constructor' }, undefined],
  ['worldlineblue', { status: 'REJECTED' }, 'failed'],
  ['netsCard', { event: 'payment.checkout.completed' }, 'paid'],
  ['netsTopUp', { event: 'payment.checkout.completed' }, undefined],
  ['netsTopUp', { event: 'payment.charge.created.v2' }, 'paid'],
  ['worldlineswiss', {}, undefined],
  ['adyen', { eventCode: 'AUTHORISATION' }, undefined],
  ['adyen', { eventCode: 'AUTHORISATION', pspReference: '8' }, 'paid'],
] as const)('%s: %j means “%s”', (provider, record, end) => {
  expect(readUpdate(paymentUpdates[provider], record)?.end).toBe(end)
})

test.each([
  ['swish://pay?token=1', true],
  ['bankapp.two:confirm', true],
  ['https://provider.test/next', false],
  ['about:blank', false],
  ['javascript:alert(1)', false],
  ['file:///etc/hosts', false],
])('a page that goes to %s leads to another app: %s', (address, leads) => {
  expect(isForOtherApp(address)).toBe(leads)
})
