/*
 * Sends small samples through the menu's builders and checks what comes out, from single sizes
 * through items and subcategories to a whole menu. The table rows pair what the backend sends with
 * what differs in the context, so each rule is seen apart from the others.
 */
import { describe, expect, it } from 'vitest'
import { anybody, links, sampleItem, sampleLevel, sampleSubcategory } from '../../../testing/menu'
import type { MenuItem, MenuItemLevel, MenuSubcategory, Received } from '../records/menu'
import type { Store } from '../records/store'
import { buildMenu, getWeighedItemsSubcategory } from './buildMenu'
import type { MenuContext } from './menuContext'

/**
 * The facts come last in the spread, so they win over those of the usual store, and its other
 * fields stay filled.
 */
const store = (facts: Partial<Store>) => ({ store: { ...anybody.store, ...facts } })

describe('a level', () => {
  // The role's price needs both a role and a site: 300 becomes 250 for role 3, but stays 300 with
  // `buildingId: null`. A stock of 0 hides a size only together with `toggleHideActive`, and a
  // stock that isn't sent doesn't count as 0.
  it.each<[string, Received<MenuItemLevel>, Partial<MenuContext>, Partial<MenuItemLevel>]>([
    [
      'has the price of the customer’s role',
      { price: 300, priceGroups: { 3: 250 } },
      { buildingRoleId: 3 },
      { price: 250, basePrice: 300 },
    ],
    ['has its own price without a role', { price: 300, priceGroups: { 3: 250 } }, {}, { price: 300 }],
    [
      'has its own price away from any site',
      { price: 300, priceGroups: { 3: 250 } },
      { buildingRoleId: 3, buildingId: null },
      { price: 300 },
    ],
    ['belongs to the site where the store names none', {}, {}, { buildingIdList: [7] }],
    ['belongs to the sites of its store', {}, store({ buildingIdList: [8, 9] }), { buildingIdList: [8, 9] }],
    [
      'is hidden once its stock is used up',
      { inventoryLevel: 0, toggleHideActive: true },
      {},
      { hidden: true },
    ],
    [
      'stays where nobody asked for that',
      { inventoryLevel: 0, toggleHideActive: false },
      {},
      { hidden: false },
    ],
    ['stays where no stock is counted', { toggleHideActive: true }, {}, { hidden: false }],
    [
      'has no deposit in stores without',
      { recycleDeposit: 25 },
      store({ bottleDeposits: false }),
      { recycleDeposit: 0 },
    ],
    ['keeps the grade of its scores only', { ecoScore: 'A_MAX' }, {}, { ecoScore: 'A', nutriScore: '' }],
  ])('%s', (_, sent, context, expected) => {
    // Only the fields that a row names are compared, so a row needn't repeat the defaults.
    expect(sampleLevel(sent, context)).toMatchObject(expected)
  })

  it('takes deposits and carbon from its item', () => {
    // The first size sends no deposit and takes 25 from the item, while the second keeps its own
    // 10. Neither sends carbon, so both get 80.
    const item = sampleItem({
      recycleDeposit: 25,
      carbonFootprint: 80,
      menuItemLevels: [{}, { recycleDeposit: 10 }],
    })
    expect(item.menuItemLevels).toMatchObject([
      { recycleDeposit: 25, carbonFootprint: 80 },
      { recycleDeposit: 10, carbonFootprint: 80 },
    ])
  })
})

describe('an item', () => {
  // The rows about customer groups send one empty size on purpose: an item without sizes counts as
  // hidden whatever its groups are. The weight rate follows the first size alone, so kg gives 1
  // although the second size is in g. An age that is sent wins over the one for alcohol: 16 stays
  // 16, and only a missing age becomes 18.
  it.each<[string, Received<MenuItem>, Partial<MenuContext>, Partial<MenuItem>]>([
    ['with alcohol is for adults', { alcoholABV: 0.05 }, {}, { ageRestriction: 18 }],
    ['with an age of its own keeps it', { alcoholABV: 0.05, ageRestriction: 16 }, {}, { ageRestriction: 16 }],
    ['shows the price of a weight in pounds at first', {}, {}, { weightRate: 0.453592 }],
    [
      'shows it in the unit of its first size',
      { menuItemLevels: [{ netWeightUnit: 'kg' }, { netWeightUnit: 'g' }] },
      {},
      { weightRate: 1 },
    ],
    [
      'gets the single grade of some stores',
      { carbonFootprint: 9, carbonFootprintCategory: 'C' },
      store({ tagIds: [30] }),
      { carbonFootprintCategory: 'A' },
    ],
    ['is a favourite', {}, { favouriteItemIds: new Set([100]) }, { favourite: true }],
    [
      'has pictures of its sizes',
      { menuItemLevels: [{ photoFilename: 'default.png' }, { photoFilename: 'big.png' }] },
      {},
      { hasMenuItemLevelImage: true },
    ],
    [
      'is spoken by its other name',
      { alternativeName: 'Tea', menuItemLevels: [{ hidden: true }] },
      {},
      { voiceOverName: 'Tea Out of Stock' },
    ],
    ['is sold out with all of its sizes', { menuItemLevels: [{ hidden: true }] }, {}, { hidden: true }],
    [
      'for a group of customers is theirs',
      { menuItemCustomerGroups: [{ customerGroupId: 12 }], menuItemLevels: [{}] },
      { customerGroupIds: [4, 12] },
      { hidden: false },
    ],
    [
      'for a group of customers is nobody else’s',
      { menuItemCustomerGroups: [{ customerGroupId: 12 }], menuItemLevels: [{}] },
      {},
      { hidden: true },
    ],
    [
      'survives null in place of lists',
      { menuItemLevels: null, menuItemModifierGroups: null, activeAllergens: null, weightRate: null },
      {},
      { menuItemLevels: [], activeAllergens: [], weightRate: 0.453592 },
    ],
  ])('%s', (_, sent, context, expected) => {
    expect(sampleItem(sent, context)).toMatchObject(expected)
  })

  // Label 42 marks a dish with something to choose. Several sizes put it on each of them, even on
  // the hidden one, and so do modifiers on a single size. In the last row the second size is
  // hidden by hand, which leaves one to choose from, so the 42 that was sent is taken away.
  it.each<[string, Received<MenuItem>, number[][]]>([
    ['several sizes', { menuItemLevels: [{}, {}, { hidden: true }] }, [[42], [42], [42]]],
    [
      'modifiers',
      {
        ...links([1]),
        menuItemLevels: [
          {
            dietaryLabels: [
              { id: 42, type: 1 },
              { id: 1, type: 1 },
            ],
          },
        ],
      },
      [[1, 42]],
    ],
    [
      'nothing',
      { menuItemLevels: [{ dietaryLabels: [{ id: 42, type: 1 }] }, { hiddenManually: true }] },
      [[], []],
    ],
  ])('with %s to choose says so', (_, sent, expected) => {
    // Ids are compared in order and in full: 42 must come after the other labels and may not
    // appear twice.
    expect(sampleItem(sent).menuItemLevels.map((level) => level.dietaryLabels.map(({ id }) => id))).toEqual(
      expected,
    )
  })
})

describe('a subcategory', () => {
  // Style 0 is a real choice and wins over the store's 1; only a missing style or -1 falls back to
  // the store. The listed id 1038008 overrules even a style that was sent. The same file name
  // leads to another folder once the subcategory holds deals.
  it.each<[string, Received<MenuSubcategory>, Partial<MenuContext>, Partial<MenuSubcategory>]>([
    ['has a style of its own', { displayStyle: 0 }, store({ displayStyle: 1 }), { displayStyle: 0 }],
    [
      'has the style of its store',
      {},
      store({ displayStyle: 1 }),
      { displayStyle: 1, maxNumberItemsAllowedPerBasket: -1 },
    ],
    ['may always be a list', { id: 1038008, displayStyle: 0 }, {}, { displayStyle: 1 }],
    [
      'has the partner’s picture',
      { photoFilename: 'a.png' },
      {},
      { imageFilePath: 'images/menu-items-v2/food/a.png' },
    ],
    [
      'has the picture of its deals',
      { photoFilename: 'a.png', mealDeal: true },
      {},
      { imageFilePath: 'images/meal-deals/a.png' },
    ],
    [
      'may hold a deal without groups',
      { mealDeal: true, mealDeals: [{ id: 5 }] },
      {},
      { mealDeals: [expect.objectContaining({ menuItemModifierGroups: [] })] },
    ],
    ['has a packaged picture', { localPhotoFilename: 'a.png' }, {}, { imageFilePath: '/img/a.png' }],
    ['has the default picture', {}, {}, { imageFilePath: 'images/default.png' }],
  ])('%s', (_, sent, context, expected) => {
    expect(sampleSubcategory(sent, context)).toMatchObject(expected)
  })
})

it('shows weighed items on a phone that has scanned their weight', () => {
  // Only the first item has both flags, and one alone isn't enough. Without sizes all three come
  // out hidden, which the choice of weighed items doesn't look at.
  const menuItems = [
    { id: 1, priceByWeight: true, showForWeighAndPay: true },
    { id: 2, priceByWeight: true },
    { id: 3, showForWeighAndPay: true },
  ]
  const menu = buildMenu([{ id: 1, menuSubcategories: [{ id: 2, menuItems }] }], anybody)
  expect(getWeighedItemsSubcategory(menu).menuItems.map(({ id }) => id)).toEqual([1])
})
