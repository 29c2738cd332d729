/*
 * Tables of cases for whether an order can be rated and whether it can be ordered again.
 */
import { expect, test } from 'vitest'
import { aTrade } from '../../testing/orders'
import type { Store } from '../catalogue/records/store'
import { canRate } from './canRate'
import { canReorder } from './canReorder'

// A rating of -1, which `RatingCtrl` sends when its window goes without stars, leaves the order
// open to a rating just as null does.
test.each([
  [6, null, true],
  [6, -1, true],
  [6, 3, false],
  [8, null, false],
  [10, null, false],
])('an order in state %i with a rating of %o can be rated: %s', (state, customerRating, expected) => {
  expect(canRate(aTrade({ customerRating, state }))).toBe(expected)
})

test.each<[Partial<Store>, boolean]>([
  [{}, true],
  [{ amazonJwo: true }, false],
  [{ aifiEnabled: true }, false],
])('a store with %o makes an order again: %s', (fields, expected) => {
  const store = { id: 11, hasOfficeCollection: true, ...fields } as Store
  const done = aTrade({ state: 6 })
  // Even a finished order can't be repeated when its store isn't in the list.
  expect([canReorder(done, [store]), canReorder(done, [])]).toEqual([expected, false])
  expect(canReorder(aTrade({ state: 3 }), [store])).toBe(false)
})
