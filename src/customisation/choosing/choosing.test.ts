/*
 * Checks the functions that change, complete and price an open dish, on small menus built in
 * memory. Each change returns a dish that the next step works on, so the tests chain them as taps
 * on a screen would. The groups at the top are shared: one single choice, one with counted units
 * and one of containers whose weight is taken off.
 */
import { expect, it } from 'vitest'
import { links, sampleGroups, sampleItem } from '../../../testing/menu'
import {
  refreshMenuItemData,
  setupMenuItemData,
  type ItemStart,
  type MenuItemData,
} from '../../catalogue/items/menuItemData'
import { itemPrice } from '../../catalogue/items/itemPrice'
import type { MenuItem, Received } from '../../catalogue/records/menu'
import { withAmount } from './amount'
import { withOneLess, withOneMore, withOnly } from './choices'
import { firstMissingChoice, isIncomplete, isTooFew } from './missing'
import { groupPrice, modifierPrice } from './prices'
import { fittedToSize, offeredModifiers, withSize } from './sizes'
import { weighed } from './weight'

/**
 * Modifier ids must differ across all groups, because modifierOf searches every choice at once and
 * a size lists its linkedModifiers without naming their groups.
 */
const milk = {
  id: 1,
  name: 'Milk',
  modifiers: [
    { id: 11, name: 'Whole' },
    { id: 12, name: 'Oat' },
  ],
}
/**
 * Pear's least number equals its maximum, so it is taken twice or not at all. Two units also fill
 * the whole group.
 */
const syrup = {
  id: 2,
  name: 'Syrup',
  minLimit: 1,
  maxLimit: 2,
  modifiers: [
    { id: 21, name: 'Vanilla', maxQuantity: 2 },
    { id: 22, name: 'Pear', maxQuantity: 2, minQuantity: 2 },
  ],
}
const container = {
  id: 3,
  name: 'On',
  isWeightContainer: true,
  modifiers: [
    { id: 31, name: 'Plate', weight: 480, weightScaleUnit: 'g' },
    { id: 32, name: 'Box', weight: 25, weightScaleUnit: 'g' },
  ],
}
const groups = sampleGroups(milk, syrup, container)

const open = (item: Received<MenuItem>, start?: ItemStart) =>
  setupMenuItemData(sampleItem(item), null, groups, start)

const choiceOf = ({ choices }: MenuItemData, id: number) => choices.find(({ group }) => group.id === id)!
const modifierOf = (data: MenuItemData, id: number) =>
  data.choices.flatMap(({ modifiers }) => modifiers).find((one) => one.id === id)!

/**
 * Large names one milk and one syrup, so it offers only those two of their groups. Regular names
 * none and therefore offers everything.
 */
const coffee = {
  ...links([1], [2]),
  menuItemLevels: [
    { name: 'Regular', price: 300 },
    { name: 'Large', price: 400, linkedModifiers: [12, 21], inventoryLevel: 2 },
  ],
}

it('offers with a size what belongs to it, and takes the rest back for good', () => {
  const [regular, large] = sampleItem(coffee).menuItemLevels as [never, never]
  const data = withSize(open({ ...coffee, ...links([1, 3], [2]) }, { selectedQuantity: 5 }), regular)
  const sweet = withOneMore(data, choiceOf(data, 2), modifierOf(data, 22))!
  const changed = withSize(sweet, large)
  const offered = (level: never) =>
    changed.choices.map((choice) => offeredModifiers(choice, level).map(({ id }) => id))
  expect(offered(regular)).toEqual([
    [11, 12],
    [31, 32],
    [21, 22],
  ])
  // Large names no container, so that group stays whole and the chosen plate survives the change
  // of size.
  expect(offered(large)).toEqual([[12], [31, 32], [21]])
  // The wanted 5 shrink to the 2 that are left of Large. Whole and Pear go, as Large doesn't offer
  // them.
  expect(changed).toMatchObject({ selectedQuantity: 2, selectedModifiers: { 1: {}, 2: {}, 3: { 31: 1 } } })
  // What is missing is the milk, a single choice. Too few syrups would count for isTooFew, but not
  // for isIncomplete.
  expect([isIncomplete(data), isIncomplete(changed)]).toEqual([false, true])
  expect(withSize(changed, regular).selectedModifiers[2]).toEqual({})
})

it('counts the units of a group up to its limit, and down to a modifier’s own least', () => {
  const data = open(coffee)
  const [vanilla, pear] = [modifierOf(data, 21), modifierOf(data, 22)]
  const choice = choiceOf(data, 2)
  expect(data.selectedModifiers[2]).toEqual({ 21: 0, 22: 2 })
  // Vanilla itself could still go up to 2, but Pear's 2 units have reached the group's maxLimit of
  // 2.
  expect(withOneMore(data, choice, vanilla)).toBeNull()
  // Pear drops from 2 straight to 0, since a single unit would be below its least number.
  const none = withOneLess(data, choice, pear)
  expect([isTooFew(data, choice), isTooFew(none, choice)]).toEqual([false, true])
  const one = withOneMore(none, choice, vanilla)!
  const two = withOneMore(one, choice, vanilla)!
  expect(two.selectedModifiers[2]).toEqual({ 21: 2, 22: 0 })
  // A modifier's own maximum is checked before the group's limit. At that maximum the very same
  // object comes back, not null, which is kept for a full group.
  expect(withOneMore(two, choice, vanilla)).toBe(two)
  expect(withOneLess(two, choice, vanilla).selectedModifiers[2]).toEqual({ 21: 1, 22: 0 })
})

it('asks again for a choice that has sold out meanwhile, also below another one', () => {
  const cream = { id: 5, name: 'Cream', modifiers: [{ id: 51 }, { id: 52 }] }
  const nestedModifierGroups = [{ modifierGroupId: 5, defaultModifierId: 51 }]
  const base = { ...milk, modifiers: [{ id: 11, nestedModifierGroups }, { id: 12 }] }
  const dish = sampleItem({ ...links([1]), menuItemLevels: [{ price: 300 }] })
  const data = setupMenuItemData(dish, null, sampleGroups(base, cream))
  // Hides one modifier at a time and refreshes the same dish. Whole milk (11) and the cream nested
  // below it (51) are the chosen ones, so hiding 12 or 52 leaves nothing to ask.
  const without = (id: number) => {
    const left = [base, cream].map((group) => ({
      ...group,
      modifiers: group.modifiers.map((each) => ({ ...each, hidden: each.id === id })),
    }))
    return firstMissingChoice(refreshMenuItemData(data, dish, sampleGroups(...left)))?.group.name
  }
  expect([12, 11, 52, 51].map(without)).toEqual([undefined, 'Milk', undefined, 'Cream'])
})

/**
 * Used both for the dish's own maximum and for the limit of a day. For the latter the number is
 * the full limit: with 3 a day and 1 taken, the quantity becomes 2, but the message says 3.
 */
const atOnce = 'ONLY__NUMBER__ALLOWED_AT_ONCE'
const inStock = 'THIS_ITEM_ONLY_HAS__NUMBER__LEFT_IN_STOCK'
const atLeast = 'YOU_MUST_ORDER_AT_LEAST__NUMBER__AT_ONCE'

it.each<[string, Received<MenuItem>, number, [max: number, taken: number] | null, number, string?, number?]>([
  [
    'more than there is',
    { maxQuantity: 5, menuItemLevels: [{ inventoryLevel: 10 }] },
    12,
    null,
    10,
    inStock,
    10,
  ],
  [
    'more than one may have',
    { maxQuantity: 5, menuItemLevels: [{ inventoryLevel: 10 }] },
    7,
    null,
    5,
    atOnce,
    5,
  ],
  ['all there is', { menuItemLevels: [{ inventoryLevel: 3 }] }, 3, null, 3],
  ['less than the least', { minQuantity: 2 }, 1, null, 2, atLeast, 2],
  ['more than a day allows', {}, 5, [3, 1], 2, atOnce, 3],
  ['some on a day that allows no more', {}, 2, [3, 4], 1, atOnce, 3],
])('wanting %s', (_what, item, wanted, limit, quantity, message, number) => {
  // Levels given by a case replace the default list as a whole.
  const dish = open({ menuItemLevels: [{ price: 100 }], ...item })
  const { data, notice } = withAmount(dish, wanted, limit && { max: limit[0], taken: limit[1] })
  // A dish never goes below 1, even on a used-up day: with a limit of 3 and 4 taken, -1 would be
  // left, and the quantity is 1.
  expect(data.selectedQuantity).toBe(quantity)
  expect(notice && [notice.message, notice.number]).toEqual(message && [message, number])
})

it('prices what lies on a plate or in a box, whichever it is said to be', () => {
  const salad = { ...links([3]), priceByWeight: true, menuItemLevels: [{ price: 1199, netWeightUnit: 'kg' }] }
  // The 750 g include the plate: 750 - 480 leaves 270 g. At 1199 a kilogram that is 323.73, which
  // is cut to 323.
  const onPlate = weighed(open(salad), 750)
  // The reading of the scale stays and only the container changes, so 750 - 25 gives 725 g.
  const inBox = withOnly(onPlate, choiceOf(onPlate, 3), modifierOf(onPlate, 32))
  const figures = (data: MenuItemData) => [data.weightInGrams, itemPrice(data)?.selectedItemTotalPrice]
  expect([figures(onPlate), figures(inBox)]).toEqual([
    [270, 323],
    [725, 869],
  ])
  // An edited line brings only the weight of the food.
  const line = fittedToSize(open(salad, { weightInGrams: 270 }))
  // The 270 g of food and the 480 g of the plate give back the 750 g on the scale, so that
  // changing to the box leads to 725 g here too.
  expect(figures(withOnly(line, choiceOf(line, 3), modifierOf(line, 32)))).toEqual([725, 869])
})

it.each([
  [0, { total: 0, each: 100 }],
  [1, { total: 100, each: 0 }],
  [2, { total: 160, each: 60 }],
  [4, { total: 340, each: 120 }],
])('shows what %i units cost, and one more', (units, price) => {
  // The first unit costs 100, the second and third 60, and later ones the modifier's own 120. Four
  // units make 100 + 60 + 60 + 120 = 340. With exactly one unit chosen, the price of the next is
  // left out.
  const priceBands = [
    { endQuantity: 1, price: 100 },
    { endQuantity: 3, price: 60 },
  ]
  const shots = { id: 4, name: 'Shots', modifiers: [{ id: 41, price: 120, maxQuantity: 9, priceBands }] }
  const data = setupMenuItemData(sampleItem(links([], [4])), null, sampleGroups(shots), {
    modifierObjects: [{ modifierId: 41, quantity: units }],
  })
  expect(modifierPrice(data, data.choices[0]!, modifierOf(data, 41))).toEqual(price)
})

it('shows no prices of modifiers until the price of their group is used up', () => {
  const modifiers = [
    { id: 41, price: 100, maxQuantity: 9 },
    { id: 42, price: 80, maxQuantity: 9 },
  ]
  const priceBands = [
    { endQuantity: 2, price: 0 },
    { endQuantity: 3, price: 50 },
  ]
  const group = { id: 4, name: 'Toppings', maxLimit: 0, modifiers, priceBands }
  // The position gives the modifier: chosen(1, 2) means one unit of 41 and two of 42.
  const chosen = (...units: number[]) =>
    setupMenuItemData(sampleItem(links([], [4])), null, sampleGroups(group), {
      modifierObjects: units.map((quantity, index) => ({ modifierId: 41 + index, quantity })),
    })
  const shown = (data: MenuItemData) => {
    const [choice] = data.choices as [never]
    const each = [41, 42].map((id) => modifierPrice(data, choice, modifierOf(data, id)).each)
    return [groupPrice(data, choice), ...each]
  }
  // Two units are still within the free band, so only the group announces the next price, 50.
  expect(shown(chosen(1, 1))).toEqual([{ total: 0, each: 50 }, 0, 0])
  // The third unit costs 50 and uses up the bands. From then on modifiers show their own prices,
  // 80 for 42, but 41 shows none because exactly one unit of it is chosen.
  expect(shown(chosen(1, 2))).toEqual([{ total: 50, each: 0 }, 0, 80])
})
