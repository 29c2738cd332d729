/*
 * Tests the price and calories of a meal deal, and the list of deals open to an item. The rows
 * share one deal with two groups and vary its discount or the chosen dishes. A dish is a full item
 * configuration, so its modifiers and quantity can be set too.
 */
import { expect, it } from 'vitest'
import { links, sampleGroups, sampleItem } from '../../../testing/menu'
import type { MealDeal } from '../records/promotions'
import { eligibleMealDeals } from './eligibleMealDeals'
import { calculateMealDealCalorie, calculateMealDealPrice } from './mealDealPrice'
import { setupMenuItemData, type MenuItemData } from './menuItemData'

/**
 * Modifier 21 is nested under 11 and dear on purpose: charging it would add 1000, which no
 * expected price contains.
 */
const groups = sampleGroups(
  {
    id: 1,
    maxLimit: 9,
    // The bands of the group don't count: a deal charges modifiers one by one.
    priceBands: [{ price: 0 }],
    modifiers: [
      {
        id: 11,
        price: 30,
        energyLevels: [{ id: 9, unit: 'Kjoules', amount: 418.4 }],
        nestedModifierGroups: [{ modifierGroupId: 2 }],
      },
    ],
  },
  { id: 2, maxLimit: 9, modifiers: [{ id: 21, price: 1000 }] },
)

/**
 * The negative amount isn't usable, so the second row counts.
 */
const energyLevels = [
  { id: 4, unit: 'Kcal', amount: -1 },
  { id: 4, unit: 'Kcal', amount: 200.4 },
]
const dish = (levelId: number, price: number, changes: Partial<MenuItemData> = {}) => ({
  ...setupMenuItemData(
    sampleItem({ ...links([], [1]), menuItemLevels: [{ id: levelId, price, energyLevels }] }),
    null,
    groups,
  ),
  ...changes,
})

/**
 * The premium of 50 belongs to level 1 alone. The cast is needed because only some fields of a
 * deal are given.
 */
const deal = {
  id: 5,
  price: 500,
  discountType: 0,
  menuItemModifierGroups: [
    { eligibilityGroupId: 1, menuItemData: [{ menuItemId: 100, menuItemLevelId: 1, premiumCharge: 50 }] },
    { eligibilityGroupId: 2, menuItemData: [{ menuItemId: 100, menuItemLevelId: 2, premiumCharge: 0 }] },
  ],
} as unknown as MealDeal

/** An item with levels at 300 and 350, modifiers at 60, and a premium of 50. */
const chosen = {
  1: [dish(1, 300, { selectedModifiers: { 1: { 11: 2 }, '11/2': { 21: 1 } } })],
  2: [dish(2, 350)],
}
/**
 * Together 450, below the deal's 500, and without a premium: level 3 isn't in the deal at all.
 */
const cheap = { 1: [], 2: [dish(2, 200), dish(3, 250)] }

it.each<[string, Partial<MealDeal>, Record<number, MenuItemData[]>, number]>([
  ['its price and premiums', { includesModifiers: true }, chosen, 550],
  ['modifiers on top', {}, chosen, 610],
  ['the items when they are cheaper', {}, cheap, 450],
  ['its price all the same', { allowOvercharge: true }, cheap, 500],
  ['an amount off', { discountType: 1, fixedDiscount: 100, includesModifiers: true }, chosen, 660],
  ['never less than nothing', { discountType: 1, fixedDiscount: 9999, includesModifiers: true }, chosen, 0],
  ['a fraction off, rounded', { discountType: 2, percentageDiscount: 0.25 }, { 2: [dish(2, 653)] }, 490],
  // 29 % of 50 are 14.5.
  [
    'half a unit in favour of the customer',
    { discountType: 2, percentageDiscount: 0.29 },
    { 2: [dish(2, 50)] },
    35,
  ],
  ['the sum without a discount', { discountType: 3 }, chosen, 710],
  ['an item once, however many units', {}, { 2: [dish(2, 300, { selectedQuantity: 2 })] }, 300],
])('a deal costs %s', (_, changes, selectedItems, expected) => {
  expect(calculateMealDealPrice({ mealDeal: { ...deal, ...changes }, selectedItems })).toBe(expected)
})

it('has the calories of every unit, and of modifiers as often as they are chosen', () => {
  // Three units at 200.4 are 601.2. The modifier has 418.4 kJ, or 100 kcal, and counts twice, not
  // six times: 801.2 rounds to 801.
  const selectedItems = { 1: [dish(1, 0, { selectedQuantity: 3, selectedModifiers: { 1: { 11: 2 } } })] }
  expect(calculateMealDealCalorie({ mealDeal: deal, selectedItems })).toBe(801)
})

it('lists a deal once for each size of an item, and none that a meal plan pays', () => {
  const item = sampleItem({ menuItemLevels: [{ id: 1 }, { id: 2 }, { id: 3 }] })
  // Repeating the groups lists each level twice; the first listing wins. Level 3 is in no group
  // and deal 6 is paid by a meal plan, so neither appears.
  const twice = [...deal.menuItemModifierGroups, ...deal.menuItemModifierGroups]
  const deals = [
    { ...deal, menuItemModifierGroups: twice },
    { ...deal, id: 6, hasMealPlanTender: true },
  ]
  expect(
    eligibleMealDeals(item, deals).map((each) => [
      each.mealDealId,
      each.eligibilityGroupId,
      each.menuItemLevelId,
    ]),
  ).toEqual([
    [5, 1, 1],
    [5, 2, 2],
  ])
})
