import { expect, test } from 'vitest'
import { aPricedCart } from '../../../testing/bill'
import { dueOf, totalRows } from './totalRows'

test('a total shows all that it is made of, and its subtotal alone where there is nothing else', () => {
  const cart = aPricedCart([[1, 2, 1000]], {
    cartPrice: 1234,
    tax: 34,
    deliveryFees: [{ description: '', price: 300 }],
    discounts: [{ description: '', price: 100, type: 'mealDeal' }],
    cateringDeposit: 50,
  })
  const rows = totalRows({ cart, donation: 20, tip: 0 }, { discount: 40 })
  expect(rows.map(({ amount, name }) => [name, amount])).toEqual([
    ['BASKET', 1000],
    ['DELIVERY_FEES', 300],
    ['DISCOUNTS_APPLIED', 100],
    ['TESSEL_DISCOUNTS_APPLIED', 40],
    ['CATERING_DEPOSIT', 50],
    ['SUBTOTAL', 1210],
    ['TAX', 34],
    ['DONATION_AMOUNT', 20],
  ])
  expect(totalRows({ cart: aPricedCart([]), donation: 0, tip: 0 }, { discount: 0 })).toHaveLength(1)
})

test.each([
  ['more comes back than a smaller lunch costs', -124, ['AMOUNT_TO_BE_REFUNDED', 124]],
  ['nothing is due', 0, ['AMOUNT_TO_PAY', 0]],
])('what is left in the end: %s', (_case, left, expected) => {
  const { amount, name } = dueOf({ left })
  expect([name, amount]).toEqual(expected)
})
