/*
 * Tests the tabs and the draft together, since the limits that a draft changes come from the tabs.
 * The cases cover which tabs appear and in what order, the carbon limit in both units, and what a
 * draft answers when the saved filters change under it.
 */
import { expect, it } from 'vitest'
import { shallowReactive } from 'vue'
import type { FilterOffer } from '../../catalogue/menu/filterChoices'
import { nutrientFilters } from '../../catalogue/menu/filters'
import { noFilters } from '../../catalogue/nutrition/MenuFilterService'
import { FilterDraft } from './FilterDraft'
import { filterTabs } from './filterTabs'

const off = noFilters()

const nothing: FilterOffer = {
  allergens: false,
  dietary: false,
  cuisines: false,
  nutrients: [],
  dietaryIds: new Set(),
}

/**
 * Every kind of filter shares one count: id 1 occurs three times, other ids not at all. Unless a
 * test offers more, only the calories have a tab.
 */
function tabsOf(offer: Partial<FilterOffer>, maxCarbonFootprint = 0, isGermanyStore = false) {
  const counts = new Map([[1, 3]])
  return filterTabs({
    offer: { ...nothing, ...offer },
    counts: { allergens: counts, dietary: counts, cuisines: counts, maxCarbonFootprint },
    allergens: [{ id: 1, name: 'Celery' }],
    dietaryLabels: [
      { id: 1, name: 'Vegetarian' },
      { id: 2, name: 'Vegan' },
      { id: 3, name: 'Halal' },
    ],
    cuisineLabels: [{ id: 4, name: 'Burger', imageFilePath: '' }],
    isGermanyStore,
  })
}

it('offers what the menu tells of its dishes, and calories always', () => {
  const titles = (...args: Parameters<typeof tabsOf>) => tabsOf(...args).map(({ title }) => title)
  expect(titles({})).toEqual(['CALORIES'])
  const all = { allergens: true, dietary: true, cuisines: true, nutrients: nutrientFilters }
  const inOrder = ['ALLERGENS', 'DIETARY_LABELS', 'CALORIES', 'CUISINES', 'CARBON_FOOTPRINT', 'NUTRIENTS']
  expect(titles(all, 0.46)).toEqual(inOrder)
  // A label that no dish deserves is listed, one that the menu never names isn't.
  const [, dietary] = tabsOf({ allergens: true, dietary: true, dietaryIds: new Set([1, 2]) })
  expect(dietary!.choices!.options.map(({ name, count }) => [name, count])).toEqual([
    ['Vegetarian', 3],
    ['Vegan', 0],
  ])
})

it.each([
  [false, { max: 0.46, step: 0.01, unit: 'KG_CO2' }, 0.25],
  [true, { max: 460, step: 10, unit: 'G_CO2' }, 250],
])('limits carbon in the unit of the country (German: %s)', (isGerman, shown, value) => {
  // Nothing else is offered, so the calories come first and carbon second.
  const limit = tabsOf({}, 0.46, isGerman)[1]!.limits![0]!
  expect(limit).toMatchObject(shown)
  const draft = new FilterDraft(off)
  draft.setLimit(limit, value)
  // In German stores the slider's 250 is saved as 250 / 1000 = 0.25 kilograms and reads as 250
  // again. Elsewhere 0.25 stays as it is.
  expect([draft.change(off), draft.valueOf(limit)]).toEqual([{ carbonFootprintThreshold: 0.25 }, value])
})

it('answers with what was touched alone, on top of what was saved meanwhile', () => {
  // Has to be reactive: the draft caches its merged filters, and with a plain object the later
  // `Object.assign` would go unnoticed.
  const saved = shallowReactive({ ...off, cuisines: ['4'] })
  const draft = new FilterDraft(saved)
  // Without a carbon footprint the nutrients are the second tab. The test counts on protein and
  // fat being the first two limits.
  const [protein, fat] = tabsOf({ nutrients: nutrientFilters })[1]!.limits!
  draft.toggle('allergens', '1')
  draft.toggle('allergens', '2')
  // The second toggle replaces the first under the same key, so allergen 2 ends up switched off.
  draft.toggle('allergens', '2')
  draft.setLimit(protein!, 10)
  expect([draft.chosen('allergens'), saved.allergens]).toEqual([['1'], []])

  const nutrientThreshold = { ...off.nutrientThreshold, fat: 30 }
  // Plays a save from elsewhere while the draft is open.
  Object.assign(saved, { allergens: ['7'], nutrientThreshold })
  expect([draft.chosen('allergens'), draft.valueOf(fat!)]).toEqual([['1', '7'], 30])
  // Cuisines are missing from the answer because nobody touched them. The fat limit of 30 is in it
  // only because the nutrient limits are saved as one object, in which protein alone was changed.
  expect(draft.change(saved)).toEqual({
    allergens: ['1', '7'],
    nutrientThreshold: { ...nutrientThreshold, protein: 10 },
  })
})
