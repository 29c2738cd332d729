/*
 * Checks the filters from three sides: whether a dish passes, which saved filters count in a
 * store, and how many sizes each choice stands for. Dishes are built from partial sizes, so a case
 * names only the fields that matter to it. Allergens have a table of their own because they are
 * tested by `isFreeOf` and not by `filterTest`. The last two tests work on a whole menu, in which
 * one dish is listed twice.
 */
import { expect, it } from 'vitest'
import { sampleItem } from '../../../testing/menu'
import { aStore } from '../../../testing/times'
import { CUSTOMISABLE_DIETARY_LABEL_ID } from '../../foundation/settings/clients/menus'
import { avoidance } from '../nutrition/avoidance'
import { noFilters, type MenuFilters } from '../nutrition/MenuFilterService'
import type { MenuItemLevel, Received } from '../records/menu'
import type { Allergen } from '../records/nutrition'
import { filterCounts, filterOffer, filtersInForce } from './filterChoices'
import { filterTest, isFreeOf } from './filters'

const filters = (changes: Partial<MenuFilters> = {}): MenuFilters => ({ ...noFilters(), ...changes })
/**
 * The threshold is one nested object, so the other nutrients must be filled in from the defaults.
 * A plain spread in `filters` would lose them.
 */
const atMost = (limits: Partial<MenuFilters['nutrientThreshold']>) => ({
  nutrientThreshold: { ...filters().nutrientThreshold, ...limits },
})

const kcal = (amount: number) => ({ unit: 'Kcal', amount })
const vegan = { dietaryLabels: [{ id: 2, type: 1 }] }
const dish = (...menuItemLevels: Received<MenuItemLevel>[]) => sampleItem({ menuItemLevels })

// Limits on figures need one size that fits: of 450 and 280 kcal the second passes 300. Labels and
// cuisines must hold in each size. A missing figure fails, except that a size which lists other
// nutrients counts as having 0 g of the one sought. Units are converted first, so 800 mg of fibre
// is 0.8 g and passes 10 g.
it.each<[string, Partial<MenuFilters>, Received<MenuItemLevel>[], boolean]>([
  [
    'at most 300 kcal',
    { calorieThreshold: 300 },
    [{ energyLevels: [kcal(450)] }, { energyLevels: [kcal(280)] }],
    true,
  ],
  [
    '300 kcal, after the kilojoules',
    { calorieThreshold: 300 },
    [{ energyLevels: [{ unit: 'Kjoules', amount: 1200 }, kcal(287)] }],
    true,
  ],
  ['300 kcal, without any figure', { calorieThreshold: 300 }, [{}], false],
  [
    '10 g of protein, with other nutrients only',
    atMost({ protein: 10 }),
    [{ otherNutrients: [{ id: 3, amount: 40 }] }],
    true,
  ],
  ['10 g of protein, without nutrients', atMost({ protein: 10 }), [{}], false],
  ['10 g of fibre', atMost({ fibre: 10 }), [{ otherNutrients: [{ id: 8, amount: 800, unit: 'mg' }] }], true],
  ['10 g of fat', atMost({ fat: 10 }), [{ otherNutrients: [{ id: 3, amount: 11 }] }], false],
  [
    '0.5 kg of carbon',
    { carbonFootprintThreshold: 0.5 },
    [{ carbonFootprint: 700 }, { carbonFootprint: 400 }],
    true,
  ],
  ['only vegan, in every size', { dietary: ['2'] }, [vegan, vegan], true],
  ['only vegan, in one size', { dietary: ['2'] }, [vegan, {}], false],
  ['not vegan, but labelled', { dietary: ['2'] }, [{ dietaryLabels: [{ id: 2, type: 0 }] }], false],
  ['both cuisines', { cuisines: ['4', '5'] }, [{ cuisines: [{ id: 5 }, { id: 4 }] }], true],
  ['one cuisine of two', { cuisines: ['4', '5'] }, [{ cuisines: [{ id: 5 }] }], false],
])('%s', (_, set, levels, passes) => {
  expect(filterTest(filters(set))(dish(...levels))).toBe(passes)
})

const NUTS = 1
const ALMONDS = 2
/**
 * Almonds and walnuts are both kinds of nuts, which lets the cases tell a parent, a child and a
 * sibling apart.
 */
const index = new Map<number, Allergen>([
  [NUTS, { id: NUTS, name: 'Nuts' }],
  [ALMONDS, { id: ALMONDS, name: 'Almonds', parentAllergenId: NUTS }],
  [3, { id: 3, name: 'Walnuts', parentAllergenId: NUTS }],
])
const contains = (id: number, contamination: 0 | 1 | 2 = 1) => ({ allergens: [{ id, contamination }] })

// The columns after the title are allergies, as numbers, and filters, as strings. An allergy
// reaches further: one to walnuts (3) rules out almonds as well, whereas a filter on almonds lets
// walnuts pass. Contamination 0 means that the allergen is absent, and 2 that there are traces,
// which count in any size.
it.each<[string, number[], string[], Received<MenuItemLevel>[], boolean]>([
  ['a kind of what is filtered out', [], ['1'], [contains(ALMONDS)], false],
  ['another kind than the filtered one', [], ['2'], [contains(3)], true],
  ['another kind of what the customer is allergic to', [3], [], [contains(ALMONDS)], false],
  ['traces of it in one of its sizes', [NUTS], [], [{}, contains(NUTS, 2)], false],
  ['none of it, as the kitchen says', [NUTS], ['1'], [contains(NUTS, 0)], true],
])('a dish with %s', (_, allergies, filtered, levels, isSafe) => {
  expect(isFreeOf(avoidance(index, allergies, filtered)!)(dish(...levels))).toBe(isSafe)
})

/**
 * The same part stands in the menu twice, so each size is counted twice.
 */
const menuOf = (...levels: Received<MenuItemLevel>[]) => {
  const part = { id: 1, menuItems: [dish(...levels)] }
  return [{ id: 1, menuSubcategories: [part, part] }] as never
}

it('filters only by what the store offers to filter by, and by allergens always', () => {
  const saved = filters({
    allergens: ['1'],
    dietary: ['2'],
    cuisines: ['4'],
    ...atMost({ fat: 5, fibre: 5 }),
  })
  // Lists fat (3) but not fibre (8) and has no cuisines, so the fat limit stays at 5, the fibre
  // limit drops to 0 and the cuisines go. The allergen filter stays although no dish here names an
  // allergen.
  const menu = menuOf({ ...vegan, otherNutrients: [{ id: 3, amount: 1 }] })
  const expected = filters({ allergens: ['1'], dietary: ['2'], ...atMost({ fat: 5 }) })
  expect(filtersInForce(saved, filterOffer(menu, aStore()))).toEqual(expected)
  const offer = filterOffer(menu, aStore({ showDietaryLabelsFilter: false }))
  expect(filtersInForce(saved, offer)).toEqual({ ...expected, dietary: [] })
})

it('counts each size in each part of the menu, and kinds of an allergen once', () => {
  // Two kinds of nuts in one size add 1 to their parent, not 2. With two parts of the menu that
  // makes 2.
  const both = { allergens: [contains(ALMONDS).allergens[0]!, contains(3).allergens[0]!] }
  const menu = menuOf({ ...both, ...vegan, carbonFootprint: 455 }, { ...vegan, carbonFootprint: 20 })
  // Two vegan sizes in two parts give 4. The slider ends at the heaviest size, rounded up to 10 g
  // so that it still fits under the end: 455 g becomes 0.46 kg.
  expect(filterCounts(menu, index)).toEqual({
    allergens: new Map([[NUTS, 2]]),
    dietary: new Map([
      [2, 4],
      [CUSTOMISABLE_DIETARY_LABEL_ID, 4],
    ]),
    cuisines: new Map(),
    maxCarbonFootprint: 0.46,
  })
})
