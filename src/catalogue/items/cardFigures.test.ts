import { expect, it } from 'vitest'
import { links, sampleGroups, sampleItem } from '../../../testing/menu'
import type { EnergyLevel, MenuItem, MenuItemLevel, Received } from '../records/menu'
import type { Modifier } from '../records/modifiers'
import {
  getDefaultCaloriesForMenuItem,
  getDefaultDepositForMenuItem,
  getDefaultVariablesForMenuItem,
  getMinPriceForMenuItem,
} from './cardFigures'
import { defaultModifiers } from './defaultModifiers'

const texts = {
  t: (key: string) => key,
  message: (key: string, values: object = {}) => `${key} ${Object.values(values).join()}`,
}
const currency = { formatCount: (count: number) => count.toLocaleString('en') }
const energy = (unit: string, amount: number): EnergyLevel => ({ id: 1, name: '', unit, amount })

/** An item whose default modifier is the given one; `several`: chosen as often as its `defaultQuantity`. */
const card = (item: Received<MenuItem>, modifier: Received<Modifier>, several = false) => {
  const groups = sampleGroups({ id: 1, modifiers: [{ id: 11, ...modifier }] })
  const linked = sampleItem({ ...(several ? links([], [1]) : links([1])), ...item })
  for (const link of linked.menuItemModifierGroups) link.defaultModifier = { id: 11 }
  return [linked, defaultModifiers(linked, groups)] as const
}

it.each<[string, Received<MenuItem>, Received<Modifier>, boolean, string]>([
  ['nothing when nothing is known', { menuItemLevels: [{}] }, {}, false, ''],
  ['a known zero', { menuItemLevels: [{ energyLevels: [energy('Kcal', 0)] }] }, {}, false, '0 KCAL'],
  [
    'the last level that has energy, and kilojoules of a modifier without calories',
    { menuItemLevels: [{ energyLevels: [energy('Kjoules', 836.8)] }, {}] },
    { energyLevels: [energy('Kcal', 0), energy('Kjoules', 418.4)] },
    false,
    '300 KCAL',
  ],
  [
    'modifiers as often as they are chosen, and as the level holds them',
    {
      menuItemLevelNutrientAmounts: { 1: { 11: 3 } },
      menuItemLevels: [{ energyLevels: [energy('Kcal', 1100)] }],
    },
    { energyLevels: [energy('Kcal', 10)], defaultQuantity: 2, calories: 10, perUnit: true },
    true,
    '1,160 KCAL',
  ],
])('shows %s', (_, item, modifier, several, expected) => {
  expect(getDefaultCaloriesForMenuItem(...card(item, modifier, several), { currency, texts })).toBe(expected)
})

it.each<[number | null, number, string]>([
  [1500, 2400, '_NUMBER__HOURS_V2 1.1'],
  [90, 0, '_NUMBER__MINS_V2 2'],
  [0, 0, ''],
  [null, 600, ''],
])('an item of %s seconds with a modifier of %i takes %s', (own, modifier, expected) => {
  const sent = { preparationTimeInSeconds: own, menuItemLevels: [{ carbonFootprint: 100.7 }] }
  expect(
    getDefaultVariablesForMenuItem(
      ...card(sent, { preparationTimeInSeconds: modifier, carbonFootprint: 5 }),
      texts,
    ),
  ).toEqual({ carbonFootprint: 105, displayPreparationTime: expected })
})

const level = (fields: Partial<MenuItemLevel>) =>
  ({ price: 0, recycleDeposit: 0, cateringDeposit: 0, ...fields }) as MenuItemLevel

it.each<[string, number | null, Partial<MenuItemLevel>[], boolean]>([
  ['the cheapest size that is left', 300, [{ price: 300 }, { price: 250, hidden: true }], false],
  [
    'the cheapest size, with none left',
    250,
    [
      { price: 300, hidden: true },
      { price: 250, hidden: true },
    ],
    false,
  ],
  ['an ounce', 28, [{ price: 1000, netWeightUnit: 'oz' }], true],
  ['a pound, where no unit is named', 454, [{ price: 1000 }], true],
  ['the unit named before', 28, [{ price: 2000, netWeightUnit: 'oz' }, { price: 1000 }], true],
  ['nothing', null, [], false],
])('a card shows the price of %s', (_, price, levels, priceByWeight) => {
  expect(getMinPriceForMenuItem({ priceByWeight, menuItemLevels: levels.map(level) })).toBe(price)
})

it('a card shows the first deposit', () => {
  const levels = [{}, { recycleDeposit: 15, cateringDeposit: 10 }, { recycleDeposit: 5 }].map(level)
  expect(getDefaultDepositForMenuItem({ menuItemLevels: levels })).toBe(25)
  expect(getDefaultDepositForMenuItem({ menuItemLevels: [] })).toBe(0)
})
