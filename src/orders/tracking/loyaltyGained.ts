import type { ConcurrentLoyaltyCustomer } from '../../customer/customer'
import { sumOf } from '../../foundation/values/lists'
import type { Trade } from '../records/trade'

/** The customer's schemes to which an order has added, with what it added. */
export function loyaltyGained<Scheme extends Pick<ConcurrentLoyaltyCustomer, 'concurrentLoyaltyId'>>(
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
