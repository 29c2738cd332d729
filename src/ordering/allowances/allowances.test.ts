import { expect, test } from 'vitest'
import { anAllowance, aPricedCart, type Row } from '../../../testing/bill'
import type { Received } from '../../catalogue/records/menu'
import type { Allowance, AllowancePeriod } from '../../customer/allowance'
import { deepClone } from '../../foundation/values/copy'
import type { BackendCart } from '../prices/backendCart'
import { doAllowanceDiscountCalculations, type AllowanceBill } from './allocate'
import { checkItemAllowanceEligibility } from './coverage'

const aBill = (
  rows: Row[],
  reply: Received<BackendCart> = {},
  fields: Partial<AllowanceBill> = {},
): AllowanceBill => ({
  cart: aPricedCart(rows, reply),
  tradeType: 7,
  payableLimit: 10_000,
  alreadyPaid: 0,
  alreadyGiven: 0,
  taxOnTop: false,
  excludeDeposits: false,
  ...fields,
})

const deal = (price: number, ...entries: [menuItemLevelId: number, quantity: number][]) => ({
  mealDeals: [
    {
      id: 5,
      price,
      mealDealItemsList: entries.map(([menuItemLevelId, quantity]) => ({ menuItemLevelId, quantity })),
    },
  ],
})

const perItem = (redemptionsPerPeriod: number, countAlreadyRedeemed?: number): AllowancePeriod => ({
  perItem: true,
  redemptionsPerPeriod,
  countAlreadyRedeemed,
  redemptionLimitPeriod: 1,
})

const twoLeft = { validTimePeriods: [perItem(9), perItem(5, 3), { ...perItem(1), perItem: false }] }
const half = { percentageDiscount: 50 }
const deposits = { recycleDeposit: 20, cateringDeposit: 30 }
const fees = { deliveryFees: [{ price: 200 }], serviceFees: [{ price: 10 }] }

test.each<[string, Partial<Allowance>[], AllowanceBill, (number | undefined)[]]>([
  ['up to its limit', [{ amountLimit: 500, amountSpent: 200 }], aBill([[1, 2, 1000]]), [300]],
  ['its percentage, without a limit', [{ ...half, amountLimit: 10 }], aBill([[1, 1, 1001]]), [501]],
  [
    'for its order types only',
    [{ tradeTypes: [7] }],
    aBill([[1, 1, 100]], {}, { tradeType: 2 }),
    [undefined],
  ],
  [
    'for any type when none is named',
    [{ tradeTypes: [7] }],
    aBill([[1, 1, 100]], {}, { tradeType: 0 }),
    [100],
  ],
  [
    'after what the customer pays first, together',
    [{ customerPaysFirst: 300, amountLimit: 400 }, { customerPaysFirst: 300 }],
    aBill([[1, 1, 1000]], {}, { payableLimit: 800 }),
    [400, 100],
  ],
  [
    'after what was paid before',
    [{}],
    aBill([[1, 1, 500]], {}, { payableLimit: 500, alreadyPaid: 600 }),
    [0],
  ],
  [
    'for the dearest units of its period',
    [twoLeft],
    aBill([
      [2, 2, 600],
      [1, 3, 1200],
    ]),
    [800],
  ],
  ['no deal that its period has no units for', [twoLeft], aBill([[1, 3, 900]], deal(700, [1, 3])), [0]],
  ['in whole units', [twoLeft], aBill([[1, 3, 1000]]), [666]],
  [
    'without the choices',
    [{ validItemsWithoutModifiers: [10] }],
    aBill([[1, 2, 1000, { modifiersPrice: 200 }]]),
    [600],
  ],
  ['a deal and what it leaves, each once', [half], aBill([[1, 3, 900]], deal(500, [1, 2])), [400]],
  [
    'the tax of a deal that it covers',
    [{ allItems: false, validMealDeals: [5] }],
    aBill([[1, 2, 400, { tax: 20 }]], deal(150, [1, 1]), { taxOnTop: true }),
    [160],
  ],
  [
    'the tax of a line that it covers',
    [{ allItems: false, validItems: [10] }],
    aBill([[1, 2, 400, { tax: 20 }]], deal(150, [1, 1]), { taxOnTop: true }),
    [210],
  ],
  [
    'deposits, once',
    [
      { allItems: false, validItems: [10] },
      { allItems: false, validItems: [20] },
    ],
    aBill(
      [
        [1, 1, 100],
        [2, 1, 100],
        [3, 1, 100],
      ],
      deposits,
    ),
    [150, 100],
  ],
  ['no deposits that go to the card', [{}], aBill([[1, 1, 100]], deposits, { excludeDeposits: true }), [100]],
  [
    'fees that it includes',
    [{ includeDelivery: true }, { includeService: true }],
    aBill([[1, 1, 100]], fees),
    [300, 10],
  ],
  [
    'what the one before has left',
    [{ ...half }, { allItems: false, validItems: [10] }],
    aBill([
      [1, 1, 400],
      [2, 1, 200],
    ]),
    [300, 200],
  ],
])('allowances pay %s', (_, chosen, bill, amounts) => {
  const before = deepClone(bill)
  const allowances = chosen.map((fields, index) => anAllowance({ allowanceId: index, ...fields }))
  const { creditAllowanceMap, totalAllowanceRedeemed } = doAllowanceDiscountCalculations(allowances, bill)
  expect(allowances.map(({ allowanceId }) => creditAllowanceMap[allowanceId])).toEqual(amounts)
  expect(totalAllowanceRedeemed).toBe(amounts.reduce<number>((sum, amount) => sum + (amount ?? 0), 0))
  expect(bill).toEqual(before)
})

const three = aBill(
  [
    [1, 1, 100],
    [2, 1, 100],
    [3, 2, 100],
  ],
  deal(90, [3, 1]),
)
test.each<[string | null, Partial<Allowance>[]]>([
  [null, []],
  [null, [{ ...twoLeft }]],
  ['NO_ITEMS_COVERED_BY_SELECTED_ALLOWANCE', [{ allItems: false }]],
  ['NO_ITEMS_COVERED_BY_SELECTED_ALLOWANCE', [{ tradeTypes: [2] }]],
  [
    'ONE_ITEM_NOT_COVERED_BY_SELECTED_ALLOWANCE',
    [{ allItems: false, validItems: [10, 20], validMealDeals: [5] }],
  ],
  [
    'SOME_ITEMS_NOT_COVERED_BY_SELECTED_ALLOWANCE',
    [{ allItems: false, validItems: [10, 20], invalidMenuItemLevels: [2], validMealDeals: [5] }],
  ],
])('three dishes and a deal: %s', (message, chosen) => {
  const { allowanceCoverageMessageKey } = doAllowanceDiscountCalculations(chosen.map(anAllowance), three)
  expect(allowanceCoverageMessageKey).toBe(message)
})

test.each<[boolean, Partial<Allowance>[]]>([
  [false, []],
  [true, [{ invalidMenuItemLevels: [1] }]],
  [false, [{ allItems: false, validItems: [10], invalidMenuItemLevels: [1] }]],
  [true, [{ allItems: false }, { allItems: false, validMenuItemLevels: [1] }]],
])('a dish is covered: %s', (isCovered, chosen) => {
  const dish = { menuItemId: 10, menuItemLevelId: 1 }
  expect(checkItemAllowanceEligibility(dish, chosen.map(anAllowance))).toBe(isCovered)
})
