import { anId, aNumber, aText, each, recordOf } from '../foundation/values/reader'
import type { TimeFormat } from '../foundation/values/time'

/** Settings that every building's record carries, whatever the backend sent. */
export interface BuildingSettings {
  id: number
  twelveHourClock: boolean
  timeFormat: TimeFormat
  hideGuestRegistration: boolean
  hideSocialLogin: boolean
  hideEmailLogin: boolean
  hideGuestLogin: boolean
  /** Rich text of the landing screen. */
  homeMessage: string
  hasScanAndGo: boolean
  hasOrderAhead: boolean
  hasHospitality: boolean
  hasViewOnly: boolean
  hasExternalCatering: boolean
  /** True: the site has tills; for showing the scan entry this counts like `hasScanAndGo`. */
  eposAvailable: boolean
  showCustomerQrCode: boolean
  /** True: scan and go begins by choosing a store. */
  chooseFirstScanAndGoStore: boolean
  showBirthdayPrompt: boolean
  /** True: the home screen is one landing page without sections and tabs. */
  useLegacyHomePage: boolean
  requiresAgeConsent: boolean
  allowMobileGuestOrder: boolean
  showWaitTimeSection: boolean
  showAppFeedbackSection: boolean
  backgroundHexCode: string
  /** 0 is the default font, 1 to 4 are others. */
  fontFamily: number
  showServicesSection: boolean
  showConciergeSection: boolean
  /** True where orders cost nothing: the store leads straight to a checkout that shows the basket itself. */
  isFreeIssue: boolean
}

/** A site that customers check in to. Fields without a default stay as the backend sent them. */
export interface Building extends BuildingSettings {
  name?: string
  hexCode?: string
  secondaryHexCode?: string
  /** The text of the site's check-in code; some sites have a number. */
  qrCode?: string | number
  /** The spot from which distances to the site are measured, in degrees. */
  topLeftLatitude?: number | null
  topLeftLongitude?: number | null
  /** 2: listed in a name search, but joined only with its check-in code. */
  searchVisibility?: number
  /** File below `<imgUrl>/buildings/logos/`. */
  logoImage?: string | null
  addressLineOne?: string | null
  addressLineTwo?: string | null
  /** File below `<imgUrl>/buildings/`, in spite of its name. */
  imgUrl?: string | null
  allergenPopupHidden?: boolean
  /** Code of two letters. */
  country?: string
  countryId?: number
  postcode?: string | null
  pricesHidden?: boolean
  loyaltyHidden?: boolean
  defaultLoyaltyHidden?: boolean
  aifiEnabled?: boolean
  creditHidden?: boolean
  minimumTopUpAmount?: number
  maximumTopUpAmount?: number
  incrementTopUpAmount?: number
  creditBannerMessage?: string | null
  paymentProvider?: { id: number } | null
  paymentProviders?: { MOBILE?: { id: number } } | null
  minimumCreditAmount?: number
  creditMessage?: string | null
  creditImage?: string | null
  customerReferralLive?: boolean
  shareMessage?: string | null
  shareImage?: string | null
  preparationTimesHidden?: boolean
  defaultHospitalityAccountNumber?: string | null
}

const fields = {
  ...each(aText, 'name?', 'homeMessage?', 'hexCode?', 'secondaryHexCode?', 'backgroundHexCode?'),
  ...each(aText, 'logoImage?', 'addressLineOne?', 'addressLineTwo?', 'postcode?', 'country?', 'imgUrl?'),
  ...each(aText, 'creditBannerMessage?', 'creditMessage?', 'creditImage?', 'shareMessage?', 'shareImage?'),
  'defaultHospitalityAccountNumber?': aText,
  ...each(aNumber, 'topLeftLatitude?', 'topLeftLongitude?', 'searchVisibility?', 'countryId?'),
  ...each(aNumber, 'fontFamily?', 'minimumTopUpAmount?', 'maximumTopUpAmount?', 'incrementTopUpAmount?'),
  'minimumCreditAmount?': aNumber,
}

/** An empty record means that the customer is in no building. */
export const buildingReader = recordOf<Partial<Building>>({ 'id?': anId, ...fields })
export const listedBuildingReader = recordOf<Partial<Building> & { id: number }>({ id: anId, ...fields })

export const roleReader = recordOf<BuildingRole>({ id: anId, name: aText })

/**
 * The answer to a building's code or id: a record, or the building's bare id. The id -1, as a number or a text, means
 * that no building has the code.
 */
export type BuildingFindResult = FoundBuilding | number | string

export interface FoundBuilding {
  buildingId: number | string
  /** True: the customer types a code of the site before joining. */
  verificationNeeded?: boolean
  /** True: a guest goes straight on, without an offer to sign in. */
  guestOnly?: boolean
}

/** A customer's role in a building. It selects prices: an item's `priceGroups` are keyed by its id. */
export interface BuildingRole {
  id: number
  name: string
}
