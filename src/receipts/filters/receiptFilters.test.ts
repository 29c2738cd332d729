/*
 * Checks the rules behind the receipt filters without a backend: which orders pass, what choices
 * they offer, which have a receipt, and how days become moments. Rows of the first table lay one
 * filter over `off`, so a failing row points to one rule.
 */
import { expect, test } from 'vitest'
import { aTrade } from '../../../testing/orders'
import type { ReceivedTrade } from '../../orders/tracking/completeTrade'
import { momentsOf, proposedDates } from './dateRange'
import { hasReceipt, passesReceiptFilters, receiptFilterChoices, type ReceiptFilters } from './receiptFilters'

/**
 * Amounts come in hundredths: 2350 is 23.5 on the scale of the filter.
 */
const amountOf = (trade: ReceivedTrade) => (trade.amountChargedToCustomer ?? 0) / 100
/**
 * Has no collection point, so it names no place until a row adds one.
 */
const line = { id: 1, menuItemLevelId: 1, description: '1 Tea', quantity: 1, price: 100 }
const off: ReceiptFilters = { orderMethod: '', outlets: [], minimumRating: 0, amounts: null }

// A missing rating and -1 both count as unrated and pass a minimum of 3.5. The bounds of an amount
// may be swapped and belong to the range: 20 to 5 lets both 20 and 5 through.
test.each<[filters: Partial<ReceiptFilters>, order: ReceivedTrade, passes: boolean]>([
  [{ orderMethod: '1' }, { type: 9 }, true],
  [{ orderMethod: '1' }, { type: 3 }, false],
  [{ orderMethod: '2' }, { type: 3 }, true],
  [{ orderMethod: '3' }, { type: 7 }, false],
  [{ outlets: ['Bar'] }, { meetingRoomsName: 'Bar' }, true],
  [{ outlets: ['Bar'] }, { tradeItems: [{ ...line, collectionPointName: 'Bar' }] }, true],
  [{ outlets: ['Bar'] }, { tradeItems: [line] }, false],
  [{ minimumRating: 3.5 }, { customerRating: 3 }, false],
  [{ minimumRating: 3.5 }, { customerRating: 4 }, true],
  [{ minimumRating: 3.5 }, {}, true],
  [{ minimumRating: 3.5 }, { customerRating: -1 }, true],
  [{ amounts: { lower: 20, upper: 5 } }, { amountChargedToCustomer: 2000 }, true],
  [{ amounts: { lower: 20, upper: 5 } }, { amountChargedToCustomer: 500 }, true],
  [{ amounts: { lower: 0, upper: 20 } }, { amountChargedToCustomer: 2350 }, false],
])('with %o, %o shows: %s', (filters, order, passes) => {
  expect(passesReceiptFilters(aTrade(order), { ...off, ...filters }, amountOf)).toBe(passes)
})

// The end is rounded up to a full ten: 23.5 becomes 30, while 20 stays 20.
test.each([
  [[], 0],
  [[500, 2000], 20],
  [[500, 1200, 2350], 30],
])('the scale of the amounts %o ends at %i', (amounts, most) => {
  const orders = amounts.map((amountChargedToCustomer) => aTrade({ amountChargedToCustomer }))
  expect(receiptFilterChoices(orders, amountOf).most).toBe(most)
})

// Methods keep the order of their table, so 'ORDER' leads although type 3 comes first here. Type 4
// belongs to no method and adds none. 'lounge' occurs twice and is listed once.
test('people filter by what there is', () => {
  const orders = [
    aTrade({ type: 3, meetingRoomsName: 'lounge' }),
    aTrade({ type: 9, meetingRoomsName: 'Bar', tradeItems: [{ ...line, collectionPointName: 'lounge' }] }),
    aTrade({ type: 4 }),
  ]
  const { orderMethods, outlets } = receiptFilterChoices(orders, amountOf)
  expect([orderMethods.map(({ text }) => text), outlets]).toEqual([
    ['ORDER', 'SCAN_AND_GO'],
    ['Bar', 'lounge'],
  ])
})

// In states 1 and 2 the type decides: 4 and 7 have a receipt, 2 and 9 don't. In state 3 type 2 has
// one too.
test.each([
  [{ state: 1, type: 2 }, false],
  [{ state: 2, type: 9 }, false],
  [{ state: 1, type: 4 }, true],
  [{ state: 2, type: 7 }, true],
  [{ state: 3, type: 2 }, true],
])('%o has a receipt: %s', (order, has) => {
  expect(hasReceipt(aTrade(order))).toBe(has)
})

test('dates count from the start of the first to the end of the last, whichever was chosen first', () => {
  // Months count from 0, so 4 is May, as in the strings below.
  const [from, to] = [new Date(2027, 4, 3), new Date(2027, 4, 12, 23, 59, 59, 999)]
  expect(momentsOf({ lower: '2027-05-12', upper: '2027-05-03' })).toEqual({
    fromDate: from.getTime(),
    toDate: to.getTime(),
  })
  expect(momentsOf(null)).toEqual({ fromDate: 0, toDate: 0 })
  // From 31 March, a month back would be 31 February; the day is cut to 28. Seven days on is 38
  // March, which `Date` carries over to 7 April.
  expect(proposedDates(new Date(2027, 2, 31, 12))).toEqual({ lower: '2027-02-28', upper: '2027-04-07' })
})
