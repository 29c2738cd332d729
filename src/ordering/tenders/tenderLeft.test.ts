/*
 * Checks the wording of what a tender has left: made-up tenders go through the three functions,
 * and the finished text is compared. The texts come from the real English file, so a changed
 * translation breaks these cases too. The calls stand in the table itself and run while the file
 * loads, so one that throws takes down the whole file and not just its own case.
 */
import { expect, it } from 'vitest'
import { aBadge, anAllowance, aPurse } from '../../../testing/bill'
import { AllowanceType } from '../../customer/allowance'
import english from '../../foundation/texts/english.json'
import { fill, type TextValues } from '../../foundation/texts/fill'
import type { Services } from '../../foundation/services'
import { allowanceLeft, badgeLeft, purseHolds } from './tenderLeft'
import { PAYS_ANY_AMOUNT } from './purses'

/** A key for which only the backend has a text stands for it. */
const t = (key: keyof typeof english, values: TextValues = {}) => fill(english[key] ?? key, values)
const use = { texts: { t } as Services['texts'] }
const money = (amount: number) => (amount / 100).toFixed(2)

/**
 * 500 less the 200 spent and the 120 paid now leaves 1.80. As a salary deduction the same figures
 * give 2.00, since `paid` isn't counted there.
 */
const lunch = { amountLimit: 500, amountSpent: 200 }
const salary = { ...lunch, type: AllowanceType.SalaryDeduction }

it.each([
  ['an allowance', allowanceLeft(use, anAllowance(lunch), 120, money), '1.80 remaining'],
  ['one that comes off the salary', allowanceLeft(use, anAllowance(salary), 120, money), '2.00 salary spent'],
  ['a discount', allowanceLeft(use, anAllowance({ percentageDiscount: 10 }), 120, money), '−10%'],
  ['a badge', badgeLeft(use, aBadge({ amount: 1_000 }), 450, money), '5.50 remaining'],
  [
    'a badge that is settled later',
    badgeLeft(use, aBadge({ amount: 300, paymentTypeId: PAYS_ANY_AMOUNT }), 450, money),
    '7.50 spent',
  ],
  ['a purse', purseHolds(use, aPurse(1, { balanceTextCheckout: '£12.00 LEFT' })), '£12.00 left'],
  [
    'a purse that pays any number of meals',
    purseHolds(use, aPurse(1, { balanceTextCheckout: '1 LEFT', mealTenderUnlimited: true })),
    'UNLIMITED_MEAL_TENDER',
  ],
  [
    'a purse of which nobody knows',
    purseHolds(use, aPurse(1, { isUlmoAccount: true })),
    'Balance info not available',
  ],
])('tells what is left of %s', (_name, told, expected) => expect(told).toBe(expected))
