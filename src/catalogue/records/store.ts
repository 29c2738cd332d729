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
  /** Average of all ratings; 0: none. */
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
  /** Look of subcategories that name none: 0 cards, 1 list. */
  displayStyle: number
  favourite: boolean
  /** The sub-brand that runs the store, with legal pages of its own. */
  subpartner: LinkSource
}>

interface StoreIdentity extends Presentation {
  id: number
  name: string
  buildingId: number
  /** Ids of buildings whose users see the store. */
  buildingIdList: number[] | null
  /** True where people see the store. No other value counts, though others arrive. */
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
  /** File of the picture that stands until the video plays. */
  placeholderImageFilename?: string | null
}

type TimeSettings = Sent<{
  /** True: the menu is organised by weekdays. */
  weekView: boolean
  maxOrderDaysInAdvance: number
  /** Older name of the same limit, for where that is 0 or absent. */
  orderDaysInAdvance: number
  minOrderDaysInAdvance: number
  /** Time after which the earliest collection moves to the next day. 0:00 means none. */
  dailyOrderCutOffHour: number
  dailyOrderCutOffMinute: number
  lockDateSelection: boolean
  /** True: the first collection of an opening period is its start plus the preparation time. */
  openTimeIncludesPrepTime: boolean
  /** True: an order that would be ready after such a period's end may still take that end. */
  closeTimeIncludesPrepTime: boolean
  timeIntervalMinutes: number
  maxOrdersPerTimeInterval: number
}>

interface StoreTimes extends DailyHours, TimeSettings {
  openingPeriods: OpeningPeriod[]
  /** Opening times by order type, as text. They replace `openingPeriods` where the list isn't empty. */
  typedOpeningPeriods: Record<string, OpeningPeriod[]>
  holidays: StoreHoliday[] | null
  /** True: days in advance count open days only. */
  orderDaysInAdvanceSkipClosed: boolean
  timeIntervalMinutesKiwi: number
  maxOrdersPerTimeIntervalKiwi: number
  hasCompoundOrderTimes: boolean
  closestTimeOnly: boolean
  hideCollectionTimeCheckout: boolean
  hasPrepareOnArrival: boolean
  preparationTimeInSeconds: number
  /** Present range of waiting time, in seconds. */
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
    /** True: the menu shows, and nobody can order. */
    hasViewOnly: boolean
    distributionPostcode: string
    slotTimeInSec: number
    slotMaxUsers: number
  }
>

interface StoreServices extends OfferedServices {
  hasHospitality: boolean
  /** True: hospitality is booked through the workplace platform, not in the app. */
  appspaceEnabled: boolean
  kiwiBot: boolean
  deliveryAddressChoice: number
  /** Preselected choice: 0 eat in, 1 takeaway, 2 robot delivery; -1 hides it. */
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
  /** Places offered for selection. */
  meetingRooms: MeetingRoom[]
  /** All places, also retired and subcategory-specific ones. */
  allMeetingRooms: MeetingRoom[]
  /** Name of the store's own counter. */
  collectionPointName: string
  defaultMeetingRoomIconFilename: string
  onlyLockers: boolean
  /** True: the store list shows one card for each collection point. */
  splitCollectionPoint: boolean
  /** True: the store's own counter isn't offered. */
  noDefaultCollectionPoint: boolean
  /** True: the collection point follows from the subcategories in the cart. */
  preDecidedCollectionPoint: boolean
}

type BasketSettings = Sent<{
  minimumOrderAmount: number
  /** Use of credit. 1 or 2: nothing else pays; below 3: it pays by default. */
  paymentSetting: number
  stripeAccountId: string
  /** True: temporarily unavailable. */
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
  /** True: only the chosen method pays deposits, and neither credit nor allowances nor purses do. */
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
  /** Any set value: the store has its own entry and takes no part in automatic scan and go. */
  selectionRequiredCheckout: unknown
  /** True: the server forms meal deals from the basket by itself. */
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
  /** Part that paying by it takes off. */
  discountPercent?: number | null
  perTransactionLimit?: number | null
  /** Number of orders in a day. */
  perDayLimit?: number | null
}

type TenderFlag =
  | 'applyToAllItems'
  | 'hasDayLimit'
  | 'hasTransactionLimit'
  | 'isCutleryIncluded'
  | 'isDeliveryIncluded'
  | 'isServiceFeeIncluded'
  /** True: rewards may be redeemed in an order that it pays. */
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

/** Flags that say which fields the event form shows, and which of them must be filled in. */
export type EventFormFlags = Flags<`has${EventFormField}` | `is${EventFormField}Mandatory`>

interface StoreHospitality extends EventFormFlags {
  hospitalitySpecialRequests: boolean
  /** True: orders are saved and paid later. */
  hospitalityPostPaymentEnabled: boolean
  hospitalityAllowedCancellationTimeInHours: number
  /** True: the customisation window asks for a recipient for every unit of a line. */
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

/**
 * Settings of autonomous stores. Pre-authorisation amounts are whole units of the store's currency, unlike all other
 * money.
 */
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
  /** Amount in the lowest unit, as other money. */
  selectaPreauthAmount: number
}

interface StoreClientFlags {
  /** True: calories and reference intake are hidden. */
  tarnfield: boolean
  velmira: boolean
  osteraTag: boolean
  /** True: main nutrients show one decimal place instead of two. */
  fourthTag: boolean
  wendellTag: boolean
  isWendellGermanyCorvane: boolean
  brenmoorTag: boolean
  hazelbyTag: boolean
}
