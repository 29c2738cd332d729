import { loyaltyCards, type LoyaltyCard } from '../../customer/loyaltyCards'
import type { Services } from '../../foundation/services'

/** How far the customer is with each scheme that counts at this site. */
export function cardsHere({ build, customer, display, partner, stores }: Services): LoyaltyCard[] {
  const known = customer.load()
  if (!known || display.state.loyaltyHidden) return []
  return loyaltyCards(known, {
    partnerId: build.settings.partnerId,
    loyaltyPointsForReward: partner.load()?.loyaltyPointsForReward ?? 0,
    defaultLoyaltyHidden: display.state.defaultLoyaltyHidden,
    stores: stores.getStores(),
  })
}
