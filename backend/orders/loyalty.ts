import type { Account } from '../site/accounts'
import { stampsAt } from '../site/loyalty'
import type { Site } from '../site/site'
import type { TradeRecord } from '../site/Trades'

/**
 * Counts an order on the loyalty card. It earns points and uses up rewards (1); a withdrawn one gives both back (-1).
 */
export function settleLoyalty(
  site: Site,
  account: Account,
  { loyaltyPointsAwarded: earned, loyaltyRewards: used, storeId }: TradeRecord,
  direction: 1 | -1,
): void {
  const card = stampsAt(site, account, storeId)
  const { pointsRequired } = card
  const change = ((earned ?? 0) - (used ?? 0) * pointsRequired) * direction
  const points = Math.max(card.rewards * pointsRequired + card.points + change, 0)
  card.rewards = Math.floor(points / pointsRequired)
  card.points = points % pointsRequired
}
