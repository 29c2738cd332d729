import { expect, test } from 'vitest'
import type { Trade } from '../../orders/records/trade'
import { historyLines } from './historyLines'

const schemes = [
  { concurrentLoyaltyId: 3, name: 'Coffee Club Card' },
  { concurrentLoyaltyId: 4, name: 'Greens' },
]
/**
 * The default of 0 rewards yields no stamp part, since historyLines drops numbers that aren't
 * above zero.
 */
const gain = (id: number, pointsGained: number, rewardsGained = 0) => ({ id, pointsGained, rewardsGained })
const redeemed = (id: number, quantity: number) => ({ id, quantity, amountDiscounted: 200 })

test.each<[string, object, string[]]>([
  ['nothing', {}, []],
  [
    'the partner’s own scheme',
    { loyaltyPointsAwarded: 2, loyaltyRewards: 1 },
    ['PLUS__NUMBER__LOYALTY_POINTS_V2 2  🎉', '__NUMBER__STAMP_REDEEMED_V2 1  🎉'],
  ],
  [
    'points of two lines, and a stamp',
    {
      tradeItems: [
        { concurrentLoyaltyPointsAwarded: [gain(3, 2)] },
        { concurrentLoyaltyPointsAwarded: [gain(3, 3, 1)] },
      ],
    },
    ['PLUS__NUMBER__NAME__POINTS_V2 5 Coffee 🎉, PLUS__NUMBER__NAME__STAMP_V2 1 Coffee 🎉'],
  ],
  [
    'a reward that was only redeemed',
    { tradeItems: [{ concurrentLoyaltyRewardsRedeemed: [redeemed(4, 1)] }, {}] },
    ['__NUMBER___NAME__STAMP_REDEEMED_V2 1 Greens 🎉'],
  ],
])('the history tells of %s', (_case, order, lines) => {
  const trade = { tradeItems: [], ...order } as unknown as Trade
  // A line without a scheme has an empty name, hence the two spaces before the emoji in the
  // partner's own lines.
  const told = historyLines(trade, schemes, (key, values) => `${key} ${values?.number} ${values?.name}`)
  expect(told).toEqual(lines)
})
