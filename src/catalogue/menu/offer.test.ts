import { expect, it } from 'vitest'
import { links, sampleGroups, sampleItem } from '../../../testing/menu'
import { aStore, at } from '../../../testing/times'
import { canMeetChoices, suitableGroups } from '../items/suitableGroups'
import type { MenuItem, MenuSubcategory, Received } from '../records/menu'
import type { ReceivedStore } from '../stores/normaliseStore'
import { ORDER_PLATFORM } from '../times/orderPlatform'
import { isServed, type Occasion } from './offer'
import { offerProfiles } from './offerProfiles'

/** Places in the order of the columns below. */
const places = ['menu', 'deal', 'favourites', 'scanAndGo', 'suggestions'] as const

interface Row {
  item?: Received<MenuItem>
  part?: Partial<MenuSubcategory>
  store?: ReceivedStore
  occasion?: Partial<Occasion>
}

const lunch = { openHour: 11, closeHour: 14 }
const collection = { hasOfficeCollection: true }
const scanOnly = { hasOfficeCollection: false, hasScanAndGo: true, showScanAndGoItems: true }

/** Each row tells of a Monday at 14:00, in week 2 of the menu. 1: on offer. */
it.each<[string, Row, string]>([
  ['at any time', {}, '1 1 1 1 1'],
  ['when the store takes no orders', { occasion: { isOrderable: false } }, '0 0 0 1 1'],
  ['of this week', { part: { week: 2 } }, '1 1 1 1 1'],
  ['of another week', { part: { week: 1 } }, '0 0 0 1 0'],
  ['of another weekday', { part: { dayOfWeek: 3 } }, '0 1 0 1 0'],
  ['when its hours are over', { item: lunch }, '0 0 0 0 0'],
  ['before its hours', { item: lunch, occasion: { now: at('9:00') } }, '1 1 1 1 1'],
  ['with hours, tomorrow', { item: lunch, occasion: { date: at('0:00', 'Tue') } }, '1 1 1 1 1'],
  [
    'out of hours in a store that doesn’t mind',
    { item: lunch, store: { showOutOfServiceHoursMenuItemsMobile: true } },
    '1 1 1 0 0',
  ],
  [
    'out of hours that don’t hold on phones',
    { item: { ...lunch, bypassTimeResOnMobile: true } },
    '1 1 1 1 1',
  ],
  [
    'kept out of events',
    { item: { excludedFromHospitality: true }, occasion: { orderType: 4 } },
    '0 0 1 1 1',
  ],
  ['that can’t be ordered ahead', { item: { excludedFromOfficeCollection: true } }, '0 0 0 1 1'],
  [
    'that can be scanned instead',
    { item: { excludedFromOfficeCollection: true }, store: scanOnly },
    '1 1 1 1 1',
  ],
  ['in a store without collection', { store: { hasOfficeCollection: false } }, '0 0 0 1 1'],
  ['sold by weight', { item: { priceByWeight: true } }, '0 0 0 1 0'],
  [
    'sold by weight beside a scale',
    { item: { priceByWeight: true }, occasion: { viewer: { isKioskTablet: true, customerGroupIds: [] } } },
    '1 1 1 1 1',
  ],
  ['sold in deals only', { occasion: { isOnlyInDeals: () => true } }, '0 1 1 1 0'],
  ['of a tax category that is always scanned', { item: { ...lunch, taxCategory: 1 } }, '0 0 0 1 0'],
  ['for other customers', { item: { menuItemCustomerGroups: [{ customerGroupId: 8 }] } }, '0 0 0 0 0'],
])('a dish %s', (_, { item = {}, part = {}, store = {}, occasion }, expected) => {
  const here: Occasion = {
    now: at('14:00'),
    date: at('14:00'),
    store: aStore({ ...collection, ...store }),
    orderType: 7,
    platform: ORDER_PLATFORM.phoneApp,
    viewer: { isKioskTablet: false, customerGroupIds: [7] },
    isOrderable: true,
    week: 2,
    isOnlyInDeals: () => false,
    ...occasion,
  }
  const dish = sampleItem({ menuItemLevels: [{}], ...item })
  const offered = places.map((place) => Number(isServed(dish, part, here, offerProfiles[place])))
  expect(offered.join(' ')).toBe(expected)
})

const nuts = [{ id: 5, contamination: 1 as const }]
const groups = sampleGroups(
  { id: 1, minLimit: 3, modifiers: [{ id: 11 }, { id: 12 }] },
  { id: 2, minLimit: 2, modifiers: [{ id: 21 }, { id: 22 }] },
  { id: 3, minLimit: 1, modifiers: [{ id: 31, isActive: false }] },
  { id: 4, minLimit: 0, modifiers: [{ id: 41, allergens: nuts }] },
  {
    id: 5,
    minLimit: 1,
    modifiers: [
      { id: 51, allergens: nuts },
      { id: 52, isActive: false },
    ],
  },
)

it.each([
  ['with fewer choices left than one must take', links([], [1]), false, false],
  ['with just enough choices', links([], [2]), true, true],
  ['whose store has emptied a group', links([3], [3]), true, true],
  ['whose extras all have nuts', links([], [4]), true, true],
  ['whose bread has nuts', links([4]), true, false],
  ['that must have one of several with nuts', links([], [5]), true, false],
])('a dish %s', (_, item, forAnybody, withAllergy) => {
  const suitable = suitableGroups(groups, ({ id }) => id === 5)
  const canMeet = [groups, suitable].map((left) => canMeetChoices(sampleItem(item), groups, left))
  expect(canMeet).toEqual([forAnybody, withAllergy])
  // A modifier that the kitchen has taken off stays off.
  expect(suitable.get(5)!.modifiers.map(({ isActive }) => isActive)).toEqual([false, false])
  expect(groups.get(5)!.modifiers.map(({ isActive }) => isActive)).toEqual([true, false])
})
