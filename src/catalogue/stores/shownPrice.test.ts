/*
 * Checks when shownPrice gives a formatted price and when it gives an empty text.
 */
import { expect, test } from 'vitest'
import { startPhone } from '../../../testing/phone'
import { shownPrice } from './shownPrice'

// The two booleans are isFreeIssue and pricesHidden, in that order. Amounts are in pence: 250
// becomes £2.50.
test.each([
  ['what costs something', false, false, 250, '£2.50'],
  ['what is free', false, false, 0, '£0.00'],
  ['what the site gives', true, false, 0, ''],
  ['what costs something where the site pays the rest', true, false, 80, '£0.80'],
  ['what costs something where nobody is to see it', true, true, 80, ''],
])('beside %s', async (_dish, isFreeIssue, pricesHidden, amount, expected) => {
  // Formatting is that of the started phone; only the building is made up.
  const { currency } = (await startPhone()).services
  const buildings = { getCurrentBuilding: () => ({ isFreeIssue }) } as never
  expect(shownPrice({ buildings, currency }, { currency: 'gbp', pricesHidden }, amount)).toBe(expected)
})
