/*
 * Tests the functions that turn allergen ids into what people read: merged names, icons, allergy
 * matches, the entries of a card and the two lists of contained and possible allergens. Nearly all
 * of them share one small index, whose entries are chosen for their gaps: missing pictures, a
 * missing parent and different ways to write a kind's name.
 */
import { describe, expect, it } from 'vitest'
import { sampleGroups, sampleItem } from '../../../testing/menu'
import { defaultModifiers } from '../items/defaultModifiers'
import type { Allergen } from '../records/nutrition'
import {
  allergenDisplay,
  cardAllergens,
  isAllergenOrParentMatch,
  processAllergenArraysForPopup,
} from './allergens'
import { mergeParentChildAllergens } from './mergeAllergens'

/**
 * Milk and Eggs share a picture, Fish has none while its kind has one, and the parent 30 of Gluten
 * (Rye) is absent.
 */
const index = new Map(
  (
    [
      { id: 1, name: 'Milk', photoFilename: 'dairy.png' },
      { id: 2, name: 'Eggs', photoFilename: 'dairy.png' },
      { id: 3, name: 'Celery' },
      { id: 10, name: 'Nuts', photoFilename: 'nuts.png' },
      { id: 11, name: 'Nuts (Almonds)', parentAllergenId: 10, photoFilename: 'almonds.png' },
      { id: 12, name: 'Nuts - Walnuts', parentAllergenId: 10 },
      { id: 13, name: 'brazil', parentAllergenId: 10 },
      { id: 20, name: 'Fish' },
      { id: 21, name: 'Fishmeal', parentAllergenId: 20, photoFilename: 'fish.png' },
      { id: 31, name: 'Gluten (Rye)', parentAllergenId: 30 },
    ] satisfies Allergen[]
  ).map((allergen) => [allergen.id, allergen]),
)

describe('merging kinds into their parent', () => {
  // In the second case brazil comes before Walnuts, so case doesn't count in the order; comparing
  // plain character codes would put the capital W first.
  it.each([
    ['kinds in brackets and after a dash', [11, 12], ['Nuts (Almonds, Walnuts)']],
    ['the parent beside its kind, named twice', [10, 12, 13, 12], ['Nuts (brazil, Walnuts)']],
    ['a longer word that begins like the parent', [21], ['Fish (Fishmeal)']],
    ['a kind whose parent nobody knows', [31], ['Gluten (Rye)']],
    ['an unknown id', [99, 3], ['Celery']],
    ['the order of names', [10, 1, 2], ['Eggs', 'Milk', 'Nuts']],
  ])('%s', (_, ids, names) => {
    // With false, entries aren't joined by picture, so Celery keeps its place without one.
    expect(mergeParentChildAllergens(index, ids, false).map((entry) => entry.name)).toEqual(names)
  })

  it('takes the picture of the parent, else of the kind', () => {
    // Only kinds are passed in, yet the results carry the parents' ids 20 and 10. Nuts has a
    // picture of its own, so almonds.png gives way; Fish has to borrow fish.png.
    expect(mergeParentChildAllergens(index, [11, 21], false)).toEqual([
      { id: 20, name: 'Fish (Fishmeal)', photoFilename: 'fish.png' },
      { id: 10, name: 'Nuts (Almonds)', photoFilename: 'nuts.png' },
    ])
  })

  it('shows one icon a picture, and none without', () => {
    // Ids 1 and 2 share dairy.png and become one entry, with the names in order and the id of the
    // first name, Eggs. Celery has no picture and drops out.
    expect(mergeParentChildAllergens(index, [1, 3, 2], true)).toEqual([
      { id: 2, name: 'Eggs, Milk', photoFilename: 'dairy.png' },
    ])
  })
})

// A match works from parent to kind and back, and also between two kinds of one parent: 11 and 12
// meet in 10.
it.each([
  [[10], 11, true],
  [[11], 10, true],
  [[11], 12, true],
  [[11], 11, true],
  [[1], 2, false],
  [[], 10, false],
])('an allergy to %j matches %i: %s', (allergies, contained, match) => {
  expect(isAllergenOrParentMatch(index, allergies, contained)).toBe(match)
})

it('a card names what the dish comes with while its usual bread is sold out', () => {
  const contains = (id: number) => [{ id, contamination: 1 as const }]
  const modifiers = [
    { id: 11, allergens: contains(1), isActive: false },
    { id: 12, allergens: contains(2) },
  ]
  // The item's default is modifier 11, which is inactive.
  const item = sampleItem({
    menuItemLevels: [{ allergens: contains(3) }],
    menuItemModifierGroups: [{ modifierGroup: { id: 1 }, defaultModifier: { id: 11 } }],
  })
  const chosen = defaultModifiers(item, sampleGroups({ id: 1, modifiers }))
  // The 3 comes from the size and the 2 from modifier 12, which stands in for the default.
  // Allergen 1 of the sold-out modifier must not appear.
  expect(cardAllergens(item, chosen).map(({ id }) => id)).toEqual([3, 2])
})

describe('what a dish shows', () => {
  // Contamination 1 means contained, 2 may contain, and 0 shows nothing. Id 1 comes with both 2
  // and 1, and id 20 comes twice.
  const entries = [
    { id: 1, contamination: 2 },
    { id: 1, contamination: 1 },
    { id: 2, contamination: 2 },
    { id: 3, contamination: 0 },
    { id: 20, contamination: 1 },
    { id: 20, contamination: 1 },
  ] as const

  it('says contained before may contain, each once', () => {
    const display = allergenDisplay(index, entries)
    // Being contained outweighs a possible trace, so 1 isn't repeated in the second list.
    expect(display).toMatchObject({ allergensToShow: [1, 20], allergensToShowMaybe: [2] })
    // Fish is contained too, but has no photoFilename and is missing here.
    expect(display.allergenToShowOnStore.map((entry) => entry.name)).toEqual(['Milk'])
  })

  it('breaks down entries or ids, with a filter', () => {
    const names = (filter?: Record<number, boolean>) => {
      const { activeAllergens, activeAllergensMaybe } = processAllergenArraysForPopup(
        index,
        entries,
        [2, 3],
        filter,
      )
      return [activeAllergens.map((entry) => entry.name), activeAllergensMaybe.map((entry) => entry.name)]
    }
    // Bare ids count as they stand: 3 puts Celery in the second list, though the entry for 3 with
    // contamination 0 adds nothing to the first.
    expect(names()).toEqual([
      ['Fish', 'Milk'],
      ['Celery', 'Eggs'],
    ])
    // The filter applies to both lists: 20 and 2 aren't marked, so Fish and Eggs go.
    expect(names({ 1: true, 3: true })).toEqual([['Milk'], ['Celery']])
    expect(processAllergenArraysForPopup(index, undefined, undefined)).toEqual({
      activeAllergens: [],
      activeAllergensMaybe: [],
    })
  })
})
