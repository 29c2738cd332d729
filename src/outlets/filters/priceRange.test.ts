/*
 * Checks when a price range counts as a filter, and how it is written.
 */
import { expect, test } from 'vitest'
import { narrowsPrices, priceRangeText } from './priceRange'

// From 50 to 0 leaves out nothing, since the bounds may be swapped.
test.each([
  [0, 50, false],
  [50, 0, false],
  [5, 20, true],
  [0, 49, true],
  [50, 50, true],
])('from %i to %i narrows prices up to 50: %s', (lower, upper, narrows) => {
  expect(narrowsPrices({ lower, upper }, 50)).toBe(narrows)
})

test('a range is written with its currency', () => {
  expect(priceRangeText({ lower: 5, upper: 20 }, '£')).toBe('£5 - £20')
})
