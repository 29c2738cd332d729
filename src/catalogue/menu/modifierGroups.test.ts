import { expect, it } from 'vitest'
import type { Received } from '../records/menu'
import type { Modifier, ModifierGroup } from '../records/modifiers'
import { buildModifierGroups } from './modifierGroups'

const built = (modifier: Received<Modifier>, language = 'en') =>
  buildModifierGroups(
    [
      { id: 3, modifiers: [{ id: 1, ...modifier }] },
      { id: 4, modifiers: [{ id: 7 }] },
    ],
    language,
  )[0]!.modifiers[0]!

it.each<[string, Received<Modifier>, Partial<Modifier>]>([
  [
    'one unit where nothing is said',
    {},
    { minQuantity: 0, maxQuantity: 1, isActive: true, modifierGroupId: 3 },
  ],
  ['as many as one likes for 0', { maxQuantity: 0 }, { maxQuantity: 99 }],
  ['as many as one likes for null', { maxQuantity: null }, { maxQuantity: 99 }],
  ['no minimum below 0', { minQuantity: -2 }, { minQuantity: 0 }],
  ['its picture below the modifiers', { photoFilename: 'a.png' }, { fullPhotoFilename: 'modifiers/a.png' }],
  [
    'lists where the backend sends none',
    { priceBands: null, energyLevels: null },
    { priceBands: [], energyLevels: [] },
  ],
])('gives a modifier %s', (_, sent, expected) => {
  expect(built(sent)).toMatchObject(expected)
})

it('keeps nested groups whose default is among their modifiers, or that have none', () => {
  const links = [
    { modifierGroupId: 4, defaultModifierId: 7 },
    { modifierGroupId: 4, defaultModifierId: 8 },
    { modifierGroupId: 4, defaultModifierId: null },
    { modifierGroupId: 99 },
    { modifierGroupId: 99, defaultModifierId: 7 },
  ]
  expect(built({ nestedModifierGroups: links }).nestedModifierGroups).toEqual([
    { modifierGroupId: 4, defaultModifierId: 7 },
    { modifierGroupId: 4, defaultModifierId: 0 },
    { modifierGroupId: 99, defaultModifierId: 0 },
  ])
})

it.each<[Received<ModifierGroup>, Partial<ModifierGroup>]>([
  [{}, { defaultCollapseState: 1, minLimit: 0, maxLimit: 1, isActive: false, modifiers: [], priceBands: [] }],
  [
    { defaultCollapseState: 0, maxLimit: 0, modifiers: [{ id: 1 }] },
    { defaultCollapseState: 1, maxLimit: 0, isActive: true },
  ],
  [{ defaultCollapseState: 2 }, { defaultCollapseState: 2 }],
])('completes the group %j', (sent, expected) => {
  expect(buildModifierGroups([{ id: 1, ...sent }], 'en')[0]).toMatchObject(expected)
})

it('speaks the customer’s language, and leaves what was downloaded as it is', () => {
  const sent = { name: 'Milk', fr: { name: 'Lait' } }
  expect([built(sent, 'fr').name, built(sent).name]).toEqual(['Lait', 'Milk'])
})
