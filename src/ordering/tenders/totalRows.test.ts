/*
 * Checks the rows that explain a total: their order, their sums, and which of them are left out.
 */
import { expect, test } from 'vitest'
import { aPricedCart } from '../../../testing/bill'
import { totalRows } from './totalRows'

test('a total shows all that it is made of, and its subtotal alone where there is nothing else', () => {
  const cart = aPricedCart([[1, 2, 1000]], {
    cartPrice: 1234,
    tax: 34,
    deliveryFees: [{ description: '', price: 300 }],
    cutleryFees: [{ description: '', price: 5 }],
    serviceFees: [{ description: '', price: 10 }],
    freeItems: [{ description: '', price: 20 }],
    discounts: [{ description: '', price: 100, type: 'mealDeal' }],
    merchantDiscountAmount: 7,
    cateringDeposit: 50,
  })
  // The discounts are 20, 100 and 7, together 127. The subtotal is 1000 + 300 − 127 − 40 + 5 + 50
  // + 10 = 1198. The cart's own price of 1234 plays no part in it.
  const rows = totalRows({ cart, donation: 20, tip: 0 }, { discount: 40 })
  expect(rows.map(({ amount, name }) => [name, amount])).toEqual([
    ['BASKET', 1000],
    ['DELIVERY_FEES', 300],
    ['DISCOUNTS_APPLIED', 127],
    ['TESSEL_DISCOUNTS_APPLIED', 40],
    ['CUTLERY', 5],
    ['CATERING_DEPOSIT', 50],
    ['SERVICE', 10],
    ['SUBTOTAL', 1198],
    ['TAX', 34],
    ['DONATION_AMOUNT', 20],
  ])
  expect(totalRows({ cart: aPricedCart([]), donation: 0, tip: 0 }, { discount: 0 })).toHaveLength(1)
})
