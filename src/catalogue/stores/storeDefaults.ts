/*
 * Holds what a store's fields become when the backend doesn't set them. An entry is a plain value,
 * a function of the store, or a pair of `missing` and `value` where a field has its own test for
 * being unset. The groups are joined in storeDefaults, which normaliseStore hands to
 * applyDefaults. Several functions read fields that other entries fill, so the groups depend on
 * each other.
 */
import { isEmptyList, isFalse, type Defaults } from '../../foundation/values/applyDefaults'
import {
  BRENMOOR_TAGS,
  COMPOUND_ORDER_TIMES_STORES,
  DISTINCT_DEAL_STORES,
  FOURTH_TAGS,
  HOSPITALITY_FINANCE_FIELDS_STORES,
  HOSPITALITY_SHORT_FORM_BUILDINGS,
  ORDER_QR_CODE_BUILDINGS,
  ROUND_UP_DONATION_BUILDINGS,
  SPECIAL_REQUESTS_TAGS,
  WALK_OUT_STORES,
  WENDELL_TAGS,
} from '../../foundation/settings/clients/stores'
import type { EventFormFlags, Store } from '../records/store'

const times: Defaults<Store> = {
  // A function makes a new list at each call. A plain [] here would be one list shared by the
  // stores that lack the field, and a change to one would show in the others.
  openingPeriods: () => [],
  typedOpeningPeriods: () => ({}),
  holidays: () => [],
  orderDaysInAdvanceSkipClosed: false,
  closestTimeOnly: false,
  hideCollectionTimeCheckout: false,
  hasPrepareOnArrival: false,
  preparationTimeInSeconds: 0,
  lowerPrepTime: 0,
  upperPrepTime: 0,
  prepTimeJson: { missing: isFalse, value: () => ({}) },
  hasCompoundOrderTimes: (store) => COMPOUND_ORDER_TIMES_STORES.includes(store.id),
  // `||` rather than `??`, so that 0 counts as unset too: 0 gives 5, while 15 stays 15. The limit
  // below works likewise and turns 0 into -1.
  timeIntervalMinutesKiwi: (store) => store.timeIntervalMinutes || 5,
  maxOrdersPerTimeIntervalKiwi: (store) => store.maxOrdersPerTimeInterval || -1,
}

const services: Defaults<Store> = {
  appspaceEnabled: false,
  hasHospitality: false,
  kiwiBot: false,
  takeawaySetting: 1,
  showScanAndGoItems: true,
  mealDealOnly: false,
  reserveSlots: false,
  // One sign of delivery is enough for 1: a distribution postcode or kiwiBot. kiwiBot has its own
  // default above.
  deliveryAddressChoice: (store) => (store.distributionPostcode || store.kiwiBot ? 1 : 0),
}

const collectionPoints: Defaults<Store> = {
  meetingRooms: () => [],
  allMeetingRooms: () => [],
  collectionPointName: '',
  defaultMeetingRoomIconFilename: '',
  onlyLockers: false,
  splitCollectionPoint: false,
  noDefaultCollectionPoint: false,
  preDecidedCollectionPoint: false,
}

const autonomy: Defaults<Store> = {
  aifiId: null,
  aifiPreauthAmount: 100,
  // Goes by the store's id, and counts further down as one of the reasons for
  // selectionRequiredCheckout.
  amazonJwo: (store) => WALK_OUT_STORES.includes(store.id),
  jwoPreauthAmount: 100,
  deligoTag: false,
  deligoPreauthAmount: 100,
  selecta: false,
  selectaConfig: () => ({ selectaPreauthAmount: 100 }),
}

const clientFlags: Defaults<Store> = {
  tarnfield: false,
  velmira: false,
  osteraTag: false,
  hazelbyTag: false,
  fourthTag: hasTag(FOURTH_TAGS),
  wendellTag: hasTag(WENDELL_TAGS),
  brenmoorTag: hasTag(BRENMOOR_TAGS),
}

/** Defaults for baskets, some of which follow the flags above. */
const basket: Defaults<Store> = {
  showOrderComments: true,
  isPhoneNumberMandatory: false,
  hasGiftCards: false,
  requireCardForDeposit: false,
  bottleDeposits: false,
  linkedTesselTenders: () => [],
  linkedStorePaymentTenders: () => [],
  enableDonations: false,
  enableTipping: false,
  donationIncrement: 0,
  tippingIncrement: 0,
  tippingOptions: {
    missing: isEmptyList,
    // Ids count down from -1, so 18, 20 and 25 get -1, -2 and -3. They differ from each other and
    // from any positive id of a tip that a store sets itself.
    value: () => [18, 20, 25].map((value, index) => ({ id: -1 - index, type: 'percentage', value })),
  },
  donationImageFilename: '',
  charityMessage: '',
  showRoundUpDonationPrompt: (store) => ROUND_UP_DONATION_BUILDINGS.includes(store.buildingId),
  showOrderQrCode: (store) => ORDER_QR_CODE_BUILDINGS.includes(store.buildingId),
  // Any one of four ways in is enough. An aifiId alone isn't: aifiEnabled has to be set with it.
  selectionRequiredCheckout: (store) =>
    (store.aifiId && store.aifiEnabled) || store.selecta || store.amazonJwo || store.deligoTag,
  autoBundleMealDeal: (store) => !store.hazelbyTag,
}

/**
 * Goes by building, so all stores of a listed building share the short form.
 */
const isShortForm = (store: Store): boolean => HOSPITALITY_SHORT_FORM_BUILDINGS.includes(store.buildingId)
/**
 * The exact opposite, so a building that drops the optional questions is also one that insists on
 * the names.
 */
const isLongForm = (store: Store): boolean => !isShortForm(store)
/**
 * Goes by the store's id, unlike the two above.
 */
const hasFinance = (store: Store): boolean => HOSPITALITY_FINANCE_FIELDS_STORES.includes(store.id)

/**
 * Fields come in pairs: whether a question is asked, and whether it must be answered. Each has its
 * own default, so a store can set one, such as hasEndTime, and keep the rest of its short form.
 */
const eventForm: Defaults<EventFormFlags & Store> = {
  hasHostName: true,
  isHostNameMandatory: isShortForm,
  hasEventName: true,
  isEventNameMandatory: isShortForm,
  hasGuestCount: isLongForm,
  isGuestCountMandatory: false,
  hasStartTime: isLongForm,
  isStartTimeMandatory: false,
  hasEndTime: isLongForm,
  isEndTimeMandatory: false,
  hasCleanUpService: isLongForm,
  isCleanUpServiceMandatory: false,
  hasBookingReferenceNumber: false,
  isBookingReferenceNumberMandatory: false,
  hasCompanyCode: hasFinance,
  isCompanyCodeMandatory: false,
  hasGlCode: hasFinance,
  isGlCodeMandatory: false,
  hasOrderDeliveryTime: true,
  isOrderDeliveryTimeMandatory: false,
  hasCleanUpTime: hasFinance,
  isCleanUpTimeMandatory: false,
  hasTableLayout: false,
  isTableLayoutMandatory: false,
  hasBillingAddress: false,
  isBillingAddressMandatory: false,
  hasCostCode: false,
  isCostCodeMandatory: false,
}

const hospitality: Defaults<Store> = {
  hospitalitySpecialRequests: hasTag(SPECIAL_REQUESTS_TAGS),
  hospitalityPostPaymentEnabled: false,
  hospitalityAllowedCancellationTimeInHours: 0,
  showItemRecipientMapPreOrder: false,
  showItemRecipientMapHospitality: false,
}

const menuDisplay: Defaults<Store> = {
  distinctMultiSelectMealDeal: {
    missing: isFalse,
    // Looked up by store id whenever isFalse accepts what was sent, not just when nothing was.
    value: (store) => DISTINCT_DEAL_STORES.includes(store.id),
  },
  showAllergensFilter: true,
  showDietaryLabelsFilter: true,
  showCuisinesFilter: true,
  showSubcategoryImagery: false,
  popularSubcategoryName: '',
  favouritesSubcategoryName: '',
  offersSubcategoryName: '',
  mealDealSubcategoryName: '',
  popularSubcategoryPhotoFilename: '',
  favouritesSubcategoryPhotoFilename: '',
  offersSubcategoryPhotoFilename: '',
  mealDealSubcategoryPhotoFilename: '',
  cuisineIds: () => [],
  dietaryIds: () => [],
  priceRange: () => [0, 0],
  showOutOfServiceHoursMenuItemsWeb: false,
  showOutOfServiceHoursMenuItemsMobile: false,
  showOutOfServiceHoursMenuItemsKiosk: false,
  showOutOfServiceHoursMenuItemsEpos: false,
}

/**
 * Order matters to whoever moves a group: fields that have a default and are read by a function
 * stand before it. tagIds comes before the flags made from tags, and autonomy and clientFlags
 * before basket, which reads amazonJwo and hazelbyTag.
 */
export const storeDefaults: Defaults<Store> = {
  storeOptionalResources: () => [],
  tagIds: () => [],
  isGermanyStore: (store) => store.country === 'DE',
  ...times,
  ...services,
  ...collectionPoints,
  ...autonomy,
  ...clientFlags,
  ...basket,
  ...eventForm,
  ...hospitality,
  ...menuDisplay,
}

/**
 * Gives back a function, so the tags are compared for each store and not when this module loads.
 * One shared tag is enough.
 */
function hasTag(tags: readonly number[]): (store: Store) => boolean {
  // tagIds can still be null here, as a null from the backend is kept. The flag is then false.
  return (store) => tags.some((tag) => store.tagIds?.includes(tag))
}
