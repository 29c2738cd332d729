/*
 * Checks which times and days are left for an order once the store, collection point, items and
 * meal deals have each had their say. One call yields two results: the invalid times, which a
 * picker greys out, and the valid windows. The first half reads the invalid times of a single
 * Monday, the second the dates of the windows over several days. Shared defaults describe an order
 * without limits of its own, so each case names just the facts that matter to it.
 */
import { describe, expect, it } from 'vitest'
import { aStore, at, daily, holiday, open } from '../../../testing/times'
import type { MealDeal } from '../records/promotions'
import { getDateString } from '../../foundation/values/time'
import type { MeetingRoom } from '../records/store'
import type { ReceivedStore } from '../stores/normaliseStore'
import { everyWeekday, generateInvalidTimes } from './invalidTimes'
import { ORDER_PLATFORM } from './orderPlatform'
import type { OrderingContext, TimedOrder } from './orderingPeriods'

/**
 * The first two take turns by week; the others are served on one weekday, Wednesday and a Sunday
 * written as 7. Id 9, used further down, is left out on purpose: an unknown subcategory sets no
 * limit.
 */
const subcategories = new Map([
  [1, { week: 1 }],
  [2, { week: 2 }],
  [3, { dayOfWeek: 3 }],
  [7, { dayOfWeek: 7 }],
])
/**
 * Both have the same hours, so that a difference in the outcome can come only from the id. In a
 * cart, deal 5 narrows the times and deal 1 doesn't.
 */
const deals = [
  { id: 1, monOpenHour: 9, monCloseHour: 10 },
  { id: 5, monOpenHour: 9, monCloseHour: 10 },
] as MealDeal[]

/**
 * Noon on Monday 4 January 2027, in the second of two menu weeks. Cases that count days or weeks
 * depend on this date.
 */
const context: OrderingContext = {
  now: at('12:00'),
  platform: ORDER_PLATFORM.phoneApp,
  isDashboardRole: false,
  mealDeals: deals,
  subcategory: (id) => subcategories.get(id),
  baseWeek: 2,
  totalWeeks: 2,
}

/** The invalid times as a person would say them, in the order of the days. */
function invalid(
  fields: ReceivedStore,
  order: Partial<TimedOrder> = {},
  changes: Partial<OrderingContext> = {},
) {
  const asked = {
    collectionPoint: null,
    lines: [],
    orderType: 7,
    preparationTime: 0,
    step: 15,
    mealDealIds: [],
    ...order,
  }
  // The limit of 0 days keeps the outcome to today. It comes before the fields, so a case can
  // still replace it.
  const [times] = generateInvalidTimes(
    { store: aStore({ maxOrderDaysInAdvance: 0, ...fields }), ...asked },
    { ...context, ...changes },
  )
  // A string stands for a whole day, as a date or a weekday; a range within today is an object
  // with a start and an end.
  return times.map((time) => (typeof time === 'string' ? time : `${time.start}-${time.end}`))
}

// The end of a period can still be chosen, so grey begins one step later: after 17:00 it is 17:15
// with steps of 15 and 17:05 with steps of 5. An end at 16:58 allows 16:55 last, and grey begins
// at 17:00.
describe('the times that a picker greys out today, a Monday', () => {
  const nineToFive = { openingPeriods: daily('9:00-17:00') }
  const onlyNineToTen = ['00:00-08:59', '10:15-23:59']
  const point = (hours: Partial<MeetingRoom>): Partial<TimedOrder> => ({
    collectionPoint: { id: 3, name: 'Gate', ...hours },
  })
  // Subcategory 9 has no limits, so the given times decide alone. A `trueSubcategoryId` among them
  // goes before it.
  const item = (times: object): Partial<TimedOrder> => ({
    lines: [{ menuItem: { menuSubcategoryId: 9, ...times } }],
  })

  // It is noon, yet the morning hours are not greyed: these ranges follow from opening hours, not
  // from the time gone by. A day with nothing left appears as its date, without ranges. Items of
  // two different menu weeks can never be served together, which rules out all weekdays instead of
  // one date.
  it.each<[string, ReceivedStore, Partial<TimedOrder>, string[]]>([
    ['one period', nineToFive, { step: 5 }, ['00:00-08:59', '17:05-23:59']],
    [
      'two periods',
      { openingPeriods: daily('8:00-10:00', '12:00-14:00') },
      {},
      ['00:00-07:59', '10:15-11:59', '14:15-23:59'],
    ],
    [
      'an end between two steps',
      { openingPeriods: daily('9:00-16:58') },
      { step: 5 },
      ['00:00-08:59', '17:00-23:59'],
    ],
    [
      'a period inside a longer one',
      { openingPeriods: daily('8:00-18:00', '9:00-10:00') },
      {},
      ['00:00-07:59', '18:15-23:59'],
    ],
    ['the end of a night period', { openingPeriods: [open('22:00-2:00', 0, 1)] }, {}, ['02:15-23:59']],
    ['older hours', { monOpenHour: 9, monCloseHour: 10 }, {}, onlyNineToTen],
    ['older hours of another day', { tueOpenHour: 9, tueCloseHour: 10 }, {}, ['2027-01-04']],
    ['always open', { monAlwaysOpen: true }, {}, []],
    [
      'hours of the order type',
      { ...nineToFive, typedOpeningPeriods: { 4: daily('9:00-10:00') } },
      { orderType: 4 },
      onlyNineToTen,
    ],
    [
      'hours of another order type',
      { ...nineToFive, typedOpeningPeriods: { 4: daily('9:00-10:00') } },
      {},
      ['00:00-08:59', '17:15-23:59'],
    ],
    [
      'a period of another date',
      { openingPeriods: [{ ...open('9:00-17:00', 1), date: '2027-01-11' }] },
      {},
      ['2027-01-04'],
    ],
    ['a closed holiday', { ...nineToFive, holidays: [holiday('2027-01-04 0:00-0:00')] }, {}, ['2027-01-04']],
    ['a short holiday', { ...nineToFive, holidays: [holiday('2027-01-04 9:00-10:00')] }, {}, onlyNineToTen],
    [
      'a collection point with hours',
      nineToFive,
      point({ openHour: 11, closeHour: 13 }),
      ['00:00-10:59', '13:15-23:59'],
    ],
    [
      'a collection point that only opens later',
      nineToFive,
      point({ openHour: 11 }),
      ['00:00-10:59', '17:15-23:59'],
    ],
    ['a collection point without hours', nineToFive, point({}), ['00:00-08:59', '17:15-23:59']],
    ['an item with hours', nineToFive, item({ openHour: 9, closeHour: 10 }), onlyNineToTen],
    [
      'an item for any time',
      nineToFive,
      item({ openHour: 9, closeHour: 10, bypassTimeResOnMobile: true }),
      ['00:00-08:59', '17:15-23:59'],
    ],
    ['an item of another weekday', nineToFive, item({ trueSubcategoryId: 3 }), ['2027-01-04']],
    ['a meal deal with hours', nineToFive, { mealDealIds: [5] }, onlyNineToTen],
    ['a meal deal in the cart', nineToFive, { lines: [{ mealDealId: 5 }] }, onlyNineToTen],
    [
      'a deal that the server formed',
      nineToFive,
      { lines: [{ mealDealId: 1 }] },
      ['00:00-08:59', '17:15-23:59'],
    ],
    [
      'items of two menu weeks',
      nineToFive,
      { lines: [1, 2].map((id) => ({ menuItem: { menuSubcategoryId: id } })) },
      [...everyWeekday],
    ],
  ])('%s', (_, store, order, expected) => {
    expect(invalid(store, order)).toEqual(expected)
  })

  // 8:00 plus 20 minutes is 8:20, and the next step of 15 is 8:30, so grey ends at 08:29. 23:00
  // plus 90 minutes falls on the next day, which leaves nothing of the period. For staff the start
  // doesn't move.
  it.each([
    ['starts after the preparation, on a step', '8:00-17:00', 20, {}, ['00:00-08:29', '17:15-23:59']],
    ['is gone when it would start tomorrow', '23:00-23:50', 90, {}, ['2027-01-04']],
    ['stays as it is for staff', '8:00-17:00', 20, { isDashboardRole: true }, ['00:00-07:59', '17:15-23:59']],
  ])('a period that includes the preparation %s', (_, hours, minutes, changes, expected) => {
    const store = { openTimeIncludesPrepTime: true, openingPeriods: daily(hours) }
    // The preparation time is in milliseconds, the cases give minutes.
    expect(invalid(store, { preparationTime: minutes * 60_000 }, changes)).toEqual(expected)
  })
})

describe('the days that remain', () => {
  const days = (subcategoryId: number, fields: ReceivedStore, now = at('12:00'), partIds?: number[]) => {
    const store = aStore({ openingPeriods: daily('9:00-17:00'), ...fields })
    const lines = [{ menuItem: { menuSubcategoryId: subcategoryId }, partIds }]
    const order = {
      store,
      lines,
      collectionPoint: null,
      orderType: 7,
      preparationTime: 0,
      step: 5,
      mealDealIds: [],
    }
    // The store has one period a day, so a date appears once for each day that remains.
    return generateInvalidTimes(order, { ...context, now })[1].map((period) => period.date)
  }
  const january = (...dates: number[]) => dates.map((date) => getDateString(new Date(2027, 0, date)))

  it('are those on which its items are served', () => {
    // Thirteen days ahead of Monday the 4th reach Sunday the 17th, which takes in two Wednesdays
    // and two Sundays.
    expect(days(3, { maxOrderDaysInAdvance: 13 })).toEqual(january(6, 13))
    expect(days(7, { maxOrderDaysInAdvance: 13 })).toEqual(january(10, 17))
    // The menu is in week 2 of 2, and changes on Mondays.
    expect(days(2, { maxOrderDaysInAdvance: 14 })).toEqual(january(4, 5, 6, 7, 8, 9, 10, 18))
    // Week 1 begins on Monday the 11th, the last day within the limit of seven.
    expect(days(1, { maxOrderDaysInAdvance: 7 })).toEqual(january(11))
    // Some dishes come back on other days.
    expect(days(7, { maxOrderDaysInAdvance: 7 }, undefined, [3, 7])).toEqual(january(6, 10))
  })

  // Thursday is the 7th. Three calendar days end on Sunday the 10th, so only Friday is added;
  // three open days skip the weekend and reach Tuesday the 12th.
  it.each<[string, ReceivedStore, number[]]>([
    ['of the next three days', { orderDaysInAdvance: 3 }, [7, 8]],
    [
      'of the next three open days',
      { orderDaysInAdvance: 3, orderDaysInAdvanceSkipClosed: true },
      [7, 8, 11, 12],
    ],
    ['of today', { maxOrderDaysInAdvance: 0 }, [7]],
    ['where the store takes no orders ahead', {}, []],
  ])('are the open ones %s, on a Thursday', (_, fields, expected) => {
    const openingPeriods = [1, 2, 3, 4, 5].map((day) => open('9:00-17:00', day))
    // A limit of 0 still allows today, while no limit at all means that no day can be ordered for.
    // The undefined value therefore has to be set here, before the fields of the case.
    const store = { openingPeriods, maxOrderDaysInAdvance: undefined, ...fields }
    expect(days(9, store, at('12:00', 'Thu'))).toEqual(january(...expected))
  })
})
