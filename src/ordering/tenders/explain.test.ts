import { expect, test } from 'vitest'
import { anAllowance, aPricedCart } from '../../../testing/bill'
import { AllowanceType, type Allowance } from '../../customer/allowance'
import english from '../../foundation/texts/english.json'
import { fill } from '../../foundation/texts/fill'
import { allowanceLimits, campusCardLimits, type Limit } from './limits'
import { totalRows } from './totalRows'

const said = (limits: Limit[]) =>
  limits.map(({ isFine, text, values }) => `${isFine ? '+' : '-'} ${fill(english[text as 'OK'], values)}`)

test.each<[string, Partial<Allowance>, string[], string?]>([
  [
    'a limit',
    { frequency: 'Daily', amountLimit: 800, amountSpent: 300, customerPaysFirst: 100 },
    [
      '- The time period of Lunch is Daily',
      '- You can only use £800 of Lunch per time period',
      '- You have already spent £300 of Lunch this time period',
      '- Lunch can only contribute towards payment after the customer reaches a minimum spending of £100',
    ],
  ],
  [
    'a percentage',
    { percentageDiscount: 20, amountLimit: 0 },
    ['+ Lunch provides a percentage discount of 20%'],
    'this time period',
  ],
  [
    'a limit that only the salary sets',
    { type: AllowanceType.SalaryDeduction, amountLimit: 500 },
    ['+ There are no restrictions on the amount you can use Lunch'],
    'You can only use £500',
  ],
])('an allowance with %s says so', (_, fields, told, untold) => {
  const limits = said(allowanceLimits(anAllowance(fields), (amount) => `£${amount}`))
  expect(limits).toEqual(expect.arrayContaining(told))
  if (untold) expect(limits.join()).not.toContain(untold)
})

test('a campus card says what it doesn’t pay', () => {
  const tender = { id: 1, hasDayLimit: true, perDayLimit: 2, isDeliveryIncluded: true }
  expect(said(campusCardLimits('Purse', tender))).toEqual([
    '+ There are no restrictions on the number of times you can use your Purse balance in your transactions',
    '- You can only use your Purse balance on 2 transactions per day',
    "- Your Purse balance can't be used to contribute towards cutlery fees",
    '+ Your Purse balance can be used to contribute towards delivery fees',
    "- Your Purse balance can't be used to contribute towards service fees",
    expect.stringContaining('- Your Purse balance can only be used to contribute towards some'),
  ])
})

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
