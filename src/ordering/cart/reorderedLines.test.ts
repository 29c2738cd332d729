import { expect, test } from 'vitest'
import { links, sampleGroups, sampleItem } from '../../../testing/menu'
import type { MenuItem, MenuItemLevel, Received } from '../../catalogue/records/menu'
import type { Modifier, ModifierGroup } from '../../catalogue/records/modifiers'
import { aTrade } from '../../../testing/orders'
import { pastCart, pastOrderOf, type PastCartRules } from './pastCart'
import type { PastLine, PastMenu } from '../../orders/history/pastLine'
import { reorderedLine, reorderedLines, type PastLineRules } from './reorderedLines'

const [milk, extras, syrups] = [1, 2, 3]
const dairy = { id: 10, name: 'Dairy', price: 0 }
const oat = { id: 11, name: 'Oat', price: 50 }
const shot = { id: 20, name: 'Extra shot', price: 80, maxQuantity: 3 }

interface Today {
  item?: Received<MenuItem>
  level?: Received<MenuItemLevel>
  oat?: Received<Modifier>
  extras?: Received<ModifierGroup>
  syrup?: Received<Modifier>
}

/** A latte with a choice of milk and up to three extra shots, as the menu has it today. */
function menu(today: Today = {}): PastMenu {
  const groups = sampleGroups(
    { id: milk, name: 'Milk', modifiers: [dairy, { ...oat, ...today.oat }] },
    { id: extras, name: 'Extras', maxLimit: 3, ...today.extras, modifiers: [shot] },
    {
      id: syrups,
      name: 'Syrup',
      modifiers: today.syrup ? [{ id: 30, name: 'Vanilla', ...today.syrup }] : [],
    },
  )
  const item = sampleItem({
    ...links([milk], [extras]),
    menuItemLevels: [{ price: 300, recycleDeposit: 10, ...today.level }],
    ...today.item,
  })
  const modifiers = [...groups.values()].flatMap((group) => group.modifiers)
  return {
    of: ({ menuItemLevelId }) => (menuItemLevelId === 1 ? { item, level: item.menuItemLevels[0]! } : null),
    groups,
    modifier: (id) => modifiers.find((modifier) => modifier.id === id) ?? null,
  }
}

const latte: PastLine = {
  menuItemLevelId: 1,
  quantity: 2,
  modifierObjects: [
    { modifierId: oat.id, quantity: 1 },
    { modifierId: shot.id, quantity: 2 },
  ],
  comments: 'hot',
}
const orderPage = { groupLimits: false }

test.each<[string, Today, Partial<PastLine>, PastLineRules, boolean]>([
  ['as it was', {}, {}, {}, true],
  ['a size that has gone', {}, { menuItemLevelId: 2 }, {}, false],
  ['a hidden size', { level: { hidden: true } }, {}, {}, false],
  ['a hidden dish', { item: { hidden: true } }, {}, {}, false],
  ['what is weighed', { item: { priceByWeight: true } }, {}, {}, false],
  ['a withdrawn modifier', { oat: { hidden: true } }, {}, {}, false],
  ['a modifier that has sold out', { oat: { isActive: false } }, {}, {}, false],
  ['a choice that is missing', {}, { modifierObjects: [] }, {}, false],
  ['a choice added since', { item: links([milk, syrups]), syrup: {} }, {}, {}, false],
  ['too many for today’s limit', { extras: { maxLimit: 1 } }, {}, {}, false],
  ['too few for today’s limit', { extras: { minLimit: 3 } }, {}, {}, false],
  ['the same on the order page', { extras: { minLimit: 3 } }, {}, orderPage, true],
  [
    'extras that have all sold out',
    { item: links([milk], [extras, syrups]), syrup: { isActive: false } },
    {},
    {},
    false,
  ],
])('%s', (_case, today, past, rules, isAvailable) => {
  const { lines, unavailable } = reorderedLines([{ ...latte, ...past }], menu(today), rules)
  expect([lines.length, unavailable]).toEqual(isAvailable ? [1, 0] : [0, 1])
})

test.each([
  ['with its modifiers', {}, 510, 1040],
  ['by weight', { weightInGrams: 250, quantity: 1 }, 510, 295],
])('a line priced %s', (_case, past, unitPrice, selectedItemTotalPrice) => {
  const line = reorderedLine({ ...latte, ...past }, menu())
  expect(line).toMatchObject({
    unitPrice,
    selectedItemTotalPrice,
    comments: 'hot',
    mealDealId: 0,
    batchId: '',
  })
})

/** One latte for Ana, one that was weighed, and one that the menu no longer has. */
const order = aTrade({
  id: 9,
  tradeItems: [
    { descriptionForMerchant: '1 Latte: Oat - Recipient Name: Ana' },
    { weightInGrams: 250 },
    { menuItemLevelId: 2 },
  ].map((line, id) => ({
    id,
    menuItemLevelId: 1,
    quantity: 1,
    description: '1 Latte',
    price: 350,
    modifiers: [{ id: shot.id }, { id: oat.id }],
    ...line,
  })),
  mealDeals: [{ id: 7, name: 'Breakfast', price: 500, items: [] }],
})

test.each<[string, PastCartRules, object, number]>([
  [
    'changes that order',
    { edits: true, restores: true },
    {
      lines: [{ recipientName: 'Ana' }, { weightInGrams: 250 }],
      mealDealIds: [1, 7],
      editOrderDetails: { originalOrder: { id: 9 } },
    },
    1,
  ],
  [
    'repeats it in a basket of its own',
    { isKept: true, repeats: true, restores: true },
    {
      lines: [{ modifierObjects: [{ modifierId: 11 }, { modifierId: 20 }] }],
      fromReorderTradeId: 9,
      mealDealIds: [1, 7],
    },
    2,
  ],
  ['repeats it for one time', {}, { lines: [{ weightInGrams: 0 }], isKept: false }, 2],
])('the cart of an order %s', (_case, rules, cart, unavailable) => {
  const [past, store] = [pastOrderOf(order, rules), { kiwiBot: false }]
  expect(pastCart(past, menu(), { ...store, autoBundleMealDeal: false }, rules)).toMatchObject({
    cart,
    unavailable,
  })
  expect(
    pastCart(past, menu(), { ...store, autoBundleMealDeal: true }, rules).cart.mealDealIds,
  ).toBeUndefined()
})
