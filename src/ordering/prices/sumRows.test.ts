/*
 * Checks which rows stand under a basket, in which order and with which sign. One reply with every
 * kind of row goes through `standardiseCart`, `pricedCart` and `sumRows`, and only store, credit
 * and profile change between the tests.
 */
import { expect, test } from 'vitest'
import { pricedCart } from './pricedCart'
import { standardiseCart } from './standardiseCart'
import { PRICE_PROFILES, type PriceProfile } from './priceProfiles'
import { sumRows } from './sumRows'

const everything = {
  cartPrice: 1234,
  tax: 34,
  recycleDeposit: 25,
  deliveryFees: [{ description: 'Courier', price: 199 }],
  cutleryFees: [{ description: 'Fork', price: 5 }],
  serviceFees: [{ description: 'Service', price: 0 }],
  freeItems: [{ description: '', price: 0 }],
  discounts: [
    { description: '', price: 100, type: 'basket' },
    { description: 'Lunch', price: 240, type: 'mealDeal' },
    { description: 'Nothing off', price: 0, type: 'basket' },
  ],
  merchantDiscountAmount: 50,
}

const sums = (
  store: { country: string; pricesHidden?: boolean },
  credit: number,
  profile: PriceProfile = PRICE_PROFILES.basket,
) => {
  // `sumRows` reads no lines, so none are sent and the menu is never asked.
  const cart = pricedCart(standardiseCart(everything, 0), [], {
    itemOf: () => null,
    modifierName: () => null,
  })
  const rows = sumRows(cart, {
    store,
    credit,
    profile,
    texts: { t: (key) => key.toLowerCase() },
  })
  // Savings print with a minus, but a free item at 0 prints as "0", since a string doesn't show
  // the sign of -0.
  return rows.map(({ label, amount, saved }) => `${label} ${saved ? -amount : amount}`)
}

/**
 * Cutlery comes before delivery, whatever the order in the reply. Fees of 0 stay, while a discount
 * of 0 is left out.
 */
const fees = ['bottle_deposit 25', 'Fork 5', 'Courier 199', 'Service 0']
const savings = ['loyalty_and_promotionscolonfree free_items 0', 'discount -100', 'merchant_discount -50']

// The subtotal needs a credit above 0. Where tax comes on top it leaves the tax out: 1234 - 34 =
// 1200.
test.each([
  ['GB', 0, [...fees, ...savings, 'tax 34']],
  ['GB', 500, [...fees, ...savings, 'subtotal 1234', 'tax 34']],
  ['US', 500, [...fees, ...savings, 'subtotal 1200', 'tax 34']],
])('in %s, with a credit of %i', (country, credit, expected) => {
  expect(sums({ country }, credit)).toEqual(expected)
})

test('where prices are hidden, deposits still show', () => {
  expect(sums({ country: 'GB', pricesHidden: true }, 500)).toEqual(['bottle_deposit 25'])
})

test('where no deals stand among the lines, what they save stands among the discounts', () => {
  expect(sums({ country: 'GB' }, 0, PRICE_PROFILES.scan)).toContain('Lunch -240')
})
