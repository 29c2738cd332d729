import { segmentedLoyaltyPartners } from '../foundation/settings/clients/partners'
import { sumOf } from '../foundation/values/lists'
import type { ConcurrentLoyaltyCustomer, Customer } from './customer'

/** The customer's progress in one loyalty scheme. */
export interface LoyaltyCard {
  id: string
  kind: 'legacy' | 'segmented' | 'concurrent'
  /** Name of the scheme; empty for the partner's own. */
  name: string
  /** Colour of the card; empty: the brand's. */
  colour: string
  points: number
  pointsRequired: number
  rewards: number
  /** Worth of the rewards where each is credit; null where each is a free item. */
  credit: { points: number; amount: number; currency: string } | null
  /** File of the logo; empty: that of the partner or of the app. */
  logoFilename: string
  /** Text key that says what a reward takes. */
  message: string
}

interface Site {
  partnerId: number
  /** Points for one reward of the partner's own scheme; 0: unknown. */
  loyaltyPointsForReward: number
  /** True where the partner's own scheme doesn't count. */
  defaultLoyaltyHidden: boolean
  stores: readonly { id: number; currency?: string | null }[]
}

type Holder = Pick<
  Customer,
  | 'loyaltyPoints'
  | 'loyaltyRewards'
  | 'quorvoRewards'
  | 'customerSegmentedLoyalties'
  | 'concurrentLoyaltyCustomers'
>

/** The schemes that count at one of the site's stores. */
export function loyaltyCards(customer: Holder, site: Site): LoyaltyCard[] {
  const storeOf = ({ storeIds }: { storeIds: readonly number[] }) =>
    site.stores.find(({ id }) => storeIds.includes(id))
  const concurrent = customer.concurrentLoyaltyCustomers.flatMap((scheme) => {
    const store = storeOf(scheme)
    return store ? cardOf('concurrent', scheme.concurrentLoyaltyId, scheme, creditOf(scheme, store)) : []
  })
  if (site.defaultLoyaltyHidden) return concurrent
  if (!segmentedLoyaltyPartners.includes(site.partnerId)) return [ownCard(customer, site), ...concurrent]
  const segmented = customer.customerSegmentedLoyalties
    .filter(storeOf)
    .map((scheme) => cardOf('segmented', scheme.segmentedLoyaltyId, scheme))
  return [...segmented, ...concurrent]
}

type Scheme = Pick<ConcurrentLoyaltyCustomer, 'name' | 'points' | 'pointsRequired' | 'rewards'> &
  Partial<Pick<ConcurrentLoyaltyCustomer, 'hexCode' | 'logoFilename' | 'pointsRequiredMessage'>>

/** Points for a reward if the scheme doesn't say. A smaller number would promise rewards too early. */
const USUAL_POINTS = 10

const cardOf = (
  kind: LoyaltyCard['kind'],
  id: number,
  scheme: Scheme,
  credit: LoyaltyCard['credit'] = null,
): LoyaltyCard => ({
  id: id ? `${kind}-${id}` : kind,
  kind,
  name: scheme.name,
  colour: scheme.hexCode ?? '',
  points: scheme.points || 0,
  pointsRequired: scheme.pointsRequired || USUAL_POINTS,
  rewards: scheme.rewards || 0,
  credit,
  logoFilename: scheme.logoFilename ?? '',
  message:
    scheme.pointsRequiredMessage ||
    (credit ? '_NUMBER__POINTS_FOR_A_CREDIT_REWARD' : '_NUMBER__STAMPS_FOR_A_FREE_TEA_OR_COFFEE_V2'),
})

const ownCard = (customer: Holder, { loyaltyPointsForReward }: Site): LoyaltyCard =>
  cardOf('legacy', 0, {
    name: '',
    points: Math.floor(customer.loyaltyPoints),
    pointsRequired: loyaltyPointsForReward,
    rewards: sumOf([customer.loyaltyRewards, customer.quorvoRewards], (count) => count ?? 0),
  })

const IS_CREDIT = 1

/** Worth of the rewards where each is credit. A rate names that of a whole reward, or that of a point. */
function creditOf(
  { pointsRequired, redemptionRates, redemptionType, rewards }: ConcurrentLoyaltyCustomer,
  store: Site['stores'][number],
): LoyaltyCard['credit'] {
  if (redemptionType !== IS_CREDIT) return null
  const currency = store.currency || 'gbp'
  const rate = redemptionRates?.findLast((one) => one.currency === currency)
  const worth =
    rate?.lowestDenominationUnitsPerReward || (rate?.lowestDenominationUnitsPerPoint ?? 0) * pointsRequired
  return { points: pointsRequired * rewards, amount: worth * rewards, currency }
}

/** Points up to which a progress bar is filled: at least a tenth from the first point on, so that it shows. */
export function pointsToShow({
  points,
  pointsRequired,
}: Pick<LoyaltyCard, 'points' | 'pointsRequired'>): number {
  const least = Math.ceil(pointsRequired / 10)
  return points > 0 && points * 10 < pointsRequired ? least : points
}
