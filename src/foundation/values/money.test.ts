import { expect, test } from 'vitest'
import { builtInCurrencies } from './currencies'
import { euroPositioning, formatAmount, typedAmount } from './money'

const english = { language: 'en', separators: { decimal: '.', group: ',' } }
const belgian = { decimal: ',', group: '\u00A0' }

test.each([
  [1234, 'gbp', english, '£12.34'],
  [500, 'jpy', english, '¥500'],
  [250, 'chf', english, 'CHF 2.50'],
  [1050, 'brl', english, 'R$11'],
  [-123456789, 'usd', english, '−$1,234,567.89'],
  [123450, 'eur', { language: 'en', separators: belgian }, '€1\u00A0234,50'],
  [123450, 'eur', { ...english, language: 'es' }, '1,234.50\u00A0€'],
  [250, 'chf', { ...english, language: 'de' }, '2.50\u00A0CHF'],
  [250, 'chf', { ...english, language: 'nl' }, 'CHF\u00A02.50'],
  [1234, 'gbp', { ...english, language: 'mr' }, '£12.34'],
])('%i in %s', (amount, code, look, text) => {
  const { lowestDenominationRatio, ...currency } = builtInCurrencies[code]!
  expect(formatAmount(amount / lowestDenominationRatio, { ...currency, ...look })).toBe(text)
})

test('the side of the euro', () => {
  expect(['en', 'nl', 'ja', 'fr', 'de'].map(euroPositioning)).toEqual([
    'prefix',
    'prefix',
    'prefix',
    'suffix',
    'suffix',
  ])
})

test.each([
  ['2.5', 100, 250],
  ['2,5', 100, 250],
  ['4.35', 100, 435],
  ['1,000', 100, 100_000],
  ['1.999', 100, 199_900],
  ['1,234.50', 100, 123_450],
  ['1 234 567,5', 100, 123_456_750],
  ['4,50', 100, 450],
  ['0.125', 100, 13],
  ['300', 1, 300],
  ['1.500', 1000, 1_500],
  ['-1', 100, 0],
  ['', 100, null],
  ['nothing', 100, null],
])('"%s" typed, %i to the unit: %j', (text, ratio, amount) => {
  expect(typedAmount(text, ratio)).toBe(amount)
})
