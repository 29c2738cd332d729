/*
 * Checks which rows a part gives and in what order, and how a skipped choice is stored and found
 * again. Neither needs a backend or a screen, so small literal records are enough.
 */
import { expect, it } from 'vitest'
import type { ItemGroup } from '../../catalogue/menu/itemGroups'
import type { MenuItem } from '../../catalogue/records/menu'
import type { MealDeal } from '../../catalogue/records/promotions'
import { keyOf, partRows } from './partRows'
import { isSkipped, withSkipped } from './skippedChoice'

const group = (id: number, ...dishes: number[]): ItemGroup => ({
  id,
  name: `Group ${id}`,
  ordinality: id,
  menuItems: dishes.map((dish) => ({ id: dish }) as MenuItem),
})
const oven = group(1, 11, 12)
const pan = group(2, 21)
const mealDeals = [{ id: 5 } as MealDeal]

it.each<[string, number, ItemGroup[], ItemGroup | null, string[]]>([
  ['one group without a heading', 0, [oven], null, ['dish 11', 'dish 12', 'deal 5']],
  ['groups side by side', 0, [oven, pan], null, ['heading 1', 'group 1', 'heading 2', 'group 2', 'deal 5']],
  [
    'the same without a style',
    -1,
    [oven, pan],
    null,
    ['heading 1', 'group 1', 'heading 2', 'group 2', 'deal 5'],
  ],
  [
    'a list below its headings',
    1,
    [oven, pan],
    null,
    ['heading 1', 'dish 11', 'dish 12', 'heading 2', 'dish 21', 'deal 5'],
  ],
  ['the chosen group alone', 0, [oven, pan], oven, ['heading 1', 'dish 11', 'dish 12']],
])('a part shows %s', (_, displayStyle, groups, chosen, expected) => {
  // Keys show the kind, id and order of the rows, but not `leads` or `isWide`, which this table
  // leaves unchecked.
  expect(partRows({ displayStyle, mealDeals }, groups, chosen).map(keyOf)).toEqual(expected)
})

it('skips the choice between the same parts at the same store', () => {
  const parts = [{ id: -1 }, { id: 9 }, { id: 100 }]
  // The key leaves out -1 and sorts the ids as text, so 9 and 100 give '100,9'. The new entry
  // replaces the older one of store 7, while store 8 keeps its own.
  const skipped = withSkipped({ 7: { '1': true }, 8: { '2': true } }, 7, parts)
  expect(skipped).toEqual({ 7: { '100,9': true }, 8: { '2': true } })
  // Without -1 the key is the same, but 9 alone gives '9', which was never skipped.
  expect([isSkipped(skipped, 7, parts.slice(1)), isSkipped(skipped, 7, [{ id: 9 }])]).toEqual([true, false])
  expect([isSkipped(skipped, 8, parts), isSkipped(null, 7, parts)]).toEqual([false, false])
})
