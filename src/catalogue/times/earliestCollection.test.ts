/*
 * Runs one table of cases through calculateEarliestCollectionTime, each naming only what differs
 * from a plain order at 9:00 on a day with two periods. The test body fills in the rest, splits
 * the weekly periods into single days and compares the resulting moment. Rows without a day name
 * play on a Monday, which is why "tomorrow" is expected on Tuesday.
 */
import { expect, it } from 'vitest'
import { aStore, at, daily, open } from '../../../testing/times'
import type { OpeningPeriod } from '../records/store'
import type { ReceivedStore } from '../stores/normaliseStore'
import {
  basketTimes,
  calculateEarliestCollectionTime,
  checkoutTimes,
  expressTimes,
  menuTimes,
  type CollectionRequest,
  type Orderer,
  type TimeProfile,
} from './earliestCollection'
import { splitByDay } from './dayPeriods'

/**
 * The break from 10:00 to 12:00 lets a row tell a move to the next period from a move to the next
 * day.
 */
const twoPeriods = daily('8:00-10:00', '12:00-14:00')
const minutes = (count: number) => ({ preparationTime: count * 60_000 })
/**
 * The limit is minute 660, so 10:59 (659) is still before it and 11:30 (690) is past it.
 */
const cutOff = { dailyOrderCutOffHour: 11 }
/**
 * Sets the profile as well as the orderer, so a row that wants other rules must put its own
 * profile after the spread, as the express row does. The till basket below sets no profile and
 * falls back to menuTimes unless the row names one.
 */
const atKiosk = { profile: basketTimes, orderer: { isKioskTablet: true } }
const tillBasket = { orderer: { isTillBasket: true } }

/**
 * Whatever a row leaves out takes the default in the test's parameters. An expected null means
 * that no time can be offered, which differs from a later day.
 */
interface Row {
  now?: Date
  store?: ReceivedStore
  periods?: OpeningPeriod[]
  request?: Partial<CollectionRequest>
  orderer?: Partial<Orderer>
  profile?: TimeProfile
  expected: Date | null
}

/**
 * The row for open days ahead needs these both in the store, where closed days are skipped, and as
 * the periods searched. From Friday, two open days lead over Monday to Tuesday, four calendar days
 * on.
 */
const weekdays = [1, 2, 3, 4, 5].map((day) => open('8:00-18:00', day))
const inTwoDays = { minOrderDaysInAdvance: 2 }

// In the last-call row the order is ready at 10:15, after the period ends at 10:00, so the end
// itself is the answer; without the store's setting, the search moves on to 12:00. The row with
// startMinute -1 guards the cut at midnight: a negative start would send the search back to the
// day before, again and again.
it.each<[string, Row]>([
  ['now, in a period', { expected: at('9:00') }],
  ['the next period, in a break', { now: at('11:00'), expected: at('12:00') }],
  ['tomorrow, after the last period', { now: at('15:00'), expected: at('8:00', 'Tue') }],
  [
    'tomorrow, where periods begin before midnight',
    {
      now: at('15:00'),
      periods: daily('0:00-10:00').map((period) => ({ ...period, startMinute: -1 })),
      expected: at('0:00', 'Tue'),
    },
  ],
  ['after the preparation, on a step', { request: { ...minutes(12), step: 15 }, expected: at('9:15') }],
  ['tomorrow after the cut-off', { now: at('11:30'), store: cutOff, expected: at('8:00', 'Tue') }],
  ['today before the cut-off', { now: at('10:59'), store: cutOff, expected: at('12:00') }],
  [
    'tomorrow after the cut-off, where only the older limit is set',
    {
      now: at('11:30'),
      store: { ...cutOff, maxOrderDaysInAdvance: 0, orderDaysInAdvance: 3 },
      expected: at('8:00', 'Tue'),
    },
  ],
  ['days ahead', { store: inTwoDays, expected: at('8:00', 'Wed') }],
  [
    'open days ahead',
    {
      now: at('9:00', 'Fri'),
      store: { ...inTwoDays, openingPeriods: weekdays, orderDaysInAdvanceSkipClosed: true },
      periods: weekdays,
      expected: at('8:00', 'Tue', 1),
    },
  ],
  [
    'at once for the basket of a till',
    { store: inTwoDays, orderer: { isTillBasket: true }, expected: at('9:00') },
  ],
  [
    'at once for staff',
    {
      store: inTwoDays,
      orderer: { isDashboardRole: true },
      request: minutes(30),
      expected: at('9:00'),
    },
  ],
  [
    'the last call of a period',
    {
      now: at('9:45'),
      store: { closeTimeIncludesPrepTime: true },
      request: minutes(30),
      expected: at('10:00'),
    },
  ],
  ['no last call elsewhere', { now: at('9:45'), request: minutes(30), expected: at('12:00') }],
  ['the asked time', { request: { date: at('13:00', 'Wed') }, expected: at('13:00', 'Wed') }],
  [
    'the next day for a time after service',
    { request: { date: at('18:00', 'Wed') }, expected: at('8:00', 'Thu') },
  ],
  ['the end of service for guests who come by', { request: { orderType: 9 }, expected: at('14:00') }],
  ['the next day that is open', { periods: [open('9:00-10:00', 5)], expected: at('9:00', 'Fri') }],
  ['the locked day', { request: { lockedDay: at('0:00', 'Thu') }, expected: at('8:00', 'Thu') }],
  [
    'nothing once the locked day is over',
    { now: at('15:00'), request: { lockedDay: at('0:00') }, expected: null },
  ],
  ['nothing where nothing is open', { periods: [], expected: null }],
  [
    'nothing where the store takes no orders ahead',
    { store: { maxOrderDaysInAdvance: undefined }, expected: null },
  ],
  ['for a kiosk the next period of today', { ...atKiosk, now: at('11:00'), expected: at('12:00') }],
  ['nothing for a kiosk after the last period', { ...atKiosk, now: at('15:00'), expected: null }],
  ['nothing for a kiosk after the cut-off', { ...atKiosk, now: at('11:30'), store: cutOff, expected: null }],
  ['the next day for other baskets', { profile: basketTimes, now: at('15:00'), expected: at('8:00', 'Tue') }],
  [
    'nothing after the cut-off for the basket of a till',
    { ...tillBasket, profile: checkoutTimes, now: at('11:30'), store: cutOff, expected: null },
  ],
  [
    'the next day in express orders of a kiosk',
    { ...atKiosk, profile: expressTimes, now: at('15:00'), expected: at('8:00', 'Tue') },
  ],
  [
    'days ahead in express orders, even for the basket of a till',
    { ...tillBasket, profile: expressTimes, store: inTwoDays, expected: at('8:00', 'Wed') },
  ],
])(
  '%s',
  (_, { now = at('9:00'), store, periods = twoPeriods, request, orderer, profile = menuTimes, expected }) => {
    // The request is spread last, so a row can add a date, a locked day or a preparation time.
    const asked = { store: aStore(store), periods: splitByDay(periods), ...request }
    // All flags start as false, so a rule for a special case applies only where the row asks for
    // it.
    const present = { isDashboardRole: false, isKioskTablet: false, isTillBasket: false, ...orderer }
    // Dates are distinct objects, so they must be compared by value; toBe would fail even for
    // equal moments.
    expect(calculateEarliestCollectionTime(asked, { now, orderer: present, profile })).toEqual(expected)
  },
)
