import { expect, it } from 'vitest'
import english from '../../foundation/texts/english.json'
import { carbonText } from './carbonText'

const use = {
  currency: { formatCount: (count: number, places: number) => count.toFixed(places) },
  texts: { t: (key: 'G_CO2' | 'KG_CO2') => english[key] },
} as unknown as Parameters<typeof carbonText>[0]

it.each([
  [456.78, false, '0.46 kg CO2e'],
  [456.78, true, '456.8 g CO2e'],
  [1234, true, '1234 g CO2e'],
])('tells what %d grams are; in Germany: %s', (grams, isGermanyStore, told) => {
  expect(carbonText(use, { isGermanyStore }, grams)).toBe(told)
})
