/*
 * Works out a store's reward points from the loaded customer and partner records, and has the
 * backend check order references. Both point methods pick the scheme through the same private
 * search and fall back to the partner's own scheme, so points and target belong together as long
 * as callers pass both the same arguments.
 */
import type { Services } from '../foundation/services'
import { checkedReferences, type CheckedReferences, type OrderReferences } from './orderReferences'

/** Points towards a reward at one store. Schemes of its own go before the partner's. */
export class RewardsService {
  constructor(private readonly use: Pick<Services, 'accountBackend' | 'customer' | 'partner'>) {}

  getFullLoyaltyPoints(storeId: number, ignoreConcurrent = false): number {
    const customer = this.use.customer.load()
    // Only a missing scheme falls through to the partner's points; a scheme with 0 points gives 0.
    return this.schemeOf(storeId, ignoreConcurrent)?.points ?? Math.floor(customer?.loyaltyPoints ?? 0)
  }

  /** What the full points leave out: the partner's own scheme also counts halves. */
  getHalfLoyaltyPoints(): 0 | 1 {
    // 7.5 gives 1 and 7.4 gives 0.
    return (this.use.customer.load()?.loyaltyPoints ?? 0) % 1 >= 0.5 ? 1 : 0
  }

  /** For one reward. */
  getPointsRequired(storeId: number, ignoreConcurrent = false): number {
    const partner = this.use.partner.load()
    return this.schemeOf(storeId, ignoreConcurrent)?.pointsRequired ?? partner?.loyaltyPointsForReward ?? 0
  }

  async validateOrderReferences(references: OrderReferences): Promise<CheckedReferences> {
    const path = '/redeem/validateOrderReferences'
    const checked = await this.use.accountBackend.post(path, { ...references }, checkedReferences)
    // Without an answer the promise rejects, so that callers never take silence for matched
    // references.
    return checked ?? Promise.reject(new Error('Nobody has checked the references'))
  }

  private schemeOf(storeId: number, ignoreConcurrent: boolean) {
    const { concurrentLoyaltyCustomers = [], customerSegmentedLoyalties = [] } =
      this.use.customer.load() ?? {}
    const concurrent = ignoreConcurrent ? [] : concurrentLoyaltyCustomers
    // The first match wins, so the order of the spread puts concurrent schemes before segmented
    // ones.
    return [...concurrent, ...customerSegmentedLoyalties].find(({ storeIds }) => storeIds.includes(storeId))
  }
}

declare module '../foundation/services' {
  interface Services {
    readonly rewards: RewardsService
  }
}
