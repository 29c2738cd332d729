import { expect, test } from 'vitest'
import { aLine, aLineMenu } from '../../../testing/cart'
import { quantityChanges, withDeal, withLine, withReplacement } from './cartChanges'
import type { CartLine } from './cartLine'

const menu = aLineMenu()
const oat = { modifierId: 7, quantity: 1 }
const syrup = { modifierId: 9, quantity: 2 }

test.each([
  ['the same', {}, true],
  ['the same choices in another order', { modifierObjects: [syrup, oat] }, true],
  ['other choices', { modifierObjects: [oat] }, false],
  ['another size', { menuItemLevelId: 2 }, false],
  ['another comment', { comments: 'hot' }, false],
  ['part of a deal', { mealDealId: 5 }, false],
  ['part of another selection', { batchId: 'a1' }, false],
  ['for somebody', { recipientName: 'Ana' }, false],
  ['at its own time', { selectedTime: 1 }, false],
  ['weighed', { weightInGrams: 200 }, false],
])('a line joins one that is %s: %s', (_case, fields: Partial<CartLine>, joins) => {
  const first = aLine({ modifierObjects: [oat, syrup], quantity: 3 })
  const added = aLine({ modifierObjects: [oat, syrup], quantity: 2, ...fields, id: 'added' })
  const lines = withLine([first, aLine({ id: 'last', comments: 'x' })], added, menu)
  expect(lines.map(({ id, quantity }) => [id, quantity])).toEqual(
    joins
      ? [
          ['1', 5],
          ['last', 1],
        ]
      : [
          ['1', 3],
          ['last', 1],
          ['added', 2],
        ],
  )
})

test.each([
  [4, 4, 1200],
  [10, 5, 1500],
])('2 more of 3 with a stock of %i', (inventoryLevel, quantity, selectedItemTotalPrice) => {
  const lines = withLine([aLine({ quantity: 3 })], aLine({ quantity: 2 }), aLineMenu({}, { inventoryLevel }))
  expect(lines).toMatchObject([{ quantity, selectedItemTotalPrice }])
})

test('in event orders equal lines stay apart, side by side', () => {
  const add = (lines: readonly CartLine[], id: string) => withLine(lines, aLine({ id }), menu, true)
  const lines = ['a', 'b', 'c'].reduce(add, [] as readonly CartLine[])
  expect(lines.map(({ id }) => id)).toEqual(['a', 'c', 'b'])
})

test('an edited line keeps whom and when it is for, and joins an equal one', () => {
  const [first, edited] = [
    aLine({ comments: 'hot', recipientName: 'Ana' }),
    aLine({ id: '2', recipientName: 'Ana' }),
  ]
  const replace = (replacement: CartLine) => withReplacement([edited, first], '2', replacement, menu)
  expect(replace(aLine({ id: 'new', comments: 'cold', quantity: 2 }))).toMatchObject([
    { id: '1' },
    { id: '2', comments: 'cold', quantity: 2, recipientName: 'Ana' },
  ])
  expect(replace(aLine({ id: 'new', comments: 'hot' }))).toMatchObject([{ id: '1', quantity: 2 }])
  expect(withReplacement([first], 'gone', aLine({ id: 'new' }), menu)).toEqual([first])
})

test('an edited line stays in its deal, unless it gets another size', () => {
  const old = aLine({ mealDealId: 5, batchId: 'a1' })
  const dealAfter = (menuItemLevelId: number) => {
    const edited = aLine({ id: 'new', menuItemLevelId, comments: 'hot' })
    return withReplacement([old], old.id, edited, menu).map(({ batchId, mealDealId }) => [
      batchId,
      mealDealId,
    ])
  }
  expect([dealAfter(old.menuItemLevelId), dealAfter(2)]).toEqual([[['a1', 5]], [['', 0]]])
})

/** Wraps of two lines and a drink make one deal. */
const deal = [
  { lineId: 'hot', unitsOfOneDeal: 1 },
  { lineId: 'mild', unitsOfOneDeal: 1 },
  { lineId: 'drink', unitsOfOneDeal: 1 },
]

test.each([
  ['one deal more', 1, menu, { hot: 2, mild: 5, drink: 3 }, undefined],
  ['one deal less', -1, menu, { mild: 3, drink: 1 }, undefined],
  ['more than there is', 1, aLineMenu({}, { inventoryLevel: 4 }), { hot: 1, mild: 4, drink: 2 }, 4],
] as const)('%s', (_case, direction, shop, expected, notice) => {
  const lines = Object.entries({ hot: 1, mild: 4, drink: 2 }).map(([id, quantity]) => aLine({ id, quantity }))
  const change = withDeal(lines, deal, direction, shop)
  expect(Object.fromEntries(change.lines.map(({ id, quantity }) => [id, quantity]))).toEqual(expected)
  expect(change.notice?.number).toBe(notice)
})

test('a deal’s plus and minus move all its units of one line', () => {
  const wraps = [{ lineId: '1', unitsOfOneDeal: 2 }]
  const after = (direction: 1 | -1) => withDeal([aLine({ quantity: 5 })], wraps, direction, menu).lines
  expect([after(1), after(-1)]).toMatchObject([[{ quantity: 7 }], [{ quantity: 3 }]])
})

test('what is reported of a change names only lines that have more or fewer units', () => {
  const before = [
    aLine({ quantity: 2 }),
    aLine({ menuItemLevelId: 2 }),
    aLine({ menuItemLevelId: 3, quantity: 4 }),
  ]
  const after = [
    aLine({ quantity: 5 }),
    aLine({ menuItemLevelId: 2 }),
    aLine({ id: '3', menuItemLevelId: 8 }),
  ]
  expect(quantityChanges(before, after)).toEqual([
    { menuItemLevelId: 1, quantityChange: 3 },
    { menuItemLevelId: 3, quantityChange: -4 },
    { menuItemLevelId: 8, quantityChange: 1 },
  ])
})
