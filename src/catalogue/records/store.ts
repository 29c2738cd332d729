import type { LinkSource } from '../../customer/legalLinks'
import type { MeetingRoom } from './collectionPoints'
import type { DailyHours, OpeningPeriod, PrepTimeTable, StoreHoliday } from './times'

export * from './collectionPoints'
export * from './times'

/** Fields that the backend may leave out or send as `null`. */
type Sent<Fields> = { [K in keyof Fields]?: Fields[K] | null }
type Flags<Names extends string> = Record<Names, boolean>

/** One catering outlet of a site: a counter, a restaurant, a kiosk, an autonomous shop or a vending fridge. */
export interface Store
  extends
    StoreIdentity,
    StoreTimes,
    StoreServices,
    StoreCollectionPoints,
    StoreBasket,
    StoreHospitality,
    StoreMenuDisplay,
    StoreAutonomy,
    StoreClientFlags {}

type Presentation = Sent<{
  /** Average; 0 means no rating. */
  rating: number
  latitude: number
  longitude: number
  countryId: number
  callingCode: string
  description: string
  bannerMessage: string
  phone: string
  managerEmail: string
  website: string
  addressLine1: string
  addressLine2: string
  postcode: string
  primaryImageFilename: string
  secondaryImageFilename: string
  hospitalityImageFilename: string
  backgroundImageFilename: string
  placeholderImageFilename: string
  markerFilename: string
  /** How its subcategories show where they say nothing: 0 cards, 1 list. */
  displayStyle: number
  favourite: boolean
  /** The sub-brand that runs the store, with legal pages of its own. */
  subpartner: LinkSource
}>

interface StoreIdentity extends Presentation {
  id: number
  name: string
  buildingId: number
  /** Buildings whose users see the store. */
  buildingIdList: number[] | null
  /** Only `true` counts, though other values arrive. */
  live: unknown
  ordinality: number
  /** ISO code such as `GB`. */
  country: string
  /** Lower-case ISO code of all its prices. */
  currency: string
  storeOptionalResources: StoreResource[]
  tagIds: number[] | null
  isGermanyStore: boolean
}

/** Media on the store's card. */
export interface StoreResource {
  fileName?: string | null
  isVideoFile?: boolean | null
  /** Stands until the video plays. */
  placeholderImageFilename?: string | null
}

type TimeSettings = Sent<{
  /** The menu is organised by weekdays. */
  weekView: boolean
  maxOrderDaysInAdvance: number
  /** Older name of the same limit, for where that is 0 or absent. */
  orderDaysInAdvance: number
  minOrderDaysInAdvance: number
  /** Once it has passed, the earliest collection moves to the next day. 0:00 means none. */
  dailyOrderCutOffHour: number
  dailyOrderCutOffMinute: number
  lockDateSelection: boolean
  /** The first collection of a window is its start plus the preparation time. */
  openTimeIncludesPrepTime: boolean
  /** An order that would be ready after a window's end may still take the window's end. */
  closeTimeIncludesPrepTime: boolean
  timeIntervalMinutes: number
  maxOrdersPerTimeInterval: number
}>

interface StoreTimes extends DailyHours, TimeSettings {
  openingPeriods: OpeningPeriod[]
  /** By order type, as text: replaces `openingPeriods` where the list isn't empty. */
  typedOpeningPeriods: Record<string, OpeningPeriod[]>
  holidays: StoreHoliday[] | null
  /** Days in advance count open days only. */
  orderDaysInAdvanceSkipClosed: boolean
  timeIntervalMinutesKiwi: number
  maxOrdersPerTimeIntervalKiwi: number
  hasCompoundOrderTimes: boolean
  closestTimeOnly: boolean
  hideCollectionTimeCheckout: boolean
  hasPrepareOnArrival: boolean
  preparationTimeInSeconds: number
  /** The present range of waiting time, in seconds. */
  lowerPrepTime: number
  upperPrepTime: number
  prepTimeJson: PrepTimeTable
}

type OfferedServices = Sent<
  Flags<
    | 'hasOfficeCollection'
    | 'hasScanAndGo'
    | 'hasDelivery'
    | 'hasTableService'
    | 'showDeliveryOptions'
    | 'tableReservation'
  > & {
    /** Shows the menu without ordering. */
    hasViewOnly: boolean
    distributionPostcode: string
    slotTimeInSec: number
    slotMaxUsers: number
  }
>

interface StoreServices extends OfferedServices {
  hasHospitality: boolean
  /** Hospitality is booked through the workplace platform, not in the app. */
  appspaceEnabled: boolean
  kiwiBot: boolean
  deliveryAddressChoice: number
  /** -1 hides the choice; else what is preselected: 0 eat in, 1 takeaway, 2 robot delivery. */
  takeawaySetting: number
  showScanAndGoItems: boolean
  mealDealOnly: boolean
  reserveSlots: boolean
}

type SelectionModes = Sent<
  Flags<
    | 'multipleBuildings'
    | 'buildingSpecificCollectionPoints'
    | 'tieredCollectionPoints'
    | 'randomiseCollectionPoints'
    | 'hideCollectionPointSelection'
    | 'requireScanForTable'
  > & { storeTables: StoreTable[] }
>

export interface StoreTable {
  id: number
  name: string
  retired?: boolean | null
}

interface StoreCollectionPoints extends SelectionModes {
  /** Offered for selection. */
  meetingRooms: MeetingRoom[]
  /** Retired and subcategory-specific ones too. */
  allMeetingRooms: MeetingRoom[]
  /** Name of the store's own counter. */
  collectionPointName: string
  defaultMeetingRoomIconFilename: string
  onlyLockers: boolean
  /** The store list shows one card for each collection point. */
  splitCollectionPoint: boolean
  /** The store's own counter isn't offered. */
  noDefaultCollectionPoint: boolean
  /** The point follows from the subcategories in the cart. */
  preDecidedCollectionPoint: boolean
}

type BasketSettings = Sent<{
  minimumOrderAmount: number
  /** 1 or 2: credit only; below 3: credit is used by default. */
  paymentSetting: number
  stripeAccountId: string
  /** Temporarily unavailable. */
  sandbox: boolean
  pricesHidden: boolean
  baseServiceFee: number
  serviceFeePercent: number
  serviceFeeTaxRate: number
  perItemServiceFee: number
  showServiceFeeOptions: boolean
  cutleryFee: number
  cutleryTaxRate: number
  perItemCutleryFee: number
  hasCutleryOption: boolean
  storeOrderFees: StoreOrderFee[]
  vanteeDiscountRate: number
  showSpecialReferencesCheckout: boolean
  subcategoryLimits: Record<string, unknown>[]
  subcategoryLimitsKiwi: Record<string, unknown>[]
  separateMealDealSubcategories: boolean
  distinctMultiSelectMealDeal: boolean
}>

interface StoreBasket extends BasketSettings {
  showOrderComments: boolean
  isPhoneNumberMandatory: boolean
  hasGiftCards: boolean
  /** Deposits are left out of what allowances and wallets may cover. */
  requireCardForDeposit: boolean
  bottleDeposits: boolean
  linkedTesselTenders: LinkedTesselTender[]
  linkedStorePaymentTenders: LinkedStorePaymentTender[]
  enableDonations: boolean
  enableTipping: boolean
  donationIncrement: number
  tippingIncrement: number
  tippingOptions: TippingOption[]
  donationImageFilename: string
  charityMessage: string
  showRoundUpDonationPrompt: boolean
  /** The store has its own entry and takes no part in automatic scan and go. Any set value counts. */
  selectionRequiredCheckout: unknown
  /** The server forms meal deals from the basket by itself. */
  autoBundleMealDeal: boolean
  showOrderQrCode: boolean
}

export interface TippingOption {
  id: number
  type: 'percentage' | (string & {})
  value: number
}

export interface StoreOrderFee {
  orderStyle?: number | null
  orderType: number
  baseFee: number
  perItemServiceFee: number
  serviceFeePercent: number
  serviceFeeTaxRate: number
  externalName: string
}

/** A campus-card tender that the store takes, and when. */
export interface LinkedTesselTender
  extends
    DailyHours,
    Sent<Record<`${'sun' | 'mon' | 'tue' | 'wed' | 'thu' | 'fri' | 'sat'}MaxLimit`, number>>,
    Sent<Flags<TenderFlag>> {
  id: number
  name?: string
  /** What paying by it takes off. */
  discountPercent?: number | null
  perTransactionLimit?: number | null
  /** Orders. */
  perDayLimit?: number | null
}

type TenderFlag =
  | 'applyToAllItems'
  | 'hasDayLimit'
  | 'hasTransactionLimit'
  | 'isCutleryIncluded'
  | 'isDeliveryIncluded'
  | 'isServiceFeeIncluded'
  /** Rewards may be redeemed in an order that it pays. */
  | 'transactionCanRedeemLoyalty'

export interface LinkedStorePaymentTender {
  id: number
  entryMode?: number | null
}

type EventFormField =
  | 'HostName'
  | 'EventName'
  | 'GuestCount'
  | 'StartTime'
  | 'EndTime'
  | 'CleanUpService'
  | 'BookingReferenceNumber'
  | 'CompanyCode'
  | 'GlCode'
  | 'OrderDeliveryTime'
  | 'CleanUpTime'
  | 'TableLayout'
  | 'BillingAddress'
  | 'CostCode'

/** Which fields the event form shows, and which of them must be filled in. */
export type EventFormFlags = Flags<`has${EventFormField}` | `is${EventFormField}Mandatory`>

interface StoreHospitality extends EventFormFlags {
  hospitalitySpecialRequests: boolean
  /** Orders are saved and paid later. */
  hospitalityPostPaymentEnabled: boolean
  hospitalityAllowedCancellationTimeInHours: number
  /** The customisation window asks for a recipient for every unit of a line. */
  showItemRecipientMapPreOrder: boolean
  showItemRecipientMapHospitality: boolean
}

type VirtualSubcategory = 'popular' | 'favourites' | 'offers' | 'mealDeal'

interface StoreMenuDisplay
  extends
    Record<`${VirtualSubcategory}Subcategory${'Name' | 'PhotoFilename'}`, string>,
    Flags<`showOutOfServiceHoursMenuItems${'Web' | 'Mobile' | 'Kiosk' | 'Epos'}`>,
    Flags<
      'showAllergensFilter' | 'showDietaryLabelsFilter' | 'showCuisinesFilter' | 'showSubcategoryImagery'
    > {
  cuisineIds: number[]
  dietaryIds: number[]
  priceRange: [number, number]
}

/** Pre-authorisation amounts are whole units of the store's currency, unlike all other money. */
interface StoreAutonomy {
  aifiId: number | string | null
  aifiEnabled?: boolean | null
  aifiPreauthAmount: number
  amazonJwo: boolean
  jwoPreauthAmount: number
  deligoTag: boolean
  deligoPreauthAmount: number
  selecta: boolean
  selectaConfig: SelectaConfig
}

interface SelectaConfig {
  /** In the lowest unit, as other money. */
  selectaPreauthAmount: number
}

interface StoreClientFlags {
  /** Calories and reference intake are hidden. */
  tarnfield: boolean
  velmira: boolean
  osteraTag: boolean
  /** Main nutrients show one decimal place instead of two. */
  fourthTag: boolean
  wendellTag: boolean
  isWendellGermanyCorvane: boolean
  brenmoorTag: boolean
  hazelbyTag: boolean
}
