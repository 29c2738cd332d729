/*
 * Checks the names, order, weight and precision of nutrition rows for different stores, with a `t`
 * that returns the key in place of a text.
 */
import { describe, expect, it } from 'vitest'
import type { Store } from '../records/store'
import { nutritionRows } from './nutritionRows'

describe('the nutrition table', () => {
  // The markup in `unsafeName` must never come out. Protein has an id that is in no list, so it is
  // recognised by its name alone.
  const rows = {
    energyLevels: [
      { id: 4, unit: 'Kcal', name: 'Energy', ordinality: 1 },
      { id: 9, unit: 'Kjoules', name: 'Energy', ordinality: 2 },
    ],
    otherNutrients: [
      { id: 6, name: 'Salt', ordinality: 1 },
      { id: 5, name: 'Saturates', ordinality: 3, us: { name: 'Saturated Fat' }, unsafeName: '<img src=x>' },
      { id: 20, name: 'Protein', ordinality: 2, de: { name: 'Eiweiß' } },
    ],
  }
  const shown = (store: Partial<Store>, language = 'en') =>
    nutritionRows(rows, { store: store as Store, texts: { state: { language }, t: (key) => key } })
  const labels = (store: Partial<Store>, language?: string) => {
    const { energyLevels, otherNutrients } = shown(store, language)
    return [...energyLevels, ...otherNutrients].map((row) => row.unsafeName || row.name)
  }

  it('follows the store’s country', () => {
    const indent = '&nbsp;'.repeat(4)
    expect(labels({})).toEqual(['Energy', 'Energy', 'Salt', 'Protein', 'Saturates'])
    // Kilojoules get ordinality 0 and kilocalories 10, which swaps them. Salt gets 180 and so
    // falls behind Saturates at 3.
    expect(labels({ isGermanyStore: true }, 'de')).toEqual([
      'ENERGY_KJ',
      `${indent}(KCAL)`,
      'Eiweiß',
      `${indent}OF_WHICH_SATURATES`,
      'Salt',
    ])
    expect(labels({ country: 'US' }).at(-1)).toBe(`${indent}Saturated Fat`)
  })

  it('shows the main nutrients in bold, in some stores less exactly', () => {
    // Rows come as Salt, Protein, Saturates. Salt is bold but not among the coarse nutrients, so
    // only Protein drops to one decimal.
    const looks = (fourthTag: boolean) =>
      shown({ fourthTag }).otherNutrients.map(({ bold, decimalPlaces }) => [bold, decimalPlaces])
    expect(looks(false)).toEqual([
      [true, 2],
      [true, 2],
      [false, 2],
    ])
    expect(looks(true)).toEqual([
      [true, 2],
      [true, 1],
      [false, 2],
    ])
  })
})
