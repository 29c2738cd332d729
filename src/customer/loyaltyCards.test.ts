/*
 * Checks which loyalty cards a customer sees at a site, what they count, and how far the progress
 * bar fills. One customer and one site serve all the card tests, and each case overrides only the
 * site fields it is about.
 */
import { expect, test } from 'vitest'
import { normaliseCustomer } from './customer'
import { loyaltyCards, pointsToShow } from './loyaltyCards'

// A tenth is rounded up: of 25 points that is 2.5, so 1 point shows as 3.
test.each([
  [3, 100, 10],
  [15, 100, 15],
  [0, 100, 0],
  [1, 25, 3],
])('%i of %i points fill the bar as %i do', (points, pointsRequired, shown) => {
  expect(pointsToShow({ points, pointsRequired })).toBe(shown)
})

/**
 * Store 12 is the one that the site shares with this scheme; number 6 below names only store 99
 * and so gets no card.
 */
const scheme = { name: 'Coffee', storeIds: [2, 12], points: 20, pointsRequired: 50, rewards: 2 }
const customer = normaliseCustomer({
  loyaltyPoints: 7.5,
  loyaltyRewards: 1,
  customerSegmentedLoyalties: [
    { ...scheme, segmentedLoyaltyId: 5 },
    { ...scheme, segmentedLoyaltyId: 6, storeIds: [99] },
  ],
  concurrentLoyaltyCustomers: [
    {
      ...scheme,
      concurrentLoyaltyId: 8,
      redemptionType: 1,
      redemptionRates: [{ currency: 'gbp', lowestDenominationUnitsPerPoint: 3 }],
    },
  ],
})
const site = { partnerId: 4, loyaltyPointsForReward: 10, defaultLoyaltyHidden: false, stores: [{ id: 12 }] }

test.each([
  ['its own scheme', {}, ['legacy', 'concurrent-8']],
  ['schemes by outlet', { partnerId: 9 }, ['segmented-5', 'concurrent-8']],
  ['no scheme of its own', { defaultLoyaltyHidden: true }, ['concurrent-8']],
  ['no outlet of any scheme', { stores: [{ id: 1 }] }, ['legacy']],
])('a site with %s', (_case, here, ids) => {
  expect(loyaltyCards(customer, { ...site, ...here }).map(({ id }) => id)).toEqual(ids)
})

// The 0 stands for unknown and gives way to the usual 10; the 7.5 points are rounded down to 7.
test('a scheme that doesn’t say what a reward takes promises none too early', () => {
  const untold = { ...site, loyaltyPointsForReward: 0 }
  expect(loyaltyCards(customer, untold)[0]).toMatchObject({ points: 7, pointsRequired: 10 })
})

test('a count that is missing counts as none, and credit is worth what its points are', () => {
  // At 3 a point, a reward of 50 points is worth 150, so two make 300 for 100 points. The store
  // names no currency, which makes it `gbp`.
  expect(loyaltyCards(customer, site)).toMatchObject([
    { points: 7, pointsRequired: 10, rewards: 1, credit: null },
    { credit: { amount: 300, points: 100, currency: 'gbp' } },
  ])
})
