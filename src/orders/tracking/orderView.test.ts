import { expect, test } from 'vitest'
import { aTrade } from '../../../testing/orders'
import type { TradeItem } from '../records/trade'
import { loyaltyGained } from './loyaltyGained'
import { moneyRows } from './moneyRows'
import { getOrderSummary } from './orderSummary'
import { getOrderView } from './orderView'

const line = (id: number, quantity: number, name: string, more: Partial<TradeItem> = {}): TradeItem => ({
  id,
  menuItemLevelId: id,
  description: `${quantity} ${name}`,
  quantity,
  price: 100 * id,
  ...more,
})
const deal = { id: 1, name: 'Lunch', price: 700, items: [{ name: '2 Falafel wrap: Mint, Chilli' }] }

test('what deals hold shows there only, and the rest where it is handed over', () => {
  const tradeItems = [
    line(1, 3, 'Falafel wrap'),
    line(2, 1, 'Juice', { collectionPointName: 'Juice bar' }),
    line(3, 2, 'Lemonade'),
    line(4, 1, 'Soup', { collectionPointName: 'Counter', description: 'Soup' }),
  ]
  const trade = aTrade({ tradeItems, mealDeals: [deal], mealDealTradeItemIdQuantities: { 1: 1, 3: 2 } })
  const { deals, groups } = getOrderView(trade, 'Counter')
  expect(groups).toEqual([
    {
      place: 'Counter',
      lines: [
        { id: 1, quantity: 2, text: 'Falafel wrap', price: 67 },
        { id: 4, quantity: 1, text: 'Soup', price: 400 },
      ],
    },
    { place: 'Juice bar', lines: [{ id: 2, quantity: 1, text: 'Juice', price: 200 }] },
  ])
  expect(deals[0]!.items).toMatchObject([{ quantity: 2, name: 'Falafel wrap', options: 'Mint, Chilli' }])
  expect(getOrderSummary(trade)).toEqual({ deal: 'Lunch', dish: '', more: 2 })
  expect(trade.tradeItems[0]!.quantity).toBe(3)
})

test('lockers stand by their number, each dish once, and what they don’t hold where it is handed over', () => {
  const entry = (penguinLockerId: number, tradeItemId: number) => ({
    penguinLockerId,
    tradeItemId,
    lockerName: `Door ${penguinLockerId}`,
    pickingCode: '44',
  })
  const lockerDataArray = [entry(10, 1), entry(10, 1), entry(2, 2), entry(3, 9)]
  const tradeItems = [line(1, 1, 'Soup'), line(2, 1, 'Juice'), line(4, 1, 'Cake')]
  const view = getOrderView(
    aTrade({ tradeItems, lockerInfo: { pickingCode: '4', lockerDataArray } }),
    'Counter',
  )
  expect(view.groups).toMatchObject([{ place: 'Counter', lines: [{ text: 'Cake' }] }])
  expect(view.lockers).toMatchObject([
    { name: 'Door 2', passcode: '44', lines: [{ id: 2 }] },
    { name: 'Door 10', passcode: '44', lines: [{ id: 1 }] },
  ])
})

test('one dish needs no more words than its own', () => {
  expect(getOrderSummary(aTrade({ tradeItems: [line(1, 2, 'Soup')] }))).toMatchObject({
    dish: '2 Soup',
    more: 0,
  })
  expect(getOrderSummary(aTrade())).toMatchObject({ dish: '', more: 0 })
})

test.each([
  ['nothing special', { amountCharged: 900 }, 'TOTAL 900'],
  [
    'deals are no promotion',
    { amountDiscountedFromPromotions: 250, amountDiscountedFromMealDeals: 100 },
    'PROMOTIONS -150, TOTAL 900',
  ],
  [
    'paid by credit, then refunded',
    { amountCharged: 1000, credit: 100, amountRefunded: 900 },
    'SUBTOTAL 1000, CREDIT -100, TOTAL 900, REFUNDED 900',
  ],
  [
    'a deposit, half of it back',
    { amountChargedToRecycleDeposit: 40, amountRefundedToRecycleDeposit: 20 },
    'BOTTLE_DEPOSIT 20, TOTAL 900',
  ],
  [
    'taxes and gifts',
    { totalTaxAddedToBasketSubtotal: 20, tippingAmount: 5, donationAmount: 1 },
    'TAX 20, TIPPING_AMOUNT 5, DONATION_AMOUNT 1, TOTAL 900',
  ],
])('money: %s', (_case, amounts, expected) => {
  const trade = aTrade({ amountCharged: 900, amountChargedToCustomer: 900, ...amounts })
  const rowsOf = (hidden: boolean) =>
    moneyRows(trade, hidden)
      .map(({ amount, name, saved }) => `${name} ${saved ? '-' : ''}${amount}`)
      .join(', ')
  expect(rowsOf(false)).toBe(expected)
  expect(rowsOf(true)).toBe(expected.startsWith('BOTTLE') ? 'BOTTLE_DEPOSIT 20' : '')
})

test('a receipt also says what the company and the courier had to do with it; without prices, only names', () => {
  const trade = aTrade({
    amountCharged: 1000,
    amountChargedToCustomer: 500,
    amountChargedToAllowance: 400,
    allowanceName: 'Team lunch',
    amountChargedToCustomerForDelivery: 150,
    amountChargedToRecycleDeposit: 40,
    totalTaxAddedToBasketSubtotal: 20,
    credit: 100,
  })
  const rowsOf = (hidden: boolean) =>
    moneyRows(trade, hidden, 'receipt').map(({ amount, label, name }) => `${label ?? name} ${amount}`)
  expect(rowsOf(false)).toEqual([
    'BOTTLE_DEPOSIT 40',
    'TAX 20',
    'DELIVERY 150',
    'SUBTOTAL 1000',
    'Team lunch 400',
    'CREDIT 100',
    'TOTAL 500',
  ])
  expect(rowsOf(true)).toEqual([
    'BOTTLE_DEPOSIT 40',
    'TAX null',
    'DELIVERY null',
    'SUBTOTAL null',
    'Team lunch null',
  ])
})

test('only schemes that the customer holds and the order added to are told', () => {
  const award = (id: number, pointsGained: number) => ({ id, pointsGained, rewardsGained: 0 })
  const awarded = (...awards: ReturnType<typeof award>[]) => ({ concurrentLoyaltyPointsAwarded: awards })
  const tradeItems = [
    line(1, 1, 'Tea', awarded(award(5, 1), award(6, 1))),
    line(2, 1, 'Tea', awarded(award(5, 2))),
  ]
  const gained = loyaltyGained({ tradeItems }, [{ concurrentLoyaltyId: 4 }, { concurrentLoyaltyId: 5 }])
  expect(gained).toEqual([{ concurrentLoyaltyId: 5, pointsGained: 3, rewardsGained: 0 }])
})
