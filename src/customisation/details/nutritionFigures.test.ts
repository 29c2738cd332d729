/*
 * Checks the rows of a nutrition table for four cases of store and weight, then the sum with
 * modifiers. The same three rows go through each case, so differences come from the store or the
 * net weight alone.
 */
import { expect, it } from 'vitest'
import { nutritionFigures } from './nutritionFigures'

const british = { country: 'GB', isGermanyStore: false, tarnfield: false }
const energy = {
  id: 4,
  name: 'Energy',
  unit: 'Kcal',
  unitKeyword: 'KCAL',
  amount: 500,
  dailyRecommended: 2000,
}
/**
 * The share comes from the unrounded amount for a portion: 12.345 of 70 is 17.6, so 17. Per 100
 * units it comes from the rounded 4.93.
 */
const fat = { id: 3, name: 'Fat', unit: 'g', amount: 12.345, dailyRecommended: 70, us: { name: 'Total Fat' } }
/**
 * Without a daily amount, reference and share stay null in all cases.
 */
const salt = { id: 6, name: 'Salt', unit: 'g', amount: 0.29 }
const rows = { energyLevels: [energy], otherNutrients: [fat, salt] }

it.each([
  [
    'a portion',
    british,
    null,
    [
      [500, 2000, 25],
      [12.34, 70, 17],
      [0.29, null, null],
    ],
  ],
  [
    '100 g',
    british,
    250,
    [
      [200, 2000, 10],
      [4.93, 70, 7],
      [0.11, null, null],
    ],
  ],
  [
    'a portion in the United States',
    { ...british, country: 'US' },
    null,
    [
      [500, null, 25],
      [12.34, null, 17],
      [0.29, null, null],
    ],
  ],
  [
    'a portion in Germany',
    { ...british, isGermanyStore: true },
    null,
    [
      [500, null, null],
      [12.34, null, null],
      [0.29, null, null],
    ],
  ],
])('reads %s', (_what, store, netWeight, figures) => {
  const shown = nutritionFigures(rows, store, netWeight)
  // Energy rows come before the other nutrients, so index 1 is fat.
  expect(shown.map(({ amount, reference, share }) => [amount, reference, share])).toEqual(figures)
  expect(shown[1]!.name).toBe(store.country === 'US' ? 'Total Fat' : 'Fat')
})

it('counts what the chosen modifiers add, to as many places as the store shows', () => {
  const [shown] = nutritionFigures(
    { energyLevels: [], otherNutrients: [{ ...fat, modifierAmount: 1, decimalPlaces: 1 }] },
    british,
  )
  expect(shown).toMatchObject({ amount: 13.3, decimalPlaces: 1 })
})
