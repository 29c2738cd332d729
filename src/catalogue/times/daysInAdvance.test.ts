/*
 * Checks how many calendar days pass until a store has been open on a given number of further
 * days, without counting the starting day.
 */
import { expect, it } from 'vitest'
import { at, daily, open } from '../../../testing/times'
import { calculateDaysInAdvance } from './daysInAdvance'

const weekdays = [1, 2, 3, 4, 5].map((day) => open('9:00-17:00', day))

// From Saturday the count starts at Monday, day 2, and three more open days end on Thursday, day
// 5.
it.each([
  ['Saturday and three open days', at('9:00', 'Sat'), 3, weekdays, 5],
  ['Wednesday and five open days', at('9:00', 'Wed'), 5, weekdays, 7],
  ['Friday and one open day', at('9:00', 'Fri'), 1, weekdays, 3],
  ['two weeks of a store open once a week', at('9:00', 'Tue'), 2, [open('9:00-17:00', 4)], 16],
  ['a store open every day', at('9:00'), 10, daily('9:00-17:00'), 10],
  ['no days', at('9:00'), 0, weekdays, 0],
  ['a store without weekly periods', at('9:00'), 4, [], 4],
  ['a store that is never open', at('9:00'), 4, [open('0:00-0:00', 1)], 0],
])('%s', (_, from, days, openingPeriods, expected) => {
  expect(calculateDaysInAdvance(from, days, { openingPeriods })).toBe(expected)
})
