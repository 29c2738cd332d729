/*
 * Checks what `getOrderStatus` tells of an order: sign, titles, info and robot. The first table
 * covers signs across states and order types, and the tests after it take up couriers, orders
 * without a time, and titles.
 */
import { expect, test } from 'vitest'
import { aTrade, delivery } from '../../../testing/orders'
import type { ReceivedTrade } from './completeTrade'
import { getOrderStatus } from './orderStatus'

/**
 * The position here is the position in the expected strings below, so a state added here lengthens
 * every one of them.
 */
const states = [0, 1, 3, 5, 6, 7, 8, 10, 13, 14]
const signs = { countdown: 'O', done: '+', failed: 'x', time: 't', waiting: '.' }
const DAY = 86_400_000
const soon = { requestedCompletionTime: 1 }

/** One sign for each of `states`; a blank for none. */
const signsOf = (order: ReceivedTrade) =>
  states
    .map((state) => getOrderStatus(aTrade({ ...soon, ...order, state })).sign)
    .map((sign) => (sign ? signs[sign] : ' '))
    .join('')

// For type 7, '..Ox+xxxx+' reads: waiting in states 0 and 1, countdown in 3, failed in 5, done in
// 6, failed in 7 to 13, done in 14. In the last row the time is a day ahead, beyond `LONG_AHEAD`,
// so a delivery at stage 0 is done instead of waiting.
test.each([
  ['..Ox+xxxx+', [{ type: 7 }, { type: 4 }, { type: 0 }]],
  ['..+x+xxxx.', [{ type: 3 }, { type: 8 }]],
  ['.. x+xxxx+', [{ type: 7, requestedCompletionTime: null }]],
  ['+++x+xxxx+', [{ type: 7, realTime: false }, { type: 9 }]],
  ['tt x+xxxx ', [{ type: 5 }]],
  ['   x xxxx ', [{ type: 6 }]],
  ['...x+xxxx.', [{ type: 2 }, { type: 2, realTime: false }]],
  ['+++x+xxxx.', [{ type: 2, realTime: false, submitTime: 1, requestedCompletionTime: DAY }]],
])('signs by state: %s', (expected, orders) => {
  for (const order of orders) expect(signsOf(order), JSON.stringify(order)).toBe(expected)
})

const riding = (provider: string, more = {}) =>
  aTrade({ ...soon, state: 6, ...delivery(provider, 6, 4, more) })

test.each([
  ['one that says when it comes', riding('Stuart', { stuartEtaToDestination: 1 }), 'countdown', ''],
  ['one that doesn’t', riding('Stuart'), 'waiting', ''],
  ['a robot', riding('Kiwi', { driver: { name: 'Robo 7' }, dropoffEta: 1 }), 'countdown', 'Robo 7'],
])('a courier on the way, %s', (_courier, trade, sign, robot) => {
  const status = getOrderStatus(trade)
  expect(status).toMatchObject({ sign, robot, stageNum: 2, titles: ['YOUR_ORDER_IS_ON_THE_WAY'] })
  // A robot ride drops the info and gives the name instead.
  expect(status.info).toHaveLength(robot ? 0 : 1)
})

test('nobody counts the minutes until a courier comes who is at the door', () => {
  // `dropoffEta` is set, yet the delivery rule returns done before it asks for the arrival.
  const order = { ...soon, state: 6, ...delivery('Kiwi', null, 6, { dropoffEta: 1 }) }
  expect(getOrderStatus(aTrade(order))).toMatchObject({ sign: 'done', titles: ['YOUR_ORDER_HAS_ARRIVED'] })
})

test('an order without a time doesn’t name one', () => {
  // The first order loses its info because that would name a time; type 0 has no time either, but
  // its info names none.
  const infos = [{}, soon, { type: 0 }].map((order) => getOrderStatus(aTrade(order)).info.length)
  expect(infos).toEqual([0, 1, 1])
})

// A cancelled delivery puts ORDER_UNSUCCESSFUL first and adds the state's own title if there is
// one: state 7 has one, state 3 doesn't.
test.each([
  [{ state: 1 }, ['WAITING_FOR_THE_STORE_TO_ACCEPT_YOUR_ORDER']],
  [{ state: 3 }, ['YOUR_ORDER_HAS_BEEN_ACCEPTED']],
  [{ state: 8, type: 5 }, ['ORDER_NOT_ACCEPTED_IN_TIME']],
  [{ state: 14 }, ['_STORE_REQUIRES_PRESENCE_BEFORE_PREPARING_ORDER_NOTIFY_YOU_ARE_HERE']],
  [{ state: 7, type: 2 }, ['ORDER_UNSUCCESSFUL', 'ORDER_CANCELLED']],
  [{ state: 3, ...delivery('Stuart', 4) }, ['ORDER_UNSUCCESSFUL']],
])('titles of %o', (order, titles) => {
  expect(getOrderStatus(aTrade(order)).titles).toEqual(titles)
})
