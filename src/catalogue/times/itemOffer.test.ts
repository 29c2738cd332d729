/*
 * Checks whether an item can be ordered, is left out or shows as out of stock, by laying each
 * row's changes over a plain item and store. The clock stands at 15:00, after the lunch hours some
 * rows use.
 */
import { expect, it } from 'vitest'
import { aStore, at } from '../../../testing/times'
import type { MenuItem } from '../records/menu'
import type { ModifierGroup } from '../records/modifiers'
import { menuItemShowCheckTimed, type ItemOffer, type OfferContext } from './itemOffer'
import { ORDER_PLATFORM } from './orderPlatform'

/**
 * A quantity of 0 also makes the modifier inactive, so it adds nothing to what can be chosen.
 */
const group = (minLimit: number, ...maxQuantities: number[]) =>
  ({
    minLimit,
    modifiers: maxQuantities.map((maxQuantity) => ({ maxQuantity, isActive: maxQuantity > 0 })),
  }) as ModifierGroup

/**
 * Group 1 asks for three choices but has room for two, and group 2 asks for exactly its two. Group
 * 3 has room for none of the one it asks for, yet its row expects an offer, so it must drop out
 * before the capacities are compared.
 */
const context: OfferContext = {
  now: at('15:00'),
  platform: ORDER_PLATFORM.phoneApp,
  isKioskTablet: false,
  groups: new Map([
    [1, group(3, 1, 1)],
    [2, group(2, 1, 1)],
    [3, group(1, 0)],
  ]),
  customerHasMatchingCustomerGroup: (ids) => !ids.length || ids.includes(7),
}

/**
 * One level that isn't hidden is needed: an empty list would count as all levels hidden.
 */
const soup = {
  menuItemLevels: [{ hidden: false }],
  menuItemModifierGroups: [],
  menuItemModifierGroupsMultipleSelect: [],
  menuItemCustomerGroupIds: [],
} as unknown as MenuItem
const link = (id: number) => [{ modifierGroup: { id }, defaultCollapseState: 0 as const }]
/**
 * Ends at minute 870, before the current minute 900, but on another day the check starts from
 * minute 0.
 */
const lunch = { openHour: 11, closeHour: 14, closeMinute: 30 }

const offered = { offered: true, hideFromCustomer: false }
const notShown = { offered: false, hideFromCustomer: true }
const notOffered = { offered: false, hideFromCustomer: false }

it.each<
  [
    string,
    Partial<MenuItem>,
    Partial<ItemOffer>,
    { date?: Date; strict?: boolean; shows?: boolean; kiosk?: boolean }?,
  ]
>([
  ['an item without limits', {}, { ...offered, hidden: false }],
  [
    'with all sizes out of stock',
    { menuItemLevels: [{ hidden: true }] as never },
    { ...offered, hidden: true },
  ],
  ['after its time', lunch, notShown],
  ['before its time tomorrow', lunch, offered, { date: at('9:00', 'Tue') }],
  ['after its time, where the menu keeps such items', lunch, offered, { shows: true }],
  ['after its time, strictly', lunch, notShown, { shows: true, strict: true }],
  ['by weight', { priceByWeight: true }, notShown],
  ['by weight at the kiosk', { priceByWeight: true }, offered, { kiosk: true }],
  ['for other customers', { menuItemCustomerGroupIds: [8] }, { ...notShown, hidden: true }],
  ['for this customer', { menuItemCustomerGroupIds: [7, 8] }, offered],
  [
    'with fewer choices left than one must take',
    { menuItemModifierGroupsMultipleSelect: link(1) },
    notOffered,
  ],
  ['with just enough choices', { menuItemModifierGroups: link(2) }, offered],
  ['with a group that has nothing left', { menuItemModifierGroups: link(3) }, offered],
])('%s', (_, item, expected, { date = at('15:00'), strict = false, shows = false, kiosk = false } = {}) => {
  const store = aStore({ showOutOfServiceHoursMenuItemsMobile: shows })
  const offer = menuItemShowCheckTimed(
    { ...soup, ...item },
    store,
    date,
    { ...context, isKioskTablet: kiosk },
    strict,
  )
  // Compares only the fields that a row names, so most rows leave hidden open.
  expect(offer).toMatchObject(expected)
})
