/*
 * Checks where the way back from a store leads, and which notice a store gets when its menu opens.
 * Both are plain functions, so each row is just input and expected result.
 */
import { describe, expect, it } from 'vitest'
import { aStore } from '../../../testing/times'
import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { Store } from '../../catalogue/records/store'
import { backFromStore } from './backFromStore'
import { statusNotice } from './storeNotices'

const { delivery, hospitality, orderAhead } = ORDER_TYPE

// In the third row only one of the two stores has hospitality, so there was no choice. The last
// three rows have one store each, whose own settings are enough to lead to the list.
it.each<[string, number, Partial<Store>[], string]>([
  ['one store', orderAhead, [{ hasOfficeCollection: true }], 'app.before-home'],
  ['several', orderAhead, [{ hasOfficeCollection: true }, { hasOfficeCollection: true }], 'app.home'],
  [
    'one for events among others',
    hospitality,
    [{ hasHospitality: true }, { hasOfficeCollection: true }],
    'app.before-home',
  ],
  [
    'one with a card for each place',
    hospitality,
    [{ hasHospitality: true, splitCollectionPoint: true }],
    'app.home',
  ],
  ['one that is only for scanning', orderAhead, [{ hasScanAndGo: true }], 'app.home'],
  ['one with an entry of its own', hospitality, [{ selectionRequiredCheckout: true }], 'app.home'],
])('back from %s leads to where there was something to choose', (_, orderType, stores, expected) => {
  expect(
    backFromStore(
      stores.map((store) => aStore(store)),
      orderType,
    ),
  ).toBe(expected)
})

describe('what is said of a store', () => {
  // Order type 0 in the rows below stands for people who want their order now. The row for
  // delivery needs `aStore()` to give a store without it.
  const open = { open: true, comingSoon: false }
  const closed = { open: false, comingSoon: false }
  it.each([
    ['nothing without a status', null, 0, undefined],
    ['that it comes', { open: true, comingSoon: true }, 0, 'WILL_SOON_BE_LIVE'],
    ['that it is closed, to those who want it now', closed, 0, 'STORE_CLOSED'],
    ['nothing to those who order ahead', closed, orderAhead, undefined],
    ['that it brings nothing', open, delivery, 'DELIVERY_NOT_POSSIBLE'],
    ['nothing where all is well', open, 0, undefined],
  ])('%s', (_, status, orderType, title) => {
    // Where there is no notice the function gives null, which `?.` turns into the undefined of the
    // rows.
    expect(statusNotice(status, aStore(), orderType)?.title).toBe(title)
  })
})
