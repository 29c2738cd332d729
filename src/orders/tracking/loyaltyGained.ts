/*
 * Adds up, scheme by scheme, what the lines of one order took from or added to the customer's
 * loyalty. Both functions gather the records of all lines, match them to the given schemes by id
 * and drop schemes left with nothing. Records of a scheme that isn't passed in are therefore lost,
 * and the result keeps the order of `schemes`.
 */
import type { ConcurrentLoyaltyCustomer } from '../../customer/customer'
import { sumOf } from '../../foundation/values/lists'
import type { Trade } from '../records/trade'

type WithId = Pick<ConcurrentLoyaltyCustomer, 'concurrentLoyaltyId'>

/** The customer's schemes from which an order has taken rewards, with how many. */
export function loyaltyRedeemed<Scheme extends WithId>(
  { tradeItems }: Pick<Trade, 'tradeItems'>,
  schemes: readonly Scheme[],
): (Scheme & { quantity: number })[] {
  const taken = tradeItems.flatMap((item) => item.concurrentLoyaltyRewardsRedeemed ?? [])
  return schemes
    .map((scheme) => {
      // A reward without a quantity counts as 0, so a scheme with no others is dropped.
      const own = taken.filter(({ id }) => id === scheme.concurrentLoyaltyId)
      return { ...scheme, quantity: sumOf(own, ({ quantity }) => quantity ?? 0) }
    })
    .filter(({ quantity }) => quantity > 0)
}

/** The customer's schemes to which an order has added, with what it added. */
export function loyaltyGained<Scheme extends WithId>(
  { tradeItems }: Pick<Trade, 'tradeItems'>,
  schemes: readonly Scheme[],
): (Scheme & { pointsGained: number; rewardsGained: number })[] {
  const awards = tradeItems.flatMap((item) => item.concurrentLoyaltyPointsAwarded ?? [])
  return schemes
    .map((scheme) => {
      const own = awards.filter(({ id }) => id === scheme.concurrentLoyaltyId)
      return {
        ...scheme,
        pointsGained: sumOf(own, ({ pointsGained }) => pointsGained ?? 0),
        rewardsGained: sumOf(own, ({ rewardsGained }) => rewardsGained ?? 0),
      }
    })
    .filter(({ pointsGained, rewardsGained }) => pointsGained || rewardsGained)
}
