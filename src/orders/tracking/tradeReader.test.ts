/*
 * Feeds the reader damaged orders and checks what is left of them.
 */
import { expect, test } from 'vitest'
import { tradeReader } from './tradeReader'

test('what people have ordered shows, whatever the backend has lost of it', () => {
  // Holds values of the wrong type, nulls within lists and half a position.
  const order = tradeReader.read({
    id: 7,
    tradeItems: [{ id: 1, description: '1 Soup', menuItemLevelId: null, quantity: null, price: null }, null],
    mealDeals: [{ id: 2, name: 'Lunch', price: null, items: null }],
    amountRefunded: '150',
    amountRefundedToRecycleDeposit: {},
    lockerInfo: { pickingCode: 4417, lockerDataArray: [null, { penguinLockerId: 3, tradeItemId: '1' }] },
    deliveryDestination: { latitude: null, longitude: -2.6 },
  })
  // Quantity falls back to 1 and prices to 0. The destination goes entirely, since one coordinate
  // is no position.
  expect(order).toEqual({
    id: 7,
    tradeItems: [{ id: 1, description: '1 Soup', menuItemLevelId: 0, quantity: 1, price: 0 }],
    mealDeals: [{ id: 2, name: 'Lunch', price: 0, items: [] }],
    amountRefunded: 150,
    lockerInfo: { pickingCode: '4417', lockerDataArray: [{ penguinLockerId: '3', tradeItemId: 1 }] },
  })
  // An unreadable list goes, but the record around it stays.
  expect(tradeReader.read({ id: 7, lockerInfo: { lockerDataArray: 5 } })).toEqual({ id: 7, lockerInfo: {} })
})
