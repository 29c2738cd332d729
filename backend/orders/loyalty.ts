import type { Account } from '../site/accounts'
import type { Site } from '../site/site'
import type { TradeRecord } from '../site/trades'

/** An order earns points and uses up rewards (1); a withdrawn one gives both back (-1). */
export function settleLoyalty(
  { partner }: Site,
  { customer }: Account,
  { loyaltyPointsAwarded: earned, loyaltyRewards: used }: TradeRecord,
  direction: 1 | -1,
): void {
  const { loyaltyPointsForReward } = partner.record
  const { loyaltyPoints = 0, loyaltyRewards = 0 } = customer
  const change = ((earned ?? 0) - (used ?? 0) * loyaltyPointsForReward) * direction
  const points = Math.max(loyaltyRewards * loyaltyPointsForReward + loyaltyPoints + change, 0)
  customer.loyaltyRewards = Math.floor(points / loyaltyPointsForReward)
  customer.loyaltyPoints = points % loyaltyPointsForReward
}
