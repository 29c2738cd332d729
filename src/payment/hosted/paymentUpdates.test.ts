/*
 * Checks two decisions about a payment on a provider's page: which record ends the wait, and which
 * address belongs to another app. Both functions are pure, so tables of inputs are enough.
 */
import { expect, test } from 'vitest'
import { netsUpdates } from '../nets/netsUpdates'
import { isForOtherApp } from './paymentPage'
import { readUpdate } from './paymentUpdates'

const told = {
  collection: 'payments',
  key: 'id',
  state: 'status',
  ends: { PAID: 'paid', REFUSED: 'failed' },
  patience: 1,
} as const

// Values must match exactly, so `paid` in small letters ends nothing. `constructor` is there
// because only own keys of `ends` may count: a bare lookup would find the inherited function and
// take it for an end.
test.each([
  [told, { status: 'PAID' }, 'paid'],
  [told, { status: 'REFUSED' }, 'failed'],
  [told, { status: 'paid' }, undefined],
  [told, { status: 'constructor' }, undefined],
  [told, {}, undefined],
  [{ ...told, needs: 'proof' }, { status: 'PAID' }, undefined],
  [{ ...told, needs: 'proof' }, { status: 'PAID', proof: '8' }, 'paid'],
  [netsUpdates.newCard, { event: 'payment.checkout.completed' }, 'paid'],
  [netsUpdates.page, { event: 'payment.checkout.completed' }, undefined],
])('of %j, %j means “%s”', (source, record, end) => {
  expect(readUpdate(source, record)?.end).toBe(end)
})

// Schemes may hold dots, as in `bankapp.two:`. `about:`, `javascript:` and `file:` are schemes as
// well, but are ruled out by name.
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
