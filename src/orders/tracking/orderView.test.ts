/*
 * Checks how an order is put to people: its lines by place, deals and lockers, its one-line
 * summary, its money rows, and the loyalty it gained. Tests set just the fields that matter to
 * them. The money tests turn rows into short texts and compare them in order, so a missing, extra
 * or misplaced row fails as a wrong amount does.
 */
import { expect, test } from 'vitest'
import { aTrade } from '../../../testing/orders'
import type { TradeItem } from '../records/trade'
import type { ReceivedTrade } from './completeTrade'
import { loyaltyGained } from './loyaltyGained'
import { moneyRows, type MoneyView } from './moneyRows'
import { getOrderSummary } from './orderSummary'
import { getOrderView } from './orderView'

/**
 * The description starts with the quantity, which `lineOf` cuts off at the first space. `price` is
 * for the whole line, not for one unit.
 */
const line = (id: number, quantity: number, name: string, more: Partial<TradeItem> = {}): TradeItem => ({
  id,
  menuItemLevelId: id,
  description: `${quantity} ${name}`,
  quantity,
  price: 100 * id,
  ...more,
})
/**
 * The leading 2 becomes the item's quantity, and what follows the colon its options.
 */
const deal = { id: 1, name: 'Lunch', price: 700, items: [{ name: '2 Falafel wrap: Mint, Chilli' }] }

test('what deals hold shows there only, and the rest where it is handed over', () => {
  const tradeItems = [
    line(1, 3, 'Falafel wrap'),
    line(2, 1, 'Juice', { collectionPointName: 'Juice bar' }),
    line(3, 2, 'Lemonade'),
    line(4, 1, 'Soup', { collectionPointName: 'Counter', description: 'Soup' }),
  ]
  // Deals hold one of the three wraps and both lemonades. Two wraps stay loose at 100 * 2 / 3,
  // rounded to 67, and the lemonade line disappears.
  const trade = aTrade({ tradeItems, mealDeals: [deal], mealDealTradeItemIdQuantities: { 1: 1, 3: 2 } })
  const { deals, groups } = getOrderView(trade, 'Counter')
  // Groups stand in the order in which their places first occur. The soup names the counter itself
  // and so joins the wraps, which name no place. Its description has no space, so it is kept
  // whole.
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
  // Juice and soup are the two lines outside deals. With a deal first, `dish` stays empty and no
  // line is taken off the count.
  expect(getOrderSummary(trade)).toEqual({ deal: 'Lunch', dish: '', more: 2 })
  // The view makes new lines, so the trade keeps its full quantity.
  expect(trade.tradeItems[0]!.quantity).toBe(3)
})

test('lockers stand by their number, each dish once, and what they don’t hold where it is handed over', () => {
  const entry = (penguinLockerId: number, tradeItemId: number) => ({
    penguinLockerId,
    tradeItemId,
    lockerName: `Door ${penguinLockerId}`,
    pickingCode: '44',
  })
  // The repeated entry must not list the soup twice. Item 9 isn't in the order, so its entry is
  // skipped before a locker is made and Door 3 never shows.
  const lockerDataArray = [entry(10, 1), entry(10, 1), entry(2, 2), entry(3, 9)]
  const tradeItems = [line(1, 1, 'Soup'), line(2, 1, 'Juice'), line(4, 1, 'Cake')]
  const view = getOrderView(
    aTrade({ tradeItems, lockerInfo: { pickingCode: '4', lockerDataArray } }),
    'Counter',
  )
  expect(view.groups).toMatchObject([{ place: 'Counter', lines: [{ text: 'Cake' }] }])
  // Lockers sort by number, as text would put 10 before 2. The passcode is the entry's own; the
  // code on `lockerInfo` only has to be there.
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
  // Without lines the count would be -1, which is raised to 0.
  expect(getOrderSummary(aTrade())).toMatchObject({ dish: '', more: 0 })
})

/** Rows of what an order came to, as people add them up. */
const rowsOf = (amounts: ReceivedTrade, hidden = false, view?: MoneyView) =>
  moneyRows(aTrade(amounts), hidden, view)

// For the tacos, fees are what the other sums leave open: 1702 - (1580 - 158 + 250) = 30.
// Allowance and credit leave 1302, which equals the total, so no other payment shows. For Kai's
// lunch, 1870 - 1010 leaves 860 with nothing charged to the customer, so campus cards paid it. The
// subtotal is left out where it equals the total, as with the deals.
test.each<[order: string, amounts: ReceivedTrade, expected: string]>([
  [
    'tacos 15.80, brought',
    {
      totalMerchandiseValue: 1580,
      amountChargedToCustomerForDelivery: 250,
      amountDiscountedFromPromotions: 158,
      amountCharged: 1702,
      amountChargedToAllowance: 300,
      credit: 100,
      amountChargedToCustomer: 1302,
    },
    'DELIVERY 250, FEES 30, PROMOTIONS -158, SUBTOTAL 1702, ALLOWANCE -300, CREDIT -100, TOTAL 1302',
  ],
  [
    'coffee 5.20',
    {
      totalMerchandiseValue: 520,
      amountCharged: 670,
      tippingAmount: 100,
      donationAmount: 50,
      credit: 100,
      amountChargedToCustomer: 570,
    },
    'SUBTOTAL 520, TIPPING_AMOUNT 100, DONATION_AMOUNT 50, CREDIT -100, TOTAL 570',
  ],
  [
    'Kai’s lunch 20.20',
    {
      totalMerchandiseValue: 2020,
      amountDiscountedFromPromotions: 150,
      amountCharged: 1870,
      amountChargedToAllowance: 1010,
      allowanceName: 'Half of lunch',
      tesselTenderList: 'Campus cards',
      amountChargedToCustomer: 0,
    },
    'PROMOTIONS -150, SUBTOTAL 1870, Half of lunch -1010, Campus cards -860, TOTAL 0',
  ],
  [
    'deals, which are no promotion',
    {
      totalMerchandiseValue: 1150,
      amountDiscountedFromPromotions: 250,
      amountDiscountedFromMealDeals: 100,
      amountCharged: 900,
      amountChargedToCustomer: 900,
    },
    'PROMOTIONS -150, TOTAL 900',
  ],
  [
    'taxes and a deposit, half of it back',
    {
      totalMerchandiseValue: 900,
      totalTaxAddedToBasketSubtotal: 20,
      amountChargedToRecycleDeposit: 40,
      amountRefundedToRecycleDeposit: 20,
      amountCharged: 960,
      amountChargedToCustomer: 960,
      amountRefunded: 20,
    },
    'BOTTLE_DEPOSIT 20, TAX 20, TOTAL 960, REFUNDED 20',
  ],
])('order page and receipt name the same sums: %s', (_order, amounts, expected) => {
  // Undefined falls back to the page view.
  for (const view of [undefined, 'receipt'] as const) {
    const rows = rowsOf(amounts, false, view)
    const told = rows.map(({ amount, label, name, saved }) => `${label ?? name} ${saved ? '-' : ''}${amount}`)
    expect(told.join(', ')).toBe(expected)
  }
})

// In the second row, 2240 - 800 - 250 - 196 = 994 was paid by other means; credit is added back
// and the same 250 given by Quorvo is taken off, so 994 stays. The order under way shows nothing
// because its sums aren't final, while type 5 shows its total before it is done.
test.each<[order: string, amounts: ReceivedTrade, expected: string]>([
  [
    'done, with all that there is',
    {
      state: 6,
      totalMerchandiseValue: 1000,
      amountDiscountedFromPromotions: 250,
      amountDiscountedFromMealDeals: 100,
      amountChargedToRecycleDeposit: 20,
      amountCharged: 770,
      tippingAmount: 100,
      credit: 150,
      amountChargedToQuorvo: 150,
      amountChargedToCustomer: 720,
      amountRefunded: 200,
    },
    'BOTTLE_DEPOSIT 20, PROMOTIONS -150, TIPPING_AMOUNT 100, LOYALTY_AND_CREDIT -150, TOTAL 720, REFUNDED -200',
  ],
  [
    'paid by company, campus card, credit and a card',
    {
      state: 6,
      totalMerchandiseValue: 2240,
      amountCharged: 2240,
      amountChargedToAllowance: 800,
      credit: 250,
      amountChargedToQuorvo: 250,
      amountChargedToCustomer: 196,
    },
    'ALLOWANCE -800, OTHER_PAYMENT_METHODS -994, LOYALTY_AND_CREDIT -250, TOTAL 196',
  ],
  [
    'under way',
    { state: 3, amountCharged: 500, amountChargedToQuorvo: 100, amountChargedToCustomer: 400 },
    '',
  ],
  ['for an office', { state: 3, type: 5, amountCharged: 500, amountChargedToCustomer: 500 }, 'TOTAL 500'],
])('a card among others tells in short what an order came to: %s', (_order, amounts, expected) => {
  const rows = rowsOf(amounts, false, 'card')
  expect(rows.map(({ amount, name, saved }) => `${name} ${saved ? '-' : ''}${amount}`).join(', ')).toBe(
    expected,
  )
  // Hidden prices empty a card altogether, deposits included.
  expect(rowsOf(amounts, true, 'card')).toEqual([])
})

test('an event that is paid once it is over still has its price to pay', () => {
  // Nothing is charged yet, so the unpaid flag makes the total 5300 - 1300 = 4000. Without it the
  // total would be 0, and the 4000 would show as paid by other means.
  const event = aTrade({ amountCharged: 5300, amountChargedToAllowance: 1300, amountChargedToCustomer: 0 })
  const rows = moneyRows(event, false, 'page', true)
  expect(rows.map(({ amount, name }) => `${name} ${amount}`)).toEqual([
    'SUBTOTAL 5300',
    'ALLOWANCE 1300',
    'TOTAL 4000',
  ])
})

test('without prices, the page tells of deposits only, and the receipt names what there was', () => {
  const order = {
    amountCharged: 1000,
    amountChargedToCustomer: 600,
    amountChargedToAllowance: 400,
    allowanceName: 'Team lunch',
    amountChargedToRecycleDeposit: 40,
  }
  const told = (view?: 'receipt') =>
    rowsOf(order, true, view).map(({ amount, label, name }) => `${label ?? name} ${amount}`)
  expect(told()).toEqual(['BOTTLE_DEPOSIT 40'])
  // The receipt keeps the names with null for the amount, but leaves out TOTAL, which says nothing
  // without one. Deposits keep their amount in both views.
  expect(told('receipt')).toEqual(['BOTTLE_DEPOSIT 40', 'SUBTOTAL null', 'Team lunch null'])
})

test('only schemes that the customer holds and the order added to are told', () => {
  const award = (id: number, pointsGained: number) => ({ id, pointsGained, rewardsGained: 0 })
  const awarded = (...awards: ReturnType<typeof award>[]) => ({ concurrentLoyaltyPointsAwarded: awards })
  const tradeItems = [
    line(1, 1, 'Tea', awarded(award(5, 1), award(6, 1))),
    line(2, 1, 'Tea', awarded(award(5, 2))),
  ]
  // Scheme 4 is held but gained nothing, and scheme 6 gained a point but isn't held. Scheme 5 adds
  // up over both lines: 1 + 2 = 3.
  const gained = loyaltyGained({ tradeItems }, [{ concurrentLoyaltyId: 4 }, { concurrentLoyaltyId: 5 }])
  expect(gained).toEqual([{ concurrentLoyaltyId: 5, pointsGained: 3, rewardsGained: 0 }])
})
