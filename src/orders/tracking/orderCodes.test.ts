/*
 * Checks when the staff's code is drawn anew, stays or is missing, and which orders get a code for
 * the till.
 */
import { expect, test } from 'vitest'
import type { Trade } from '../records/trade'
import { nextStaffCode, codeForTill } from './orderCodes'

const order = (more: object, store: object = { showOrderQrCode: true }) =>
  ({ id: 4104, firestoreId: 'live-7', type: 7, state: 3, store, ...more }) as unknown as Trade

// Each row gives the fields that differ from `order`, the code that shows already, and the code
// expected at time 99.
test.each([
  ['ready', { state: 6 }, '', '4104_live-7_99'],
  ['accepted, again', {}, '4104_live-7_12', '4104_live-7_99'],
  ['without a document of its own', { firestoreId: null }, '', '4104_4104_99'],
  ['not accepted yet', { state: 1 }, '', ''],
  ['waiting for the customer', { type: 9, state: 14 }, '', ''],
  ['begun when the customer came', { type: 9 }, '', '4104_live-7_99'],
  ['the same, done', { type: 9, state: 6 }, '4104_live-7_12', '4104_live-7_12'],
] as const)('the staff’s code of an order that is %s', (_how, more, before, code) => {
  expect(nextStaffCode(order(more), before, 99)).toBe(code)
  // A store without the flag empties the code, even one that shows already.
  expect(nextStaffCode(order(more, {}), before, 99)).toBe('')
})

test('only purchases at some caterers show a code for the till', () => {
  // Type 7 fails on its type, the last order on its store.
  const codes = [3, 7].map((type) => codeForTill(order({ type }, { osteraTag: true })))
  expect([...codes, codeForTill(order({ type: 3 }))]).toEqual(['D4104', '', ''])
})
