/*
 * Checks which days a customer can pick for an order, and what a store that can't be ordered from
 * says about its reopening. Both are compared as the words that people read, so the choice of days
 * and their naming are tested together.
 */
import { expect, it } from 'vitest'
import { aStore, at, daily, english, holiday, open } from '../../../testing/times'
import { capitalizeFirstLetter } from '../../foundation/values/text'
import { convertToReadableTimeString } from '../../foundation/values/time'
import type { ReceivedStore } from '../stores/normaliseStore'
import { dayLabel, orderableDays, reopening, reopeningDay } from './orderableDays'

const anybody = { isDashboardRole: false, isKioskTablet: false, isTillBasket: false }
/**
 * Stands in for the translations: a key such as TODAY comes back as Today.
 */
const texts = { state: { language: 'en' }, t: (key: string) => capitalizeFirstLetter(key) }

/**
 * Three days ahead are open although the other limit is 0: on a Monday that reaches Thursday.
 * After 11:00 today is gone, but the later days stay.
 */
const canteen: ReceivedStore = {
  openingPeriods: daily('8:00-18:00'),
  dailyOrderCutOffHour: 11,
  maxOrderDaysInAdvance: 0,
  orderDaysInAdvance: 3,
}
const weekdays = [1, 2, 3, 4, 5].map((day) => open('8:00-17:00', day))
const planAhead = { ...canteen, minOrderDaysInAdvance: 2 }

// Names turn into dates with the new week: on a Saturday the Monday after is Mon 11 Jan. Staff,
// marked by the last value, are not held to the two days of planning ahead.
it.each<[string, ReceivedStore, Date, string[], boolean?]>([
  ['before the cut-off', canteen, at('10:00'), ['Today', 'Tomorrow', 'Wednesday', 'Thursday']],
  ['after the cut-off', canteen, at('11:30'), ['Tomorrow', 'Wednesday', 'Thursday']],
  ['over the weekend', canteen, at('9:00', 'Sat'), ['Today', 'Tomorrow', 'Mon 11 Jan', 'Tue 12 Jan']],
  [
    'without closed ones',
    { ...canteen, openingPeriods: weekdays },
    at('9:00', 'Fri'),
    ['Today', 'Mon 11 Jan'],
  ],
  [
    'without holidays',
    { ...canteen, holidays: [holiday('2027-01-05 0:00-0:00')] },
    at('9:00'),
    ['Today', 'Wednesday', 'Thursday'],
  ],
  ['of a kitchen that plans ahead', planAhead, at('9:00'), ['Wednesday', 'Thursday']],
  ['for its staff', planAhead, at('9:00'), ['Today', 'Tomorrow', 'Wednesday', 'Thursday'], true],
  ['of a closed store', { ...canteen, openingPeriods: [] }, at('9:00'), []],
])('the days that can be chosen %s', (_, fields, now, expected, isDashboardRole = false) => {
  const days = orderableDays(aStore(fields), now, { ...anybody, isDashboardRole })
  expect(days.map((day) => dayLabel(day, now, texts))).toEqual(expected)
})

// A reopening within seven days goes by its weekday, even in the next week, unlike a day in the
// picker. The one on 25 January is 21 days off, so it gets a date.
it.each<[string, ReceivedStore, Date, string | null]>([
  ['after the weekend', { openingPeriods: weekdays }, at('12:00', 'Sat'), 'Monday, 8:00 am'],
  ['tomorrow', { openingPeriods: weekdays }, at('12:00', 'Sun'), 'tomorrow, 8:00 am'],
  [
    'later',
    { openingPeriods: [{ ...open('8:30-9:00', 1), date: '2027-01-25' }] },
    at('12:00'),
    'Mon 25 Jan, 8:30 am',
  ],
  ['never', { openingPeriods: [] }, at('12:00'), null],
])('a store that takes no orders ahead reopens %s', (_, fields, now, expected) => {
  const store = aStore({ ...fields, maxOrderDaysInAdvance: 0 })
  // Shows that nothing can be ordered now, which is when a reopening is asked for. The search then
  // sets the store's limit of 0 aside and looks 29 days ahead.
  expect(orderableDays(store, now, anybody)).toEqual([])
  const date = reopening(store, now, anybody)
  const time = date && convertToReadableTimeString(date.getHours(), date.getMinutes(), english.timeFormat)
  // A null date passes through both `&&` and is compared as it is.
  expect(date && `${reopeningDay(date, now, texts)}, ${time}`).toBe(expected)
})
