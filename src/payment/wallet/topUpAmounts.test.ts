/*
 * Checks the lists of amounts and thresholds by their length, first and last entry, so that long
 * lists needn't be written out.
 */
import { expect, test } from 'vitest'
import { topUpAmounts, usualAmount } from './topUpAmounts'

const ends = (list: readonly number[]) => [list.length, list[0], list.at(-1)]

// Each row holds minimum, maximum and step, then what is expected. With 1000, 3000 and 700,
// floor(2000 / 700) + 1 gives 3 amounts, the last of them 1000 + 2 × 700 = 2400.
test.each([
  ['nothing', {}, [20, 500, 10_000], 1500, [20, 500, 10_000]],
  ['a last step that is too far', [1000, 3000, 700], [3, 1000, 2400], 2400, [20, 700, 14_000]],
  ['five steps', [1000, 5000, 1000], [5, 1000, 5000], 3000, [20, 1000, 20_000]],
  ['two amounts', [500, 1000, 500], [2, 500, 1000], 500, [20, 500, 10_000]],
  ['a maximum below the minimum', [2000, 1000, 500], [1, 2000, 2000], 2000, [20, 500, 10_000]],
  ['no end of amounts', [50_000, 60_000, 100], [100, 50_000, 59_900], 50_200, [100, 100, 10_000]],
  ['a negative minimum', [-500, 1000, 500], [3, 0, 1000], 1000, [20, 500, 10_000]],
  ['a high minimum', [20_000, 30_000, 500], [21, 20_000, 30_000], 21_000, [40, 500, 20_000]],
] as const)('a site with %s', (_, settings, amounts, usual, thresholds) => {
  // The empty object of the first row leaves all three settings undefined, so the defaults apply.
  const [minimumTopUpAmount, maximumTopUpAmount, incrementTopUpAmount] = Array.isArray(settings)
    ? (settings as number[])
    : []
  const offered = topUpAmounts({ minimumTopUpAmount, maximumTopUpAmount, incrementTopUpAmount })
  expect(ends(offered.amounts)).toEqual(amounts)
  expect(usualAmount(offered)).toBe(usual)
  expect(ends(offered.thresholds)).toEqual(thresholds)
})
