/*
 * Checks how flat rows become orders, and how orders are compared, named and judged repeatable.
 * The functions are pure: rows and a store lookup go in, so no backend is needed. Rows that share
 * an id end up as lines of one order.
 */
import { expect, test } from 'vitest'
import { aStore } from '../../../testing/times'
import { titleLine } from './orderCards'
import { compareOrderDetails, recentOrders, type TradeMenuItemLevel } from './recentOrders'

const row = (
  id: number,
  menuItemLevelId: number,
  more: Partial<TradeMenuItemLevel> = {},
): TradeMenuItemLevel => ({
  id,
  menuItemLevelId,
  quantity: 1,
  selectedModifierIds: [],
  selectedModifierObjects: [],
  requestedCompletionTime: 0,
  actualCompletionTime: 0,
  storeId: 1,
  type: 7,
  ...more,
})
const [oat, shot] = [
  { modifierId: 7, quantity: 1 },
  { modifierId: 8, quantity: 1 },
]
const store =
  (fields: object = {}) =>
  () =>
    Object.assign(aStore(), fields)

test('an order keeps each of its lines, and favourites come first', () => {
  // Sorting only moves favourites ahead and otherwise keeps the order of the rows: 3, 2, 1 becomes
  // 2, 1, 3, whatever the order of the favourite ids.
  const rows = [row(3, 5), row(2, 5, { selectedModifierObjects: [oat] }), row(2, 5), row(2, 9), row(1, 5)]
  const orders = recentOrders(rows, [1, 2], store())
  expect(orders.map(({ id, lines }) => [id, lines.length])).toEqual([
    [2, 3],
    [1, 1],
    [3, 1],
  ])
})

// Type 3 depends on hasScanAndGo alone, 7 and 9 on hasOfficeCollection. Type 2 is never
// repeatable, and selectionRequiredCheckout overrules an otherwise fitting store.
test.each([
  [7, { hasOfficeCollection: true }, true],
  [9, { hasOfficeCollection: true }, true],
  [7, { hasOfficeCollection: false, hasScanAndGo: true }, false],
  [3, { hasScanAndGo: true }, true],
  [3, { hasScanAndGo: false, hasOfficeCollection: true }, false],
  [2, { hasOfficeCollection: true, hasScanAndGo: true }, false],
  [7, { hasOfficeCollection: true, selectionRequiredCheckout: true }, false],
])('an order of type %i at a store with %o can be repeated: %s', (type, fields, canReorder) => {
  expect(recentOrders([row(1, 5, { type })], [], store(fields))).toMatchObject([{ canReorder }])
  // An unknown store rules out repeating for every type.
  expect(recentOrders([row(1, 5, { type })], [], () => undefined)).toMatchObject([{ canReorder: false }])
})

test.each([
  ['other quantities and comments', [row(2, 5, { quantity: 3, comments: 'hot' }), row(2, 9)], true],
  ['another order of lines', [row(2, 9), row(2, 5)], true],
  ['one line more', [row(2, 5), row(2, 9), row(2, 10)], false],
  ['another choice', [row(2, 5, { selectedModifierObjects: [oat] }), row(2, 9)], false],
  ['another store', [row(2, 5, { storeId: 2 }), row(2, 9)], false],
])('orders with %s are the same: %s', (_case, rows, isSame) => {
  const [a, b] = recentOrders([row(1, 5), row(1, 9), ...rows], [], store())
  expect(compareOrderDetails(a!, b!)).toBe(isSame)
})

// Choices are sorted by modifier id when a row becomes a line, so both orders compare as 7, 8.
test('the order in which choices were made doesn’t matter', () => {
  const rows = [
    [oat, shot],
    [shot, oat],
  ].map((selectedModifierObjects, id) => row(id, 5, { selectedModifierObjects }))
  const [a, b] = recentOrders(rows, [], store())
  expect(compareOrderDetails(a!, b!)).toBe(true)
})

// Lines are sorted by level id, giving 12, 305, 900, and the first one still there gives the name.
// With all gone, 12 is used again. Three lines leave 2 more.
test.each([
  ['what stands first on the menu', [], 12],
  ['what is left of it', [12], 305],
  ['what it was', [12, 305, 900], 12],
])('an order is named after %s', (_what, gone, named) => {
  const [order] = recentOrders([row(1, 900), row(1, 12), row(1, 305)], [], store())
  const isThere = ({ menuItemLevelId }: { menuItemLevelId: number }) => !gone.includes(menuItemLevelId)
  expect(titleLine(order!, isThere)).toMatchObject({ line: { menuItemLevelId: named }, more: 2 })
})
