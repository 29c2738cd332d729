import { expect, it } from 'vitest'
import { anybody } from '../../../testing/menu'
import { aStore, at } from '../../../testing/times'
import type { MenuSubcategory, Received } from '../records/menu'
import { ORDER_PLATFORM } from '../times/orderPlatform'
import { buildMenu } from './buildMenu'
import { mergedParts, servedMenu, type ServedContext } from './menuParts'

/** A Friday in week 2 of the menu. */
const context: ServedContext = {
  occasion: {
    now: at('9:00', 'Fri'),
    date: at('9:00', 'Fri'),
    store: aStore(),
    orderType: 0,
    platform: ORDER_PLATFORM.phoneApp,
    viewer: { isKioskTablet: false, customerGroupIds: [] },
    isOrderable: true,
    week: 2,
    isOnlyInDeals: () => false,
  },
  isUsedUp: ({ maxNumberItemsAllowedPerBasket }) => maxNumberItemsAllowedPerBasket === 3,
  deals: () => [],
}
const soup = { id: 1, menuItemLevels: [{ id: 1 }] }
const popular = { id: -1, menuItems: [soup] }

/** Ids of the parts with their dishes, such as `-1: 1 2`. */
const partsOf = (...categories: Received<MenuSubcategory>[][]) => {
  const menu = buildMenu(
    categories.map((menuSubcategories, id) => ({ id, menuSubcategories })),
    anybody,
  )
  return mergedParts(servedMenu(menu, context)).map(
    ({ id, menuItems }) => `${id}: ${menuItems.map((item) => item.id).join(' ')}`,
  )
}

it.each<[string, Received<MenuSubcategory>, boolean]>([
  ['for every day', {}, true],
  ['for Fridays', { dayOfWeek: 5 }, true],
  ['for Tuesdays', { dayOfWeek: 2 }, false],
  ['that the backend hides', { hideFromCustomer: true }, false],
  ['that was hidden in another week', { hideFromCustomer: true, week: 2 }, true],
  ['of another week', { week: 1 }, false],
  ['for scales', { priceByWeight: true }, false],
  ['of which one has had enough', { maxNumberItemsAllowedPerBasket: 3 }, false],
  ['without dishes', { menuItems: [] }, false],
])('a part of the menu %s is shown: %s', (_, part, isShown) => {
  expect(partsOf([popular, { id: 7, menuItems: [soup], ...part }])).toEqual(isShown ? ['-1: 1', '7: 1'] : [])
})

it('puts parts that several categories have together, and what is popular first', () => {
  const salad = { id: 2, menuItemLevels: [{ id: 2 }] }
  const food = [popular, { id: 7, menuItems: [soup] }]
  const more = [
    { id: -1, menuItems: [salad, soup] },
    { id: 8, menuItems: [salad, soup] },
    { id: 7, menuItems: [salad] },
  ]
  expect(partsOf(food, more)).toEqual(['-1: 1 2', '7: 1 2', '8: 2 1'])
})
