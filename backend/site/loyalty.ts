import type { CustomerSegmentedLoyalty } from '../../src/customer/customer'
import type { Account } from './accounts'
import type { Site } from './site'

/** Stamps by site. Each counts for itself: those of one buy nothing at another. */
export const stamps = (
  buildingId: number,
  name: string,
  storeIds: number[],
  more: Partial<CustomerSegmentedLoyalty> = {},
): CustomerSegmentedLoyalty => ({
  segmentedLoyaltyId: buildingId,
  name,
  storeIds,
  points: 0,
  pointsRequired: 10,
  rewards: 0,
  ...more,
})

/** Loyalty card of a customer at the outlet's site. The first order there begins it. */
export function stampsAt(
  { buildings, partner, stores }: Site,
  { customer }: Account,
  storeId: number,
): CustomerSegmentedLoyalty {
  customer.customerSegmentedLoyalties ??= []
  const cards = customer.customerSegmentedLoyalties
  const buildingId = stores.find(({ id }) => id === storeId)?.buildingIdList[0] ?? 0
  const known = cards.find(
    ({ segmentedLoyaltyId, storeIds }) => segmentedLoyaltyId === buildingId || storeIds.includes(storeId),
  )
  if (known) return known
  const own = stores.filter(({ buildingIdList }) => buildingIdList.includes(buildingId)).map(({ id }) => id)
  const name = buildings.find(({ id }) => id === buildingId)?.name ?? ''
  const card = stamps(buildingId, name, own, { pointsRequired: partner.record.loyaltyPointsForReward })
  cards.push(card)
  return card
}
