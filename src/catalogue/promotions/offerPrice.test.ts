/*
 * Pins which discount wins and the floor at zero: 30 off beats a quarter off, so 90 gives 60.
 */
import { expect, it } from 'vitest'
import { offerPrice } from './offerPrice'

it.each([
  ['no discount', {}, 90],
  ['a part off', { percentageDiscount: 0.25 }, 67.5],
  ['an amount off, whatever the part', { fixedDiscount: 30, percentageDiscount: 0.25 }, 60],
  ['more off than it costs', { fixedDiscount: 100 }, 0],
])('a dish at 90 with %s', (_, offer, price) => {
  expect(offerPrice(90, offer)).toBe(price)
})
