/*
 * Checks the stage that an order shows, whether it is worth following and when its driver is on
 * the map. The first table runs whole groups of order types through `states`, the second lets
 * couriers override the kitchen, and the last two tests look at the end of an order and at the
 * map. Orders come from `aTrade` and `delivery`, so a case names only what matters to it.
 */
import { describe, expect, test } from 'vitest'
import { aTrade, delivery } from '../../../testing/orders'
import type { ReceivedTrade } from './completeTrade'
import { getDriverOnMap } from './couriers'
import { getStage, isOrderActive } from './stage'

/**
 * The position in this list is the position in the expected strings: the seventh sign belongs to
 * state 6, the last to state 14.
 */
const states = [0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 13, 14]
/** One sign for each of `states`: `-` not reached, then the stage. */
const reached = (order: ReceivedTrade) =>
  states
    .map((state) => getStage(aTrade({ ...order, state })).stageNum)
    .map((stage) => (stage < 0 ? '-' : stage))
    .join('')

// Orders in one row must agree in every state. Leaving `realTime` out differs from passing
// undefined: `{ type: 2 }` isn't accepted in states 0 to 2, while an explicit undefined shows
// stage 0 there. Type 12 has no rule and so reaches no stage.
test.each([
  ['---00-1--0---', [{ type: 0 }, { type: 1 }, { type: 3 }, { type: 8 }, { type: 4 }, { type: 7 }]],
  ['00000-1--0---', [{ type: 7, realTime: false }, { type: 4, realTime: null }, { type: 9 }]],
  ['00000-1--0--0', [{ type: 5 }, { type: 6 }]],
  ['---00-1--0---', [{ type: 2 }, { type: 2, realTime: null }]],
  [
    '00000-1--0---',
    [
      { type: 2, realTime: false },
      { type: 2, realTime: undefined },
    ],
  ],
  ['-------------', [{ type: 12 }]],
])('stages by state: %s', (expected, orders) => {
  // The message tells which order of the row failed. JSON drops undefined values, so `{ type: 2,
  // realTime: undefined }` reads as `{"type":2}` there.
  for (const order of orders) expect(reached(order), JSON.stringify(order)).toBe(expected)
})

describe('a courier moves the stage of an accepted order', () => {
  // A cancelled delivery has no stage, whatever it had reached before; the notice differs by
  // courier.
  const cancelled = (notice?: string) => [-1, true, notice]
  // `constructor` is a name that every plain object inherits, so it must count as an unknown
  // courier and leave the kitchen's stage 0. The last three rows set the order against a courier
  // at stage 3: the courier wins in state 1 with `realTime` false, waiting for the store wins with
  // null, and a failed order is cancelled regardless.
  test.each([
    [delivery('Stuart', 6, 3), [0, false]],
    [delivery('Stuart', 6, 4), [2, false]],
    [delivery('Stuart', 6, 6), [3, false]],
    [delivery('Stuart', 6, 7), [4, false]],
    [delivery('Stuart', 6), [0, false]],
    [delivery('Stuart', 7), [4, false]],
    [delivery('Stuart', 4), cancelled()],
    [delivery('StuartTwo', 4, 5), [3, false]],
    [delivery('StuartTwo', 5), [4, false]],
    [delivery('StuartTwo', 6), cancelled('cancelledByCourier')],
    [delivery('StuartTwo', 7), [0, false, 'onHold']],
    [delivery('StuartTwo', 8), cancelled('expired')],
    [delivery('Quiqup', null, 8), [0, false]],
    [delivery('Quiqup', null, 10), [2, false]],
    [delivery('Quiqup', null, 11), [3, false]],
    [delivery('Quiqup', null, 12), cancelled('cancelled')],
    [delivery('Quiqup', null, 13), [4, false]],
    [delivery('Quiqup', null, 14), cancelled('expired')],
    [delivery('Postmates', null, 3), [2, false]],
    [delivery('Postmates', null, 4), cancelled()],
    [delivery('Postmates', null, 5), [3, false]],
    [delivery('Postmates', null, 5, { complete: true }), [4, false]],
    [delivery('Kiwi', null, 5), [2, false]],
    [delivery('Kiwi', null, 6), [3, false]],
    [delivery('Kiwi', null, 7), [4, false]],
    [delivery('Kiwi', null, 8), cancelled()],
    [delivery('constructor', 4, 4), [0, false]],
    [{ ...delivery('Kiwi', null, 6), state: 1, realTime: false }, [3, false]],
    [{ ...delivery('Kiwi', null, 6), state: 1, realTime: null }, [-1, false]],
    [{ ...delivery('Kiwi', null, 6), state: 7 }, cancelled()],
  ])('%j', (order, [stageNum, deliveryCancelled, notice]) => {
    // `toEqual` takes an undefined `notice` for an absent one, so rows without a third value fit
    // both.
    expect(getStage(aTrade(order))).toEqual({ stageNum, deliveryCancelled, notice })
  })
})

test('an order is worth following while something can still happen', () => {
  expect(isOrderActive(null)).toBe(false)
  const active = (order: ReceivedTrade) =>
    states.filter((state) => isOrderActive(aTrade({ ...order, state })))
  // State 6 is done, which ends an order that isn't a delivery; the other states left out are
  // failures.
  expect(active({ type: 0 })).toEqual([0, 1, 2, 3, 4, 9, 14])

  // In state 6 the kitchen has finished, so the courier alone decides.
  const done = (order: ReceivedTrade) => isOrderActive(aTrade({ ...order, state: 6 }))
  // `Anybody` is no known courier, but its job has no progress yet, so something may still come.
  const going = [
    delivery('Stuart', 5, 0),
    delivery('Stuart', 6, 6),
    delivery('StuartTwo', 4, 0),
    delivery('StuartTwo', 7, 0),
    delivery('Quiqup', null, 11),
    delivery('Postmates', null, 5),
    delivery('Kiwi', null, 6),
    delivery('Anybody', 1),
  ]
  // With progress from an unknown courier no step can be told, and the order counts as over. A
  // `deliveryState` of 10 ends it before the courier is asked.
  const over = [
    { type: 2 },
    delivery('Stuart', 6, 7),
    delivery('StuartTwo', 8, 0),
    delivery('Quiqup', null, 13),
    delivery('Postmates', null, 5, { complete: true }),
    delivery('Kiwi', null, 9),
    delivery('Anybody', 1, 1),
    { ...delivery('Kiwi', null, 1), deliveryState: 10 },
  ]
  for (const order of going) expect(done(order), JSON.stringify(order)).toBe(true)
  for (const order of over) expect(done(order), JSON.stringify(order)).toBe(false)
})

test('the driver is on the map only while carrying the order', () => {
  // `more` is spread last so that a case can replace the driver.
  const shown = (provider: string, state: number | null, at: number, more = {}) =>
    getDriverOnMap(aTrade(delivery(provider, state, at, { driver: { latitude: 51.4 }, ...more }))) !== null
  // Both numbers count for Stuart: changing either one takes the driver off the map.
  expect([shown('Stuart', 6, 4), shown('Stuart', 6, 3), shown('Stuart', 5, 4)]).toEqual([true, false, false])
  expect([shown('StuartTwo', 4, 4), shown('StuartTwo', 6, 4)]).toEqual([true, false])
  expect([shown('Quiqup', null, 9), shown('Quiqup', null, 8)]).toEqual([true, false])
  expect([shown('Postmates', null, 5), shown('Postmates', null, 5, { complete: true })]).toEqual([
    true,
    false,
  ])
  expect([shown('Kiwi', null, 1), shown('Kiwi', null, 0)]).toEqual([true, false])
  // A driver without a position can't be drawn, even at a step that shows one.
  expect(shown('Kiwi', null, 1, { driver: { name: 'K2' } })).toBe(false)
})
