import { applyDefaults, type Defaults } from '../foundation/values/applyDefaults'
import { shallowUniqueArray } from '../foundation/values/lists'
import {
  aFlag,
  anAmount,
  anId,
  aNumber,
  anything,
  aText,
  each,
  listOf,
  recordOf,
  type Reader,
} from '../foundation/values/reader'

/** The signed-in customer, as the backend keeps the account. */
export interface Customer {
  /** Id of the customer; missing on a record made only of defaults. */
  id?: number
  firstName: string
  lastName: string
  fullName: string
  /** E-mail address, which is also the sign-in name of an account with a password. */
  email: string
  callingCode: string
  phoneCountryCodeId: string | number
  phone?: string
  gender?: number
  lastCountry?: number
  preferredLanguage?: string
  pictureUrl?: string
  /** The site the customer is checked in to; 0 or missing: none. */
  building?: number
  /** The customer's credit in the lowest unit, until the backend has told the amount by itself. */
  credit: number
  /** Points, of which one may be a half. */
  loyaltyPoints: number
  loyaltyRewards: number
  /** A second count of rewards; screens show the sum, see `rewardsReady`. */
  quorvoRewards?: number
  referralCode?: string
  emailReceiptsOptOut: boolean
  marketingOptIn: boolean
  newsOptIn: boolean
  promotionsOptIn: boolean
  /** True: the calories of orders may go to the phone's health record. */
  appleHealthOptIn: boolean
  /** True: items with the customer's allergens show with a warning; false: they are hidden. */
  displayAllergenControl: boolean
  showCalories: boolean
  showAllergensOnMenu: boolean
  /** True: the code for tills names no card, and people pay in the app what a till has scanned. */
  payWithAppOnDevice: boolean
  /** Id of the linked campus card; empty for none. */
  tesselRealId: string
  /** The card's id as the backend stores it: an unlinked one carries a leading `DELETE*`. */
  rawTesselRealId: string
  customerGroups: CustomerGroup[]
  customerGroupIds: number[]
  birthdayDay: number | null
  /** January is 0. */
  birthdayMonth: number | null
  birthdayYear: number | null
  allergies: CustomerAllergy[]
  dietaryPreferences: unknown[]
  customerSegmentedLoyalties: CustomerSegmentedLoyalty[]
  concurrentLoyaltyCustomers: ConcurrentLoyaltyCustomer[]
  customerSubscriptions: CustomerSubscription[]
  /** Id of the employee. It may begin with `C::` or `E::`, which marks an employee. */
  employeeIdentifier: string
  employeeIdentifierClean: string
  reviewOptOut?: boolean
  hasAlreadyReviewed?: boolean
  lastReviewPromptAttempt?: string
  /** Code by which tills know a customer who is in no building. */
  customerUuid?: string
}

export interface CustomerGroup {
  id?: number | null
}

export interface CustomerAllergy {
  allergenId: number
  allergic: boolean
}

export interface CustomerSegmentedLoyalty {
  segmentedLoyaltyId: number
  name: string
  storeIds: number[]
  points: number
  /** Points that one reward takes. */
  pointsRequired: number
  rewards: number
}

export interface ConcurrentLoyaltyCustomer {
  concurrentLoyaltyId: number
  name: string
  storeIds: number[]
  points: number
  pointsRequired: number
  rewards: number
  /** 1: a reward is credit; any other value: a free item. */
  redemptionType: number
  hexCode?: string
  logoFilename?: string
  pointsRequiredMessage?: string
  rewardsAccumulatedMessage?: string
  redemptionRates?: LoyaltyRedemptionRate[]
  /** The items that earn points, and those that a reward buys. */
  menuItemIds?: number[]
  rewardMenuItemIds?: number[]
  /** 0: points for each item, 1: points for the amount spent. */
  earnType?: number
  earningRates?: LoyaltyEarningRate[]
}

export interface LoyaltyEarningRate {
  currency: string
  /** Amount that earns one point, in the lowest unit. */
  lowestDenominationUnitsPerPoint: number
}

/** The credit value of a reward in the lowest unit, given directly or by point. */
export interface LoyaltyRedemptionRate {
  currency: string
  lowestDenominationUnitsPerReward?: number
  lowestDenominationUnitsPerPoint?: number
}

export interface CustomerSubscription {
  subscriptionId: number
  subscriptionPlanId: number
  nextPaymentDate: string | number
}

const scheme = {
  name: aText,
  storeIds: listOf(aNumber),
  ...each(anAmount, 'points', 'pointsRequired', 'rewards'),
}

const concurrentReader = recordOf<ConcurrentLoyaltyCustomer>({
  concurrentLoyaltyId: anId,
  ...scheme,
  ...each(aText, 'hexCode?', 'logoFilename?', 'pointsRequiredMessage?', 'rewardsAccumulatedMessage?'),
  ...each(listOf(aNumber), 'menuItemIds?', 'rewardMenuItemIds?'),
  'redemptionRates?': listOf(
    recordOf<LoyaltyRedemptionRate>({
      currency: aText,
      ...each(aNumber, 'lowestDenominationUnitsPerReward?', 'lowestDenominationUnitsPerPoint?'),
    }),
  ),
  'earningRates?': listOf(
    recordOf<LoyaltyEarningRate>({ currency: aText, lowestDenominationUnitsPerPoint: aNumber }),
  ),
})

/** True also where the record only names an allergen: a missing warning is worse than a needless one. */
const isAllergic: Reader<boolean> = { ...aFlag, nothing: () => true }

/** Reads a customer's record. Without an id, it is no record. */
export const customerReader = recordOf<Partial<Customer> & { id: number }>({
  id: anId,
  ...each(aText, 'firstName?', 'lastName?', 'fullName?', 'email?', 'callingCode?', 'phone?'),
  ...each(aText, 'preferredLanguage?', 'pictureUrl?', 'referralCode?', 'lastReviewPromptAttempt?'),
  ...each(aText, 'tesselRealId?', 'rawTesselRealId?', 'customerUuid?'),
  ...each(aText, 'employeeIdentifier?', 'employeeIdentifierClean?'),
  ...each(aNumber, 'building?', 'credit?', 'loyaltyPoints?', 'loyaltyRewards?', 'quorvoRewards?'),
  ...each(aNumber, 'birthdayDay?', 'birthdayMonth?', 'birthdayYear?'),
  'customerGroups?': listOf(recordOf<CustomerGroup>({ 'id?': aNumber })),
  'customerGroupIds?': listOf(aNumber),
  'allergies?': listOf(recordOf<CustomerAllergy>({ allergenId: anId, allergic: isAllergic })),
  'dietaryPreferences?': listOf(anything),
  'customerSegmentedLoyalties?': listOf(
    recordOf<CustomerSegmentedLoyalty>({ segmentedLoyaltyId: anId, ...scheme }),
  ),
  'concurrentLoyaltyCustomers?': listOf(concurrentReader),
  'customerSubscriptions?': listOf(
    recordOf<CustomerSubscription>({ subscriptionId: anId, subscriptionPlanId: aNumber }),
  ),
})

const defaults: Defaults<Customer> = {
  firstName: '',
  lastName: '',
  email: '',
  callingCode: '',
  phoneCountryCodeId: '',
  credit: 0,
  loyaltyPoints: 0,
  loyaltyRewards: 0,
  emailReceiptsOptOut: false,
  marketingOptIn: false,
  appleHealthOptIn: false,
  displayAllergenControl: true,
  newsOptIn: false,
  promotionsOptIn: false,
  showCalories: true,
  showAllergensOnMenu: true,
  payWithAppOnDevice: false,
  tesselRealId: '',
  rawTesselRealId: '',
  customerGroups: () => [],
  birthdayDay: null,
  birthdayMonth: null,
  birthdayYear: null,
  allergies: () => [],
  dietaryPreferences: () => [],
  customerSegmentedLoyalties: () => [],
  concurrentLoyaltyCustomers: () => [],
  customerSubscriptions: () => [],
  employeeIdentifier: '',
}

export function normaliseCustomer(reply: Partial<Customer>): Customer {
  const customer = applyDefaults(reply, defaults)
  return {
    ...customer,
    fullName: `${customer.firstName} ${customer.lastName}`,
    customerGroupIds: shallowUniqueArray(customer.customerGroups.map((group) => group.id ?? 0)),
    employeeIdentifierClean: customer.employeeIdentifier.replace(/^[CE]::/, ''),
  }
}

/** Whether a customer belongs to one of an item's groups. An item without groups is for everyone. */
export function customerHasMatchingCustomerGroup(
  customer: { readonly customerGroupIds: readonly number[] } | null,
  groupIds?: readonly number[] | null,
): boolean {
  if (!groupIds?.length) return true
  return groupIds.some((id) => customer?.customerGroupIds.includes(id))
}

export function rewardsReady(customer: Customer): number {
  return customer.loyaltyRewards + (customer.quorvoRewards ?? 0)
}
