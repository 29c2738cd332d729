import { customerHasMatchingCustomerGroup } from '../../customer/customer'
import { minuteOfDay } from '../../foundation/values/days'
import { isSameDay } from '../../foundation/values/time'
import type { MenuItem, MenuSubcategory } from '../records/menu'
import { ORDER_TYPE } from '../records/orderTypes'
import type { Store } from '../records/store'
import { generateMenuItemTimes, hasTimes } from '../times/itemTimes'
import { bypassesTimes, showsOutOfHours, type OrderPlatform } from '../times/orderPlatform'
import { periodsOn } from '../times/dayPeriods'
import { offerProfiles, type OfferProfile } from './offerProfiles'

/** The customer who looks at a menu, and the device. */
interface MenuViewer {
  /** True for kiosk tablets, which have a scale beside them. */
  isKioskTablet: boolean
  customerGroupIds: readonly number[]
}

/** The time, place and customer of an order. */
export interface Occasion {
  now: Date
  date: Date
  store: Store | null
  orderType: number
  platform: OrderPlatform
  viewer: MenuViewer
  /** True: the store takes orders for the date. */
  isOrderable: boolean
  /** Week of a rotating menu on the date. */
  week: number
  isOnlyInDeals(menuItemId: number): boolean
}

/** Tests of what suits a customer. */
export interface Taste {
  /** Whether a dish has nothing that the customer is allergic to and doesn't want to see. */
  isHarmless(item: MenuItem): boolean
  /** Whether all required choices can be made. */
  hasChoices(item: MenuItem): boolean
  /** Whether a dish passes filters and search. */
  matches(item: MenuItem): boolean
}

export function suits(item: MenuItem, taste: Taste, profile: OfferProfile = offerProfiles.menu): boolean {
  return (
    item.taxCategory === profile.alwaysOffers ||
    ((!profile.harmless || taste.isHarmless(item)) &&
      (!profile.filters || taste.matches(item)) &&
      (!profile.choices || taste.hasChoices(item)))
  )
}

export function isServed(
  item: MenuItem,
  subcategory: Pick<MenuSubcategory, 'week' | 'dayOfWeek'> | null | undefined,
  occasion: Occasion,
  profile: OfferProfile = offerProfiles.menu,
): boolean {
  const { store, orderType, viewer } = occasion
  if (item.taxCategory === profile.alwaysOffers) return true
  return (
    customerHasMatchingCustomerGroup(viewer, item.menuItemCustomerGroupIds) &&
    (occasion.isOrderable || !profile.orderDays) &&
    (!item.priceByWeight || viewer.isKioskTablet || !profile.unweighed) &&
    isPartServed(subcategory, occasion, profile) &&
    !(profile.alone && occasion.isOnlyInDeals(item.id)) &&
    !(profile.orderTypes.includes(orderType) && !allows(item, store, orderType)) &&
    isWithinHours(item, occasion, profile)
  )
}

export function isPartServed(
  subcategory: Pick<MenuSubcategory, 'week' | 'dayOfWeek'> | null | undefined,
  { date, week }: Pick<Occasion, 'date' | 'week'>,
  { served }: Pick<OfferProfile, 'served'> = offerProfiles.menu,
): boolean {
  const { week: ownWeek, dayOfWeek } = subcategory ?? {}
  if (served.includes('week') && ownWeek && ownWeek !== week) return false
  return !served.includes('dayOfWeek') || dayOfWeek == null || dayOfWeek % 7 === date.getDay()
}

function allows(item: MenuItem, store: Store | null, orderType: number): boolean {
  if (orderType === ORDER_TYPE.hospitality) return !item.excludedFromHospitality
  return isCollected(item, store) || !!(store?.hasScanAndGo && store.showScanAndGoItems)
}

const isCollected = ({ excludedFromOfficeCollection }: MenuItem, store: Store | null): boolean =>
  !!store?.hasOfficeCollection && !excludedFromOfficeCollection

/** Whether people who order ahead can have a dish only by its code, at the shelf. */
export const isOnlyScanned = (item: MenuItem, store: Store | null, orderType: number): boolean =>
  orderType === ORDER_TYPE.orderAhead && !isCollected(item, store)

/** Whether a dish is served on the date. What is over today is no longer served, and what begins later is. */
function isWithinHours(
  item: MenuItem,
  { now, date, store, platform }: Occasion,
  profile: OfferProfile,
): boolean {
  const { hoursWaivedBy } = profile
  if (!hasTimes(item)) return true
  if (hoursWaivedBy.includes('item') && bypassesTimes(item, platform)) return true
  if (hoursWaivedBy.includes('store') && showsOutOfHours(store, platform)) return true
  const from = isSameDay(date, now) ? minuteOfDay(now) : 0
  return periodsOn(generateMenuItemTimes(item, platform), date).some((period) => period.end > from)
}
