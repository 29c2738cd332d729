import { expect, test } from 'vitest'
import { at } from '../../../testing/times'
import { aTrade, delivery } from '../../../testing/orders'
import type { ReceivedTrade } from '../tracking/completeTrade'
import { readyAt } from '../tracking/readyAt'
import { getBanner, noBanner } from './banner'

const AT = 'COLLECT_AT__DATE__FROM__LOCATION_'
const BY = 'COLLECT_BY__DATE__FROM__LOCATION_'
const WAITING = 'WAITING_FOR_THE_STORE_TO_ACCEPT_YOUR_ORDER'
const HERE = 'WAITING_FOR_YOU_TO_CONFIRM_YOU_ARE_HERE'
const UNSUCCESSFUL = 'ORDER_UNSUCCESSFUL'

const time = (text: string, day?: 'Mon' | 'Tue') => at(text, day).getTime()
const show = (order: ReceivedTrade, now = '12:30') =>
  getBanner(
    aTrade({ requestedCompletionTime: time('13:00'), actualCompletionTime: time('12:25'), ...order }),
    time(now),
    (key) => key,
  )

test.each<[ReceivedTrade, string, string, number, boolean]>([
  [{ type: 0 }, 'YOUR_ORDER_IS_BEING_PREPARED', AT, 1, false],
  [{ type: 0, state: 6 }, 'YOUR_ORDER_IS_PREPARED', AT, 2, true],
  [{ type: 0, state: 0 }, WAITING, AT, 0, false],
  [{ type: 0, state: 2 }, WAITING, AT, 0, false],
  [{ type: 0, state: 10 }, UNSUCCESSFUL, '', -1, true],
  [{ type: 0, state: 14 }, UNSUCCESSFUL, '', -1, true],
  [{ type: 2, state: 1 }, WAITING, '', 0, false],
  [{ type: 2, state: 11 }, WAITING, '', 0, false],
  [{ type: 2 }, 'YOUR_ORDER_HAS_BEEN_ACCEPTED', '', 1, false],
  [{ type: 2, state: 6 }, 'YOUR_ORDER_HAS_BEEN_PREPARED', '', 1, false],
  [delivery('Kiwi', null, 4), 'YOUR_ORDER_IS_ON_THE_WAY', '', 1, false],
  [delivery('Kiwi', null, 6), 'YOUR_ORDER_HAS_ARRIVED', '', 2, false],
  [delivery('Kiwi', null, 7), 'YOUR_ORDER_HAS_BEEN_DELIVERED', '', 2, true],
  [delivery('Kiwi', null, 8), 'YOUR_ORDER_COULD_NOT_BE_DELIVERED', '', -1, true],
  [{ type: 3, state: 1 }, WAITING, AT, 0, false],
  [{ type: 3, state: 6 }, 'ORDER_COMPLETE', AT, 2, true],
  [{ type: 7, state: 1 }, WAITING, AT, 0, false],
  [{ type: 7, state: 1, realTime: false }, 'YOUR_ORDER_IS_BEING_PREPARED', AT, 1, false],
  [{ type: 7, state: 14 }, HERE, AT, 2, false],
  [{ type: 4, state: 6 }, 'YOUR_ORDER_HAS_BEEN_PREPARED', AT, 2, true],
  [{ type: 9, state: 1 }, 'ORDER_PREPARED_UPON_YOUR_ARRIVAL', BY, 2, false],
  [{ type: 9, state: 14 }, HERE, BY, 2, false],
  [{ type: 9, state: 6 }, 'YOUR_ORDER_HAS_BEEN_PREPARED', '', 2, true],
  [{ type: 9, state: 10 }, UNSUCCESSFUL, '', -1, true],
  [{ type: 1, state: 7 }, 'ORDER_CANCELLED', '', -1, true],
  [{ type: 2, state: 5 }, 'ITEM_OUT_OF_STOCK', '', -1, true],
  [{ type: 7, state: 8 }, 'ORDER_NOT_ACCEPTED_IN_TIME', '', -1, true],
  [{ type: 5, state: 13 }, 'PAYMENT_AUTHENTICATION_FAILED', '', -1, true],
])('%j says %s', (order, message, dateLocationMessage, marker, orderCompleted) => {
  expect(show(order)).toMatchObject({ id: 1, message, dateLocationMessage, marker, orderCompleted })
})

test.each([1, 5, 6, 8, 12])('an order of type %i says nothing while all goes well', (type) => {
  expect(show({ type })).toBe(noBanner)
})

test.each([
  [2, 'YOUR_ORDER_HAS_BEEN_ACCEPTED'],
  [3, 'YOUR_ORDER_IS_BEING_PREPARED'],
  [4, 'YOUR_ORDER_IS_BEING_PREPARED'],
  [7, 'YOUR_ORDER_IS_BEING_PREPARED'],
])('an order of type %i counts down for its last two hours, and tells its time before', (type, message) => {
  const order = { type, requestedCompletionTime: time('15:00') }
  expect(show(order, '12:59')).toMatchObject({
    message: 'YOUR_ORDER_HAS_BEEN_ACCEPTED',
    dateLocationMessage: type === 2 ? 'ARRIVING_AT__DATE__AT__LOCATION_' : AT,
    marker: 2,
    orderCompleted: false,
  })
  expect(show(order, '13:01')).toMatchObject({ message, marker: 1 })
})

test('an order leaves 10 minutes after it was done, or 30 after it should have been', () => {
  expect(show({ state: 6 }, '12:35').id).toBe(1)
  expect(show({ state: 6 }, '12:36')).toBe(noBanner)
  expect(show({}, '13:30').id).toBe(1)
  expect(show({}, '13:31')).toBe(noBanner)
  expect(show({ requestedCompletionTime: null }, '23:00').id).toBe(1)
})

test('today needs no date', () => {
  expect(show({}).soon).toBe(true)
  expect(show({ requestedCompletionTime: time('0:10', 'Tue') }).soon).toBe(false)
})

test.each<[ReceivedTrade, string]>([
  [{ type: 7 }, 'COMMUNITY_COLLECTION_POINT'],
  [{ type: 7, store: { id: 11, meetingRooms: [], collectionPointName: 'Coffee bar' } }, 'Coffee bar'],
  [{ type: 9, redSpotReservation: { lockerName: 'L4' }, tradeAddress: 'Quay 1' }, 'L4'],
  [{ type: 4, tableName: 'Table 3', redSpotReservation: { openedSlot: 'B' } }, 'Table 3'],
  [{ type: 0, tableName: 'Table 3' }, 'Table 3'],
  [{ type: 3, state: 6, store: { id: 15, meetingRooms: [], collectionPointName: 'Shelves' } }, 'Shelves'],
  [{ type: 2, tradeAddress: 'Quay 1', meetingRoom: { id: 1, name: 'Foyer' } }, 'Foyer'],
])('%j is collected at %s', (order, location) => {
  expect(show(order).location).toBe(location)
})

test('an order that is done can be had from then on, unless its store keeps it until its time', () => {
  const order = { storeId: 5, type: 7, state: 6, tradeAddress: 'Berth 12' }
  expect(show(order)).toMatchObject({
    expectedTime: time('12:25'),
    dateLocationMessage: 'ARRIVING_AT__DATE__AT__LOCATION_',
  })
  const done = aTrade({ ...order, actualCompletionTime: 1, requestedCompletionTime: 2 })
  expect([readyAt(done), readyAt(done, [5]), readyAt(aTrade())]).toEqual([1, 2, 0])
})
