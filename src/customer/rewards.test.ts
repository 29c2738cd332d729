/*
 * Checks which loyalty scheme decides a store's points and the points needed for a reward, with
 * plain objects in place of the customer and partner services.
 */
import { expect, it } from 'vitest'
import type { Customer } from './customer'
import type { Partner } from './partner'
import { RewardsService } from './RewardsService'

const scheme = (storeIds: number[], points: number, pointsRequired: number) => ({
  storeIds,
  points,
  pointsRequired,
})

// Expected are the points, then the points required. Store 2 is in no scheme, so it gets the
// partner's: 7.5 rounded down to 7, of 10.
it.each([
  ['the first concurrent scheme', 1, false, [3, 8]],
  ['one of its own, where those are left aside', 1, true, [4, 6]],
  ['the partner’s, with half points left out', 2, false, [7, 10]],
])('a store counts the points of %s', (_, storeId, ignoreConcurrent, expected) => {
  // The scheme for store 9 comes first, to show that a scheme without the store is passed over.
  const customer = {
    loyaltyPoints: 7.5,
    concurrentLoyaltyCustomers: [scheme([9], 1, 1), scheme([1], 3, 8)],
    customerSegmentedLoyalties: [scheme([1], 4, 6)],
  } as unknown as Customer
  const partner = { loyaltyPointsForReward: 10 } as Partner
  const rewards = new RewardsService({
    customer: { load: () => customer },
    partner: { load: () => partner },
  } as ConstructorParameters<typeof RewardsService>[0])
  expect([
    rewards.getFullLoyaltyPoints(storeId, ignoreConcurrent),
    rewards.getPointsRequired(storeId, ignoreConcurrent),
  ]).toEqual(expected)
  // 7.5 leaves 0.5 after the whole points, which is just enough for a half.
  expect(rewards.getHalfLoyaltyPoints()).toBe(1)
})
