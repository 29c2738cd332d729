/*
 * Turns an item's loyalty flag and the customer's schemes into badges. The legacy badge goes
 * first, then the schemes that list the item for earning or as a reward, in the customer's order.
 * The default is picked from that same list, so its order decides between several candidates.
 */
import { rewardsReady, type ConcurrentLoyaltyCustomer, type Customer } from '../../customer/customer'
import type { MenuItem, MenuItemLoyaltyScheme } from '../records/menu'
import type { Store } from '../records/store'

/** Type of schemes that give points for an item; any other type earns by the amount spent. */
const EARNS_BY_ITEM = 0
/**
 * Only this type looks up a rate; with any other, pointsValue is 1.
 */
const EARNS_BY_AMOUNT = 1

interface Place {
  store: Pick<Store, 'hasViewOnly' | 'currency'> | null
  /** True: the app shows menus without ordering. */
  viewOnly: boolean
  /** Colour of the brand. */
  primaryHex: string
}

type Badges = Pick<MenuItem, 'loyaltySchemes' | 'defaultLoyaltyScheme'>

/** Badges that say what buying an item earns, and whether the customer can have it as a reward. */
export function menuItemLoyaltySchemes(
  item: Pick<MenuItem, 'id' | 'loyalty'>,
  customer: Customer | null,
  { store, viewOnly, primaryHex }: Place,
): Badges {
  if (viewOnly || store?.hasViewOnly) return { loyaltySchemes: [], defaultLoyaltyScheme: null }
  // Without a customer the badge still says what the item earns, but it can't be redeemed.
  const legacy: MenuItemLoyaltyScheme = {
    hexCode: primaryHex,
    type: 'legacy',
    eligibleForRedemption: customer !== null && rewardsReady(customer) > 0,
    earnsPoints: true,
    earnType: EARNS_BY_ITEM,
    pointsValue: 1,
    logoFilename: '',
  }
  // Being a reward isn't enough to redeem: the scheme must also have rewards left. A missing
  // earnType counts as earning by item.
  const concurrent = (customer?.concurrentLoyaltyCustomers ?? [])
    .filter((scheme) => isRewardOf(scheme, item.id) || earnsWith(scheme, item.id))
    .map((scheme): MenuItemLoyaltyScheme => ({
      hexCode: scheme.hexCode || primaryHex,
      type: 'concurrent',
      eligibleForRedemption: isRewardOf(scheme, item.id) && scheme.rewards > 0,
      earnsPoints: earnsWith(scheme, item.id),
      earnType: scheme.earnType ?? EARNS_BY_ITEM,
      pointsValue: scheme.earnType === EARNS_BY_AMOUNT ? amountForOnePoint(scheme, store?.currency) : 1,
      logoFilename: scheme.logoFilename ?? '',
    }))
  const loyaltySchemes = item.loyalty ? [legacy, ...concurrent] : concurrent
  // A badge that only offers a reward is passed over, as is one that earns by amount; null when
  // none remains.
  const defaultLoyaltyScheme =
    loyaltySchemes.find((each) => each.earnsPoints && each.earnType === EARNS_BY_ITEM && each.pointsValue) ??
    null
  return { loyaltySchemes, defaultLoyaltyScheme }
}

const isRewardOf = (scheme: ConcurrentLoyaltyCustomer, itemId: number): boolean =>
  scheme.rewardMenuItemIds?.includes(itemId) ?? false

const earnsWith = (scheme: ConcurrentLoyaltyCustomer, itemId: number): boolean =>
  scheme.menuItemIds?.includes(itemId) ?? false

/**
 * Gives 0 when no rate fits the currency. A rate of 10 means one point for every 10 of the lowest
 * denomination.
 */
function amountForOnePoint({ earningRates }: ConcurrentLoyaltyCustomer, currency = ''): number {
  const rate = earningRates?.find((each) => each.currency.toLowerCase() === currency.toLowerCase())
  return rate?.lowestDenominationUnitsPerPoint ?? 0
}
