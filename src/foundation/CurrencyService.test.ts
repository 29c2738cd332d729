import { expect, test } from 'vitest'
import { replies, startFoundation } from '../../testing/foundation'

function currencyAfter(...answers: unknown[]) {
  const { services } = startFoundation(replies(...answers.map((answer) => JSON.stringify(answer))))
  services.loading.reach('gathering')
  return services.currency
}

test('the backend changes only the fields that it sends, also for somebody who already holds the tables', async () => {
  const currency = currencyAfter([
    { code: 'gbp', symbol: '', minorUnit: 0 },
    { code: 'xts', lowestDenominationRatio: 0 },
    { code: 'EUR', symbol: 'E' },
    { code: '', symbol: '?' },
  ])
  const symbols = currency.getCurrencyMap()
  expect([symbols.gbp, symbols.eur, symbols.chf]).toEqual(['£', '€', 'CHF '])

  expect(await currency.fetchCurrencies()).toHaveLength(4)
  expect([symbols.gbp, symbols.eur, symbols.EUR, symbols['']]).toEqual(['', '€', 'E', undefined])
  expect(currency.getDecimalPlaces().gbp).toBe(0)
  expect(currency.getLowestDenominationRatios()).toMatchObject({ gbp: 100, xts: 1 })
  expect([currency.getDecimalPlaces().xts, currency.getCurrencyPositioning().xts]).toEqual([
    undefined,
    undefined,
  ])
})

test('an answer without currencies changes nothing', async () => {
  const currency = currencyAfter({})
  expect(await currency.fetchCurrencies()).toEqual([])
  expect(currency.format(1234, 'gbp')).toBe('£12.34')
})

test('amounts are shown and read by the currency, an unknown one like dollars', () => {
  const currency = currencyAfter()
  currency.setSeparators({ decimal: ',', group: '.' })
  expect([currency.format(123456, 'gbp'), currency.format(500, 'jpy'), currency.format(1234, 'xts')]).toEqual(
    ['£1.234,56', '¥500', '$12,34'],
  )
  expect([currency.amountOf(12.34, 'gbp'), currency.amountOf(500, 'jpy')]).toEqual([1234, 500])
})

test('an amount keeps the side of its symbol among words from right to left', () => {
  const { services } = startFoundation(replies('{}'))
  services.texts.state.language = 'ur'
  expect(services.currency.format(1234, 'gbp')).toBe('\u2068£12.34\u2069')
})

test('only a known side is taken for the symbol', () => {
  const currency = currencyAfter()
  currency.setCurrencyPositioning('eur', 'suffix')
  currency.setCurrencyPositioning('eur', 'above')
  currency.setCurrencyPositioning('', 'suffix')
  expect(currency.getCurrencyPositioning()).toMatchObject({ eur: 'suffix', gbp: 'prefix' })
})
