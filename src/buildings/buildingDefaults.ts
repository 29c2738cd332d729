/*
 * Fills a building's record up to full settings and places it in a list of buildings. The defaults
 * are made from the build's settings and used where the record has no word of its own. Some are
 * fixed values, others are functions of the building, often of whether a client list has its id.
 */
import { applyDefaults, type Defaults } from '../foundation/values/applyDefaults'
import * as clients from '../foundation/settings/clients/buildings'
import type { Building, BuildingSettings } from './building'

/** The build's settings for buildings whose record has none of its own. */
export interface BuildForBuildings {
  applicationId: number
  useLegacyHomePage: boolean
}

const isOneOf = (buildings: readonly number[]) => (building: { id: number }) =>
  buildings.includes(building.id)

const defaultsOf = (build: BuildForBuildings): Defaults<BuildingSettings> => ({
  id: 0,
  twelveHourClock: false,
  // Follows the clock setting: true gives 0, false gives 1. A format in the record itself wins, so
  // 2 stays 2 even with a 12-hour clock.
  timeFormat: (building) => (building.twelveHourClock ? 0 : 1),
  hideGuestRegistration: false,
  hideSocialLogin: false,
  hideEmailLogin: false,
  hideGuestLogin: true,
  homeMessage: '',
  hasScanAndGo: false,
  hasOrderAhead: false,
  hasHospitality: false,
  hasViewOnly: false,
  hasExternalCatering: false,
  eposAvailable: false,
  showCustomerQrCode: false,
  chooseFirstScanAndGoStore: ({ id }) =>
    clients.CHOOSE_FIRST_SCAN_AND_GO_STORE_EDITIONS.includes(build.applicationId) ||
    clients.CHOOSE_FIRST_SCAN_AND_GO_STORE_BUILDINGS.includes(id),
  showBirthdayPrompt: false,
  // The build must ask for the old home page and the building must not be listed: being listed can
  // only turn it off.
  useLegacyHomePage: ({ id }) => build.useLegacyHomePage && !clients.NEW_HOME_PAGE_BUILDINGS.includes(id),
  requiresAgeConsent: false,
  allowMobileGuestOrder: isOneOf(clients.MOBILE_GUEST_ORDER_BUILDINGS),
  showWaitTimeSection: isOneOf(clients.WAIT_TIME_SECTION_BUILDINGS),
  showAppFeedbackSection: isOneOf(clients.APP_FEEDBACK_SECTION_BUILDINGS),
  backgroundHexCode: '',
  fontFamily: ({ id }) => (clients.FONT_FAMILY_ONE_BUILDINGS.includes(id) ? 1 : 0),
  showServicesSection: isOneOf(clients.SERVICES_SECTION_BUILDINGS),
  showConciergeSection: isOneOf(clients.CONCIERGE_SECTION_BUILDINGS),
  isFreeIssue: isOneOf(clients.FREE_ISSUE_BUILDINGS),
})

export function completeBuilding(received: Partial<Building>, build: BuildForBuildings): Building {
  return applyDefaults<Building>(received, defaultsOf(build))
}

/** The list with this building in the place of its older record, or at the end. */
export function withBuilding(buildings: readonly Building[], building: Building): Building[] {
  const place = buildings.findIndex((entry) => entry.id === building.id)
  // Both ways return a new array and leave the given one alone. BuildingService assigns the result
  // to its shallow state, which would not notice a change inside the old array.
  return place < 0 ? [...buildings, building] : buildings.with(place, building)
}
