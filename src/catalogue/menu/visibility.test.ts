/*
 * Runs mealDealVisibility over a table of small deals, each given as groups of item ids, and
 * checks the verdict on the whole deal as well as the one on each group.
 */
import { expect, it } from 'vitest'
import type { MealDeal } from '../records/promotions'
import { mealDealVisibility } from './visibility'

interface SampleGroup {
  items: number[]
  optional?: boolean
}

/** Item 1 is on the menu, item 2 isn't. */
it.each<[string, SampleGroup[], boolean, boolean]>([
  ['can be ordered when each group has something', [{ items: [1] }, { items: [2, 1] }], false, true],
  ['needs something in every group', [{ items: [1] }, { items: [2] }], false, false],
  ['does without an optional group', [{ items: [1] }, { items: [2], optional: true }], false, true],
  [
    'doesn’t do without the items of an optional group',
    [{ items: [1] }, { items: [], optional: true }],
    false,
    false,
  ],
  ['is nothing without groups', [], false, false],
  ['on the menu needs one item only', [{ items: [1] }, { items: [2] }], true, true],
  ['on the menu needs one item', [{ items: [2] }], true, false],
])('a deal %s', (_, groups, subsubcategories, isActive) => {
  const menuItemModifierGroups = groups.map(({ items, optional }) => ({
    optional,
    menuItemData: items.map((menuItemId) => ({ menuItemId })),
  }))
  // The function reads only these two fields, hence the cast. Since only id 1 is shown, the group
  // [2, 1] is active and [2] isn't.
  const deal = mealDealVisibility({ subsubcategories, menuItemModifierGroups } as MealDeal, (id) => id === 1)
  expect(deal.isActive).toBe(isActive)
  // Optional affects the verdict on the deal alone: an optional group with nothing but item 2
  // stays inactive, though the deal can be ordered.
  expect(deal.menuItemModifierGroups.map((group) => group.isActive)).toEqual(
    groups.map(({ items }) => items.includes(1)),
  )
})
