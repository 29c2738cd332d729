/*
 * Checks how a rotating menu moves through its weeks: first the plain count from one date to
 * another, then the choice of the current week from the subcategories of a downloaded menu.
 */
import { expect, it } from 'vitest'
import { at } from '../../../testing/times'
import { menuWeeks, weekAfter } from './menuWeek'

// Only Mondays passed count, not days or hours: Sunday 23:59 to Monday 0:00 is a full step. From
// week 2 of 3, two Mondays give (2 - 1 + 2) % 3 + 1 = 1.
it.each([
  ['two Mondays later', 2, 3, at('12:00', 'Wed'), at('0:00', 'Mon', 2), 1],
  ['in the same week', 2, 3, at('0:00', 'Mon'), at('23:59', 'Sun'), 2],
  ['on the next day, a Monday', 2, 3, at('23:59', 'Sun'), at('0:00', 'Mon', 1), 3],
  ['on the next Tuesday', 3, 4, at('9:00', 'Sat'), at('9:00', 'Tue', 1), 4],
  ['on the Tuesday after', 3, 4, at('9:00', 'Sat'), at('9:00', 'Tue', 2), 1],
  ['over the change to summer time', 1, 52, at('12:00'), at('0:00', 'Mon', 20), 21],
])('the week of a rotating menu %s', (_, week, weeks, from, to, expected) => {
  expect(weekAfter(week, weeks, from, to)).toBe(expected)
})

it.each([
  ['downloaded this week', [{ week: 3 }, { week: 2 }], 0, [2, 3]],
  ['downloaded two weeks ago', [{ week: 3 }, { week: 2 }], 2, [1, 3]],
  ['with a hidden week', [{ week: 1 }, { week: 2, hideFromCustomer: true }], 0, [1, 2]],
  [
    'in a week that has nothing of its own',
    [
      { week: 1, hideFromCustomer: true },
      { week: 3, hideFromCustomer: true },
    ],
    0,
    [2, 3],
  ],
  ['without weeks', [{}], 5, [0, 0]],
])('the week that is served from a menu %s', (_, subcategories, weeks, [baseWeek, totalWeeks]) => {
  // The id must be above 0, or a visible subcategory would not count as the current one.
  const entries = subcategories.map((each) => ({ id: 1, ...each }))
  // With 0 weeks between them, "now" is three hours before the download, which changes nothing
  // because only the dates are compared.
  expect(menuWeeks(entries, at('12:00', 'Sun'), at('9:00', 'Sun', weeks))).toEqual({ baseWeek, totalWeeks })
})
