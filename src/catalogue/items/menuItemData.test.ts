/*
 * Checks the size and the modifiers an item opens with, and what becomes of them when the menu is
 * loaded anew. The tests build an item and its groups from the samples, pass them to
 * `setupMenuItemData` or `refreshMenuItemData`, and mostly compare the outcome through `chosen`, a
 * flat record of quantities by modifier id. Tables cover the ways to open an item: fresh, from the
 * last order, or from an edited basket line.
 */
import { describe, expect, it } from 'vitest'
import { links, sampleGroups, sampleItem } from '../../../testing/menu'
import type { Received } from '../records/menu'
import type { Modifier, ModifierGroup } from '../records/modifiers'
import { showDoubleStackedView } from './choiceGroups'
import { modifierObjects } from './chosenModifiers'
import { refreshMenuItemData, setupMenuItemData, type ItemStart, type MenuItemData } from './menuItemData'

/**
 * Goes through `modifierObjects`, so only choices that count show up, not all that
 * `selectedModifiers` stores. Where an id comes up in two groups the last quantity wins, so this
 * view can't tell one occurrence from two.
 */
const chosen = (data: MenuItemData) =>
  Object.fromEntries(
    modifierObjects(data.choices, data.selectedModifiers).map(({ modifierId, quantity }) => [
      modifierId,
      quantity,
    ]),
  )

describe('the size', () => {
  // No ids are given: the expected values rely on the sample numbering sizes from 1 by position,
  // which makes the hidden one 3.
  const sizes = [{ price: 300 }, { price: 400 }, { price: 500, hidden: true }]
  // Columns: title, sizes, the size asked for, store flags, expected id. Without a wanted size or
  // the flag, a size is preselected only if a single one is offered: in the third row both
  // `hiddenManually` and `hidden` rule sizes out, which leaves 1. Asking for the hidden 3 falls
  // back to the same rule, and as two sizes are still offered, the result is null.
  it.each([
    ['is the customer’s choice among several', sizes, undefined, {}, null],
    ['is the first where the store says so', sizes, undefined, { hazelbyTag: true }, 1],
    ['is the only one that is offered', [{}, { hiddenManually: true }, { hidden: true }], undefined, {}, 1],
    ['is the one asked for, also by a text', sizes, '2', {}, 2],
    ['is never a sold-out one', sizes, 3, {}, null],
    ['is none where nothing is left', [{ hidden: true }], undefined, { hazelbyTag: true }, null],
  ])('%s', (_, menuItemLevels, levelId, store, expected) => {
    // There is no `lineId` or `keepsLevel` here, so a hidden size is refused. An edited line would
    // keep it.
    const data = setupMenuItemData(
      sampleItem({ menuItemLevels }),
      { hazelbyTag: false, ...store },
      new Map(),
      {
        levelId,
      },
    )
    expect(data.selectedLevelId).toBe(expected)
  })
})

describe('what is chosen when an item opens', () => {
  // Opens an item whose only group has id 1, linked either as a single choice or as one that takes
  // several.
  const start = (
    kind: 'single' | 'several',
    group: Received<ModifierGroup>,
    modifiers: Received<Modifier>[],
    how: ItemStart = {},
    defaultId?: number,
  ) => {
    const item = sampleItem(kind === 'single' ? links([1]) : links([], [1]))
    // The default belongs to the item's link to the group, not to the group, so the link has to
    // exist before it is set.
    if (defaultId) item.menuItemModifierGroups[0]!.defaultModifier = { id: defaultId }
    return setupMenuItemData(item, null, sampleGroups({ id: 1, ...group, modifiers }), how)
  }

  // Columns: title, group, modifiers, start, expected quantities by id. A `maxLimit` of 0 sets no
  // limit: one default unit is still topped up to the minimum of 3. From the last order, 4 units
  // are cut to the modifier's maximum of 2, and the default of modifier 2 isn't added. An edited
  // line gets neither defaults nor the minimum, so 2 stays alone although two are required. A
  // `lineId` without choices means that nothing was chosen, not that defaults apply.
  it.each<[string, Received<ModifierGroup>, Received<Modifier>[], ItemStart, Record<number, number>]>([
    [
      'defaults up to the limit of the group',
      { maxLimit: 2 },
      [
        { id: 1, defaultQuantity: 1 },
        { id: 2, defaultQuantity: 1 },
        { id: 3, defaultQuantity: 1 },
      ],
      {},
      { 1: 1, 2: 1 },
    ],
    [
      'the minimum from the first modifiers',
      { minLimit: 2 },
      [{ id: 1 }, { id: 2 }, { id: 3 }],
      {},
      { 1: 1, 2: 1 },
    ],
    [
      'the minimum on top of defaults',
      { minLimit: 3, maxLimit: 0 },
      [{ id: 1, defaultQuantity: 1, maxQuantity: 5 }],
      {},
      { 1: 3 },
    ],
    [
      'nothing that is sold out or inactive',
      { minLimit: 1 },
      [{ id: 1, hidden: true, defaultQuantity: 1 }, { id: 2, isActive: false, minQuantity: 1 }, { id: 3 }],
      {},
      { 3: 1 },
    ],
    [
      'the last order, as far as it is still allowed',
      { maxLimit: 0 },
      [
        { id: 1, maxQuantity: 2 },
        { id: 2, defaultQuantity: 1 },
      ],
      { lastOrder: { modifierObjects: [{ modifierId: 1, quantity: 4 }] } },
      { 1: 2 },
    ],
    [
      'exactly the choices of an edited line',
      { minLimit: 2 },
      [{ id: 1, defaultQuantity: 1 }, { id: 2 }, { id: 3, hidden: true }],
      {
        lineId: 'line',
        modifierObjects: [
          { modifierId: 2, quantity: 1 },
          { modifierId: 3, quantity: 1 },
        ],
      },
      { 2: 1 },
    ],
    [
      'nothing for a line without choices',
      { minLimit: 1 },
      [{ id: 1, defaultQuantity: 1 }],
      { lineId: 'line' },
      {},
    ],
  ])('is %s', (_, group, modifiers, how, expected) => {
    expect(chosen(start('several', group, modifiers, how))).toEqual(expected)
  })

  // The number is the default's id. A sold-out default gives way to the first active modifier, but
  // a sold-out choice of an edited line isn't replaced: the line must not gain something that
  // nobody picked.
  it.each<[string, Received<Modifier>[], number, ItemStart, Record<number, number>]>([
    ['the default', [{ id: 1 }, { id: 2 }], 2, {}, { 2: 1 }],
    [
      'the first active one when the default is sold out',
      [{ id: 1 }, { id: 2, hidden: true }],
      2,
      {},
      { 1: 1 },
    ],
    [
      'none when that is sold out too',
      [
        { id: 1, hidden: true },
        { id: 2, hidden: true },
      ],
      2,
      {},
      {},
    ],
    [
      'the last order’s',
      [{ id: 1 }, { id: 2 }],
      1,
      { lastOrder: { modifierObjects: [{ modifierId: 2, quantity: 1 }] } },
      { 2: 1 },
    ],
    [
      'none when an edited line’s is sold out',
      [{ id: 1 }, { id: 2, hidden: true }],
      1,
      { lineId: 'line', modifierObjects: [{ modifierId: 2, quantity: 1 }] },
      {},
    ],
  ])('of a single choice is %s', (_, modifiers, defaultId, how, expected) => {
    expect(chosen(start('single', {}, modifiers, how, defaultId))).toEqual(expected)
  })

  it('puts the choice in front of the others, which stand by their ordinality', () => {
    // By ordinality alone the order would be 2, 3, 1. The default, 3, moves to the front and the
    // others keep their order.
    const data = start(
      'single',
      {},
      [
        { id: 1, ordinality: 3 },
        { id: 2, ordinality: 1 },
        { id: 3, ordinality: 2 },
      ],
      {},
      3,
    )
    expect(data.choices[0]!.modifiers.map(({ id }) => id)).toEqual([3, 2, 1])
  })

  it('stands in two rows from eight modifiers on', () => {
    // Each item has one group, hence one flag per count; 7 and 8 are the two sides of the limit.
    const rows = (count: number) =>
      start(
        'several',
        {},
        Array.from({ length: count }, (_, id) => ({ id })),
      ).choices.map(showDoubleStackedView)
    expect([rows(7), rows(8)]).toEqual([[false], [true]])
  })
})

describe('the groups of an item', () => {
  // Group 3 can be reached from 11 and from 21, but only the link from 11 names a default. Group 4
  // has no active modifier.
  const groups = sampleGroups(
    {
      id: 1,
      modifiers: [
        {
          id: 11,
          nestedModifierGroups: [{ modifierGroupId: 2 }, { modifierGroupId: 3, defaultModifierId: 31 }],
        },
        { id: 12 },
      ],
    },
    {
      id: 2,
      maxLimit: 5,
      defaultCollapseState: 2,
      modifiers: [{ id: 21, defaultQuantity: 1, nestedModifierGroups: [{ modifierGroupId: 3 }] }],
    },
    { id: 3, modifiers: [{ id: 31 }, { id: 32 }] },
    { id: 4, modifiers: [{ id: 41, isActive: false }] },
  )

  it('are in order, without those that have nothing to choose', () => {
    // Group 4 has nothing active and 99 doesn't exist, so both drop out. Ordinality 5 puts group 1
    // behind group 2. The collapse state of group 1 comes from the item's link, that of group 2
    // from the group itself.
    const item = sampleItem(links([1, 4, 99], [2]))
    item.menuItemModifierGroups[0]!.ordinality = 5
    item.menuItemModifierGroups[0]!.defaultCollapseState = 2
    const { choices } = setupMenuItemData(item, null, groups)
    expect(choices.map(({ key, isSingle, collapseState }) => [key, isSingle, collapseState])).toEqual([
      ['2', false, 2],
      ['1', true, 2],
    ])
  })

  it('count what is nested only under a chosen modifier, and keep it for when that is chosen again', () => {
    const data = setupMenuItemData(sampleItem(links([1])), null, groups)
    // 11 is the first active modifier, 21 has a default quantity, and 31 is the default of the
    // nested link.
    expect(chosen(data)).toEqual({ 11: 1, 21: 1, 31: 1 })
    // Replaces the entry of group 1 alone. The nested entries stay stored but don't count while 11
    // isn't chosen, so code that switches a choice must not clear them.
    const other = { ...data, selectedModifiers: { ...data.selectedModifiers, 1: { 12: 1 } } }
    expect(chosen(other)).toEqual({ 12: 1 })
    expect(chosen({ ...other, selectedModifiers: { ...other.selectedModifiers, 1: { 11: 1 } } })).toEqual(
      chosen(data),
    )
  })

  it('open again from their own basket line as they were', () => {
    // Group 2 hangs on the item and also below 11, so a modifier can stand in two places.
    const item = sampleItem(links([1], [2]))
    const data = setupMenuItemData(item, null, groups)
    const line = modifierObjects(data.choices, data.selectedModifiers)
    // Even without a `lineId`, a list that isn't empty is taken as the exact choices, without
    // defaults.
    expect(chosen(setupMenuItemData(item, null, groups, { modifierObjects: line }))).toEqual(chosen(data))
  })
})

it('keeps the choices when the menu is loaded anew, but for extras that are gone', () => {
  const before = sampleGroups(
    { id: 1, modifiers: [{ id: 11 }, { id: 12 }] },
    { id: 2, maxLimit: 3, modifiers: [{ id: 21 }, { id: 22 }] },
  )
  const after = sampleGroups(
    { id: 1, modifiers: [{ id: 11 }, { id: 12 }] },
    { id: 2, maxLimit: 3, modifiers: [{ id: 21, hidden: true }, { id: 22 }] },
  )
  const item = sampleItem({ ...links([1], [2]), menuItemLevels: [{ price: 100 }] })
  // Picks 12 by hand, since 11 would be preselected; a kept 12 then proves that the refresh
  // doesn't start over.
  const data = {
    ...setupMenuItemData(item, null, before, { selectedQuantity: 3, menuItemInstructions: 'Hot' }),
    selectedModifiers: { 1: { 12: 1 }, 2: { 21: 1, 22: 1 } },
  }
  const refreshed = refreshMenuItemData(
    data,
    sampleItem({ ...links([1], [2]), menuItemLevels: [{ price: 120 }] }),
    after,
  )
  expect(refreshed).toMatchObject({ selectedLevelId: 1, selectedQuantity: 3, menuItemInstructions: 'Hot' })
  // The size is kept as an id only, so its price comes from the new menu.
  expect(refreshed.menuItem.menuItemLevels[0]!.price).toBe(120)
  // 21 is hidden in the new menu and goes; 22 in the same group stays.
  expect(chosen(refreshed)).toEqual({ 12: 1, 22: 1 })
})
