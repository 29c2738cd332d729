import { expect, test } from 'vitest'
import { anAllowance } from '../../../testing/bill'
import { AllowanceType, type Allowance } from '../../customer/allowance'
import english from '../../foundation/texts/laterEnglish.json'
import { fill } from '../../foundation/texts/fill'
import { allowanceLimits, campusCardLimits, type Limit } from './limits'

const said = (limits: Limit[]) =>
  limits.map(
    ({ isFine, text, values }) =>
      `${isFine ? '+' : '-'} ${fill(english[text as keyof typeof english], values)}`,
  )

test.each<[string, Partial<Allowance>, string[], string?]>([
  [
    'a limit',
    {
      type: AllowanceType.FirstOrder,
      frequency: 'Daily',
      amountLimit: 800,
      amountSpent: 300,
      customerPaysFirst: 100,
    },
    [
      '- The time period of Lunch is Daily',
      '- You can only use £800 of Lunch per time period',
      '- You have already spent £300 of Lunch this time period',
      '- Lunch works on a "first order" basis, where only your first order is eligible',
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
