/*
 * Checks which virtual subcategories come before the real ones, in which order and with which
 * dishes. One small menu is built once and shared by the cases, which change only the context in
 * which it is displayed. Results are reduced to ids, while names and pictures have a test of their
 * own.
 */
import { expect, it } from 'vitest'
import { anybody } from '../../../testing/menu'
import type { MealDeal } from '../records/promotions'
import type { Store } from '../records/store'
import { buildMenu } from './buildMenu'
import { displayMenu, type DisplayContext } from './displayMenu'

/**
 * Item 31 stands in both parts of category 1, so a virtual subcategory that gathers from both has
 * to drop one of the two.
 */
const menu = buildMenu(
  [
    {
      id: 1,
      menuSubcategories: [
        {
          id: 3,
          menuItems: [
            { id: 31, popular: true },
            { id: 32, menuItemLevels: [{ id: 321 }, { id: 322 }] },
          ],
        },
        {
          id: 4,
          menuItems: [
            { id: 41, popular: true },
            { id: 31, popular: true },
          ],
        },
      ],
    },
    { id: 2, menuSubcategories: [{ id: 5, menuItems: [{ id: 51 }] }] },
  ],
  anybody,
)

const context: DisplayContext = {
  ...anybody,
  allowedSubcategoryIds: [],
  favouriteLevelIds: new Set(),
  itemPromotions: {},
  mealDeals: [],
  isKioskTablet: false,
  texts: { lookUp: (key) => `${key}!` },
}

/**
 * One list for each subcategory: its id, then those of its dishes. Meal deals aren't dishes, so
 * their subcategory comes out as `[-4]`.
 */
const shown = (changes: Partial<DisplayContext>) =>
  displayMenu(menu, { ...context, ...changes }).map((category) =>
    category.menuSubcategories.map(({ id, menuItems }) => [id, ...menuItems.map((item) => item.id)]),
  )

/**
 * Both favourite sizes belong to item 32, which still appears once under -2. The promotion goes by
 * item id and so puts -3 into category 2 alone, while the deal puts -4 into both categories.
 */
const everything = {
  favouriteLevelIds: new Set([321, 322]),
  itemPromotions: { 51: { type: 'ItemDiscountPromotion', name: 'Half price' } },
  mealDeals: [{ id: 9 } as MealDeal],
}

it.each<[string, Partial<DisplayContext>, number[][][]]>([
  [
    'what is popular',
    {},
    [
      [
        [-1, 31, 41],
        [3, 31, 32],
        [4, 41, 31],
      ],
      [[5, 51]],
    ],
  ],
  [
    'what is familiar, offers and deals',
    everything,
    [
      [[-1, 31, 41], [-2, 32], [-4], [3, 31, 32], [4, 41, 31]],
      [[-3, 51], [-4], [5, 51]],
    ],
  ],
  ['nothing familiar on a kiosk', { favouriteLevelIds: new Set([321]), isKioskTablet: true }, shown({})],
  [
    'only what a room may order',
    { allowedSubcategoryIds: [4, 5] },
    [
      [
        [-1, 41, 31],
        [4, 41, 31],
      ],
      [[5, 51]],
    ],
  ],
])('puts in front: %s', (_, changes, expected) => {
  expect(shown(changes)).toEqual(expected)
})

it('gives the store’s own names and pictures', () => {
  // Popular gets a name but no picture and deals the reverse, so each of the two fields is seen to
  // fall back by itself. The exclamation mark proves that a store's own name goes through the
  // texts too.
  const store = { popularSubcategoryName: 'LOVED', mealDealSubcategoryPhotoFilename: 'deal.png' } as Store
  const [category] = displayMenu(menu, { ...context, ...everything, store })
  expect(category!.menuSubcategories.map(({ name, imageFilePath }) => [name, imageFilePath])).toMatchObject([
    ['LOVED!', 'images/menu-items-v2/food/popular.jpg'],
    ['BUY_AGAIN!', 'images/menu-items-v2/food/favourites.jpeg'],
    ['MEAL_DEALS!', 'images/meal-deals/deal.png'],
    [undefined, 'images/default.png'],
    [undefined, 'images/default.png'],
  ])
})
