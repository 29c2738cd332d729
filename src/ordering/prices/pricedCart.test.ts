/*
 * Checks how a reply with prices is completed and then joined with the lines that were sent. Each
 * reply runs through `standardiseCart` before `pricedCart` pairs its rows with the lines by index
 * and lets the deals take units out of `left`. The menu here knows one dish and one modifier, so a
 * wrap stands for a dish that is gone from the menu. `estimate` is checked apart, with plain
 * numbers.
 */
import { expect, test } from 'vitest'
import type { MenuItem } from '../../catalogue/records/menu'
import type { CartLine } from '../cart/cartLine'
import { estimate } from './estimate'
import { pricedCart, type Dishes } from './pricedCart'
import { standardiseCart } from './standardiseCart'

const WRAP = 1
const SOUP = 2
const dishes: Dishes = {
  itemOf: (levelId) => ({ [SOUP]: { name: 'Soup' } as MenuItem })[levelId] ?? null,
  modifierName: (id) => ({ 8: 'Salt' })[id] ?? null,
}

const aLine = (id: string, menuItemLevelId: number, quantity: number, more: Partial<CartLine> = {}) =>
  ({ id, menuItemLevelId, quantity, modifierObjects: [], comments: '', ...more }) as CartLine

const deal = (quantity: number, ...entries: [levelId: number, quantity: number, unitPrice?: number][]) => ({
  id: 5,
  quantity,
  mealDealItemsList: entries.map(([menuItemLevelId, units, unitPrice]) => ({
    menuItemLevelId,
    quantity: units,
    unitPrice,
  })),
})

/** What deals leave of lines of wraps that cost 1000 each, and what they take. */
function taken(quantities: number[], ...mealDeals: ReturnType<typeof deal>[]) {
  const lines = quantities.map((quantity, index) => aLine('ABC'.charAt(index), WRAP, quantity))
  // The 1000 is the price of the whole row, not of one unit: three wraps in a row cost 1000
  // together.
  const rows = lines.map(({ menuItemLevelId, quantity }) => ({ menuItemLevelId, quantity, price: 1000 }))
  const cart = pricedCart(standardiseCart({ items: rows, mealDeals }, 0), lines, dishes)
  const left = cart.lines.map((line) => `${line.left.quantity} for ${line.left.price}`)
  // Deals stay in the order of the reply, and each lists its items in the order of the lines, so
  // the expected strings depend on both.
  const items = cart.mealDeals.flatMap((one) => one.items)
  return [...left, ...items.map((item) => `${item.lineId}: ${item.quantity}, ${item.unitsOfOneDeal} a deal`)]
}

// Without a unit price the share is rounded: two of three units take round(2 * 1000 / 3) = 667 and
// leave 333. With 300 a unit they take 600 and leave 400. A deal bought twice that lists 4 units
// counts 4 / 2 = 2 for one deal. In the last case the first deal empties the line, so the second
// finds no wrap, and no line has soup; it takes nothing and the price stays at 0.
test.each([
  ['without a unit price', [3], [deal(1, [WRAP, 2])], ['1 for 333', 'A: 2, 2 a deal']],
  ['with one', [3], [deal(1, [WRAP, 2, 300])], ['1 for 400', 'A: 2, 2 a deal']],
  ['two deals at once', [5], [deal(2, [WRAP, 4, 200])], ['1 for 200', 'A: 4, 2 a deal']],
  [
    'from two lines, one of them in part',
    [1, 2],
    [deal(1, [WRAP, 2, 500])],
    ['0 for 500', '1 for 500', 'A: 1, 1 a deal', 'B: 1, 1 a deal'],
  ],
  [
    'more than there is',
    [1],
    [deal(1, [WRAP, 1, 1000]), deal(1, [WRAP, 1], [SOUP, 1])],
    ['0 for 0', 'A: 1, 1 a deal'],
  ],
])('deals take units %s', (_, quantities, deals, expected) => {
  expect(taken(quantities, ...deals)).toEqual(expected)
})

test('every line has its price and its words, whatever the backend and the menu know of it', () => {
  const lines = [
    aLine('a', SOUP, 1),
    aLine('b', WRAP, 2),
    aLine('c', SOUP, 3, {
      selectedItemTotalPrice: 900,
      modifierObjects: [{ modifierId: 8, quantity: 1 }],
      comments: 'hot',
      recipientName: 'Ana',
    }),
    aLine('d', SOUP, 1, { selectedItemTotalPrice: 300 }),
  ]
  // Rows match lines by position, so the null has to keep its place: without it, the row after it
  // would price line `c`. Lines `c` and `d` have no usable price here and fall back to their own
  // `selectedItemTotalPrice`, 900 and 300.
  const items = [
    { menuItemLevelId: SOUP, quantity: 1, price: 250, description: '1 Tomato soup: Corn' },
    { menuItemLevelId: WRAP, quantity: 2, price: 800, description: '' },
    null,
    { menuItemLevelId: SOUP, quantity: 1, price: null },
  ]
  const { lines: priced } = pricedCart(standardiseCart({ items } as object, 0), lines, dishes)
  // Only the first row has a description to split into name and options. An empty one counts as
  // none, so line `b` falls back to the menu, which doesn't know wraps.
  expect(priced).toMatchObject([
    { line: lines[0], item: { name: 'Soup' }, name: 'Tomato soup', options: 'Corn', price: 250 },
    { line: lines[1], item: null, name: 'Unnamed Item', left: { quantity: 2, price: 800 } },
    { line: lines[2], name: 'Soup', options: 'Salt', instructions: 'hot', recipient: 'Ana', price: 900 },
    { line: lines[3], name: 'Soup', price: 300 },
  ])
})

test('the estimate of a coffee at 300 and a deal at 500, whose dishes cost 700', () => {
  // The 1000 are 300 for the coffee and 700 for the dishes; the deal saves 700 - 500 = 200.
  expect(estimate(1000, [{ price: 500, originalPrice: 700 }])).toBe(800)
})

test('a reply is completed, also where it says null', () => {
  const sent = {
    cartPrice: null,
    mealDeals: [null, { id: 5, quantity: 0, mealDealItemsList: null }, { mealDealItemsList: [null] }],
    discounts: [null],
    freeItems: [null, { description: null, price: null }],
    serviceFees: null,
    tax: 3,
    recycleDeposit: '20',
    cateringDeposit: 'none',
  }
  const cart = standardiseCart(sent as object, 700)
  expect(cart).toMatchObject({ cartPrice: 700, passCartLimit: true, items: [], tax: 3 })
  expect([cart.recycleDeposit, cart.cateringDeposit]).toEqual([20, 0])
  // The null deal is dropped, while one with gaps stays. A quantity of 0 is raised to 1.
  expect(cart.mealDeals).toMatchObject([
    { id: 5, quantity: 1, mealDealItemsList: [] },
    { mealDealItemsList: [] },
  ])
  expect([cart.discounts, cart.freeItems, cart.serviceFees]).toEqual([
    [],
    [{ description: '', price: 0 }],
    [],
  ])
})
