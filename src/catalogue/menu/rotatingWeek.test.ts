import { expect, it } from 'vitest'
import { sampleSubcategory } from '../../../testing/menu'
import type { MenuSubcategory, Received } from '../records/menu'
import { menuWeeks, weeksSince } from './rotatingWeek'

const today = new Date(2027, 0, 6, 12)

it.each([
  ['never', null, 0],
  ['this Monday', new Date(2027, 0, 4), 0],
  ['last Sunday', new Date(2027, 0, 3, 23), 1],
  ['two Mondays ago', new Date(2026, 11, 21, 8), 2],
])('counts the weeks since a download: %s', (_, downloaded, weeks) => {
  expect(weeksSince(downloaded?.getTime() ?? null, today)).toBe(weeks)
})

it.each<[string, Received<MenuSubcategory>[], number, [number, number]]>([
  ['this week', [{ week: 3 }, { week: 2 }], 0, [2, 3]],
  ['two weeks later', [{ week: 3 }, { week: 2 }], 2, [1, 3]],
  ['in the last week', [{ week: 3 }, { week: 2 }], 1, [3, 3]],
  ['with a hidden week', [{ week: 1 }, { week: 2, hideFromCustomer: true }], 0, [1, 2]],
  ['without weeks', [{}], 5, [0, 0]],
])('finds the week that is served %s', (_, subcategories, weeks, [baseWeek, totalWeeks]) => {
  expect(
    menuWeeks(
      subcategories.map((each) => sampleSubcategory(each)),
      weeks,
    ),
  ).toEqual({ baseWeek, totalWeeks })
})
