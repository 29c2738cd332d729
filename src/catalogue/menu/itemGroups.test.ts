/*
 * Checks under which headings dishes are put and in which order, each group written as one line of
 * id, name and dish ids.
 */
import { expect, it } from 'vitest'
import { sampleSubcategory } from '../../../testing/menu'
import { itemGroups } from './itemGroups'

const names = { other: 'Other', subcategoryName: (id: number) => `Part ${id}` }
const warm = { id: 5, name: 'Warm', ordinality: 2 }
const cold = { id: 6, name: 'Cold', ordinality: 1 }
const soup = { id: 1, menuItemGroup: warm }
const plain = { id: 3, menuSubcategoryId: 812 }

// Cold (1) precedes warm (2), and dishes without a group come last. In a virtual part they go
// under their own subcategory, hence -812, but only if some dish there has a group; otherwise they
// share -1.
it.each([
  ['of a part', 7, [soup, plain, { id: 4, menuItemGroup: cold }], ['6 Cold: 4', '5 Warm: 1', '-1 Other: 3']],
  ['of what is popular', -1, [soup, plain], ['5 Warm: 1', '-812 Part 812: 3']],
  ['of what is popular, all without a group', -1, [plain, { ...plain, id: 8 }], ['-1 Other: 3 8']],
  ['that are sold out, at the end', 7, [{ id: 1, hidden: true }, { id: 2 }], ['-1 Other: 2 1']],
])('groups the dishes %s', (_, id, menuItems, expected) => {
  const items = menuItems.map((item) => ({ menuItemLevels: [{}], ...item }))
  const groups = itemGroups(sampleSubcategory({ id, menuItems: items }), names)
  expect(
    groups.map((group) => `${group.id} ${group.name}: ${group.menuItems.map((item) => item.id).join(' ')}`),
  ).toEqual(expected)
})
