import type { Services } from '../foundation/services'
import { segmentedLoyaltyPartners } from '../foundation/settings/clients/partners'
import { sumOf } from '../foundation/values/lists'
import { aText, each, recordOf } from '../foundation/values/reader'
import { rewardsReady } from './customer'
import { checkedReferences, type CheckedReferences, type OrderReferences } from './orderReferences'

/** Words for the customer, written by the backend. */
interface RedeemAnswer {
  title: string
  message: string
}

const redeemReader = recordOf<{ response: RedeemAnswer }>({
  response: recordOf<RedeemAnswer>(each(aText, 'title', 'message')),
})

/** Points towards a reward at a store. A store's own schemes go before the partner's. */
export class RewardsService {
  constructor(private readonly use: Services) {}

  getFullLoyaltyPoints(storeId: number, ignoreConcurrent = false): number {
    const customer = this.use.customer.load()
    return this.schemeOf(storeId, ignoreConcurrent)?.points ?? Math.floor(customer?.loyaltyPoints ?? 0)
  }

  /** 1 where the partner's own scheme has half a point beside the full ones. */
  getHalfLoyaltyPoints(): 0 | 1 {
    return (this.use.customer.load()?.loyaltyPoints ?? 0) % 1 >= 0.5 ? 1 : 0
  }

  /** Points that one reward takes. */
  getPointsRequired(storeId: number, ignoreConcurrent = false): number {
    const partner = this.use.partner.load()
    return this.schemeOf(storeId, ignoreConcurrent)?.pointsRequired ?? partner?.loyaltyPointsForReward ?? 0
  }

  validateOrderReferences(references: OrderReferences): Promise<CheckedReferences> {
    const path = '/redeem/validateOrderReferences'
    return this.use.accountBackend.post(path, { ...references }, checkedReferences)
  }

  /** Redeems a colleague's code, or one that the site has sent. The answer has the backend's words. */
  async referralRedeem(code: string): Promise<RedeemAnswer> {
    const reply = await this.use.accountBackend.post('/redeem/redeemReferral', { code }, redeemReader)
    return reply.response
  }

  redeem(code: string): Promise<unknown> {
    return this.use.accountBackend.post('/redeem', { code })
  }

  /** Number of rewards that the customer may spend at a store. */
  rewardsAt(storeId: number): number {
    const { build, customer: customers } = this.use
    const customer = customers.load()
    if (!customer) return 0
    const atStore = (schemes: readonly { storeIds: readonly number[]; rewards: number }[]) =>
      sumOf(schemes, ({ storeIds, rewards }) => (storeIds.includes(storeId) ? rewards : 0))
    const own = segmentedLoyaltyPartners.includes(build.settings.partnerId)
      ? atStore(customer.customerSegmentedLoyalties)
      : rewardsReady(customer)
    return own + atStore(customer.concurrentLoyaltyCustomers)
  }

  private schemeOf(storeId: number, ignoreConcurrent: boolean) {
    const { concurrentLoyaltyCustomers = [], customerSegmentedLoyalties = [] } =
      this.use.customer.load() ?? {}
    const concurrent = ignoreConcurrent ? [] : concurrentLoyaltyCustomers
    return [...concurrent, ...customerSegmentedLoyalties].find(({ storeIds }) => storeIds.includes(storeId))
  }
}
