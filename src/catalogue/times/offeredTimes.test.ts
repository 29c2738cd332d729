/*
 * Checks the times and days that a customer can choose from, starting from the periods of a store
 * and the earliest possible moment. Times are compared as clock strings, days as midnights.
 */
import { expect, it } from 'vitest'
import { aStore, at, daily, open } from '../../../testing/times'
import { offeredDays, offeredTimes, type PossibleTimes } from './offeredTimes'
import { openPeriods } from './orderingPeriods'

const clock = (time: Date) => time.toTimeString().slice(0, 5)
const everyDay = (hours: string, fields: Partial<PossibleTimes> = {}): PossibleTimes => ({
  periods: openPeriods(aStore({ openingPeriods: daily(hours) }), at('9:00')),
  earliest: at('9:00'),
  step: 15,
  ...fields,
})

// An end can still be chosen, hence 09:30. Steps start again at each full hour: 25 gives 0, 25 and
// 50, then 10:00, and 10:25 falls after the close at 10:20.
it.each<[string, PossibleTimes, string]>([
  ['the last one that can be had', everyDay('8:00-9:30'), '09:00 09:15 09:30'],
  ['the earliest beside the steps', everyDay('8:00-9:30', { earliest: at('9:04') }), '09:04 09:15 09:30'],
  ['none after the latest', everyDay('8:00-18:00', { latest: at('9:20') }), '09:00 09:15'],
  ['steps within each hour', everyDay('8:00-10:20', { step: 25 }), '09:00 09:25 09:50 10:00'],
])('a day offers %s', (_, possibleTimes, expected) => {
  expect(offeredTimes(possibleTimes, at('0:00')).map(clock).join(' ')).toBe(expected)
})

// Counted from Thursday, three calendar days reach Sunday, so Friday is the last open one. Three
// open days are Friday, Monday and Tuesday.
it.each([
  ['calendar days', false, at('0:00', 'Fri')],
  ['open days', true, at('0:00', 'Tue', 1)],
])('the last day of a store that takes orders three %s ahead is open', (_, skipsClosed, expected) => {
  const openingPeriods = [1, 2, 3, 4, 5].map((day) => open('8:00-18:00', day))
  const store = aStore({
    openingPeriods,
    maxOrderDaysInAdvance: 3,
    orderDaysInAdvanceSkipClosed: skipsClosed,
  })
  const now = at('9:00', 'Thu')
  expect(offeredDays({ periods: openPeriods(store, now), earliest: now, step: 5 }).at(-1)).toEqual(expected)
})
