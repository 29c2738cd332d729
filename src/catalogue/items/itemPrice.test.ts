/*
 * Prices configured items and compares the parts of the result. Each row holds a sample item,
 * changes to its fresh configuration and the fields to expect, or null for no price. An item with
 * a single level is priced without any choice of size.
 */
import { expect, it } from 'vitest'
import { links, sampleGroups, sampleItem } from '../../../testing/menu'
import type { Received, MenuItem } from '../records/menu'
import { itemPrice } from './itemPrice'
import { setupMenuItemData, type MenuItemData } from './menuItemData'

/**
 * Group 3 hangs under modifier 11, so its choices have the key '11/3'. In group 4 the bands
 * replace the modifiers' own prices: two units of 41 and one of 42 add 50, not 260.
 */
const groups = sampleGroups(
  {
    id: 1,
    modifiers: [
      { id: 11, price: 50, nestedModifierGroups: [{ modifierGroupId: 3 }] },
      { id: 12, price: 70 },
    ],
  },
  { id: 2, maxLimit: 9, modifiers: [{ id: 21, price: 30 }] },
  { id: 3, maxLimit: 9, modifiers: [{ id: 31, price: 15 }] },
  {
    id: 4,
    maxLimit: 9,
    priceBands: [
      { endQuantity: 2, price: 0 },
      { endQuantity: 10, price: 50 },
    ],
    modifiers: [
      { id: 41, price: 80 },
      { id: 42, price: 100 },
    ],
  },
)

const weighed = { priceByWeight: true }

// With deposits, 350 + 50 + 2 × 30 make a unit price of 460, and two units with their deposit of
// 10 cost 940. For the weight, 1199 × 255 / 1000 is 305.745, cut to 305. The unweighed item costs
// 1200 × 0.453592 and ignores its quantity of 3.
it.each<[string, Received<MenuItem>, Partial<MenuItemData>, object | null]>([
  ['nothing until a size is chosen', { menuItemLevels: [{ price: 1 }, { price: 2 }] }, {}, null],
  [
    'modifiers and deposits, for each unit',
    { ...links([1], [2]), menuItemLevels: [{ price: 350, recycleDeposit: 10 }] },
    { selectedQuantity: 2, selectedModifiers: { 1: { 11: 1 }, 2: { 21: 2 } } },
    { unitPrice: 460, recycleDeposit: 10, selectedItemTotalPrice: 940 },
  ],
  [
    'what is nested only while its modifier is chosen',
    { ...links([1]), menuItemLevels: [{ price: 100 }] },
    { selectedModifiers: { 1: { 11: 1 }, '11/3': { 31: 2 } } },
    { unitPrice: 180 },
  ],
  [
    'nothing for what waits under another modifier',
    { ...links([1]), menuItemLevels: [{ price: 100 }] },
    { selectedModifiers: { 1: { 12: 1 }, '11/3': { 31: 2 } } },
    { unitPrice: 170 },
  ],
  [
    'the units of a group with bands together',
    { ...links([], [4]), menuItemLevels: [{ price: 100 }] },
    { selectedModifiers: { 4: { 41: 2, 42: 1 } } },
    { unitPrice: 150 },
  ],
  [
    'a weight, rounded down once',
    { ...weighed, menuItemLevels: [{ price: 1199 }] },
    { weightInGrams: 255 },
    { selectedItemTotalPrice: 305 },
  ],
  // 1.16 kg at 25: 1.16 * 25 is a little less than 29 in binary fractions.
  [
    'a weight without loss',
    { ...weighed, menuItemLevels: [{ price: 25 }] },
    { weightInGrams: 1160 },
    { selectedItemTotalPrice: 29 },
  ],
  [
    'one pound of a weighed item that wasn’t weighed yet',
    { ...weighed, ...links([1]), menuItemLevels: [{ price: 1200 }] },
    { selectedQuantity: 3 },
    { selectedItemTotalPrice: 544.3104 },
  ],
  [
    'the premium of a deal apart',
    { menuItemLevels: [{ price: 100, premiumCharge: 75 }] },
    { selectedQuantity: 2 },
    { premiumCharge: 150, selectedItemTotalPrice: 200 },
  ],
])('counts %s', (_, item, changes, expected) => {
  // The changes replace whole fields, so a row's selectedModifiers takes the place of the initial
  // choices instead of adding to them.
  const price = itemPrice({ ...setupMenuItemData(sampleItem(item), null, groups), ...changes })
  if (expected) expect(price).toMatchObject(expected)
  else expect(price).toBeNull()
})
