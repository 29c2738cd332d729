/*
 * Checks the chips for active filters in two ways: by the English text that each one shows, and by
 * the change that each one carries for taking its filter off. Both tests start from filters that
 * are all off and lay a few settings over them.
 */
import { expect, it } from 'vitest'
import { noFilters, type MenuFilters } from '../../catalogue/nutrition/MenuFilterService'
import english from '../../foundation/texts/english.json'
import { fill } from '../../foundation/texts/fill'
import { filterChips, type ChipNames } from './filterChips'

const off = noFilters()

const names: ChipNames = {
  allergens: [
    { id: 7, name: 'Milk' },
    { id: 10, name: 'Nuts' },
  ],
  dietary: [{ id: 2, name: 'Vegan' }],
  cuisines: [{ id: 5, name: 'Thai' }],
  isGermanyStore: false,
  texts: { t: (key, values) => fill((english as Record<string, string>)[key] ?? key, values) },
}

// A row holds its title, the filters that are on, changes to the names, and the expected texts in
// order. Allergen 99 has no entry in `names`, so its chip reads 'No ' with nothing after it.
it.each<[string, Partial<MenuFilters>, Partial<ChipNames>, string[]]>([
  ['nothing', {}, {}, []],
  [
    'each choice by its name, and one that isn’t known yet',
    { allergens: ['7', '10', '99'], dietary: ['2'], cuisines: ['5'] },
    {},
    ['No Milk', 'No Nuts', 'No ', 'Vegan', 'Thai'],
  ],
  ['a footprint in kilograms', { carbonFootprintThreshold: 0.25 }, {}, ['Carbon Footprint: 0.25']],
  [
    'in German stores in grams',
    { carbonFootprintThreshold: 0.25 },
    { isGermanyStore: true },
    ['Carbon Footprint: 250'],
  ],
  [
    'limits that are set',
    { nutrientThreshold: { ...off.nutrientThreshold, protein: 10, fibre: 5 } },
    {},
    ['Protein (g): 10', 'Fibre(g): 5'],
  ],
])('names %s', (_, filters, more, texts) => {
  expect(filterChips({ ...off, ...filters }, { ...names, ...more }).map(({ text }) => text)).toEqual(texts)
})

it('takes away one choice, and leaves those that this menu doesn’t offer', () => {
  const saved = {
    ...off,
    allergens: ['7', '10'],
    cuisines: ['5', '6'],
    nutrientThreshold: { ...off.nutrientThreshold, protein: 10, fat: 3 },
  }
  const inForce = { ...saved, cuisines: [], nutrientThreshold: { ...off.nutrientThreshold, protein: 10 } }
  // The chips come from `inForce`, but their changes run on `saved`. So fat keeps its 3 although
  // it has no chip here, while protein falls from 10 to 0.
  expect(filterChips(inForce, names).map(({ without }) => without(saved))).toEqual([
    { allergens: ['10'] },
    { allergens: ['7'] },
    { nutrientThreshold: { protein: 0, carbohydrates: 0, fat: 3, fibre: 0 } },
  ])
})
