import { expect, test } from 'vitest'
import { getCountryFlagsMap } from './countryFlags'

test('flags by country id; one country has none, and some ids are no country', () => {
  const flags = getCountryFlagsMap()
  expect([flags[11], flags[17], flags[65], flags[126]]).toEqual(['🇺🇸', '🇬🇧', '🇯🇵', '🇦🇷'])
  expect([flags[36], flags[37]]).toEqual(['', undefined])
  expect(Object.keys(flags)).toHaveLength(110)
})
