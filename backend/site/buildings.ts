import type { Building } from '../../src/buildings/building'
import { picture, scene } from './pictures'

export interface BuildingRecord extends Partial<Building> {
  id: number
  name: string
  qrCode: string
  topLeftLatitude: number
  topLeftLongitude: number
  searchVisibility: number
  /** Asks visitors for a code that it sends by e-mail. */
  verificationNeeded?: boolean
  /** Offers guests no sign-in. */
  guestOnly?: boolean
}

const paid = { paymentProvider: { id: 1 }, paymentProviders: { MOBILE: { id: 1 } } }

export const buildings = (): BuildingRecord[] => [
  {
    id: 1,
    name: 'Harbour House',
    addressLineOne: '12 Quayside',
    addressLineTwo: 'Bristol',
    postcode: 'BS1 4QA',
    country: 'GB',
    countryId: 17,
    qrCode: '10417',
    topLeftLatitude: 51.4496,
    topLeftLongitude: -2.5982,
    searchVisibility: 1,
    imgUrl: scene('harbourHouse'),
    logoImage: picture('salad'),
    hexCode: '#c73a1d',
    secondaryHexCode: '#292750',
    homeMessage: 'Soft-shell taco day is Thursday. Come hungry.',
    hasOrderAhead: true,
    hasScanAndGo: true,
    hideGuestLogin: false,
    /** Its people have a work account. */
    hideSocialLogin: true,
    allowMobileGuestOrder: true,
    showWaitTimeSection: true,
    ...paid,
  },
  {
    id: 2,
    name: 'Mill Lane Campus',
    addressLineOne: '3 Mill Lane',
    addressLineTwo: 'Manchester',
    postcode: 'M1 2JB',
    country: 'GB',
    countryId: 17,
    qrCode: '10418',
    topLeftLatitude: 53.4774,
    topLeftLongitude: -2.2309,
    searchVisibility: 1,
    imgUrl: scene('millLane'),
    logoImage: picture('curry'),
    hexCode: '#5b3fa8',
    hasOrderAhead: true,
    hideGuestLogin: false,
    requiresAgeConsent: true,
    hasScanAndGo: true,
    ...paid,
  },
  {
    id: 3,
    name: 'Lindenwerft',
    addressLineOne: 'Am Sandtorkai 40',
    addressLineTwo: 'Hamburg',
    postcode: '20457',
    country: 'DE',
    countryId: 53,
    qrCode: '10419',
    topLeftLatitude: 53.5439,
    topLeftLongitude: 9.9904,
    searchVisibility: 1,
    imgUrl: scene('lindenwerft'),
    logoImage: picture('pretzel'),
    hasOrderAhead: true,
    ...paid,
  },
  {
    id: 4,
    name: 'Longshore Laboratories',
    addressLineOne: '1 Longshore Quay',
    addressLineTwo: 'Bristol',
    postcode: 'BS1 6XN',
    country: 'GB',
    countryId: 17,
    qrCode: '77031',
    topLeftLatitude: 51.4531,
    topLeftLongitude: -2.6012,
    searchVisibility: 2,
    imgUrl: scene('longshore'),
    logoImage: picture('glass'),
    hexCode: '#1f6f8b',
    hideGuestLogin: false,
    hasOrderAhead: true,
    ...paid,
  },
  {
    id: 5,
    name: 'Tidewater Yard',
    addressLineOne: '8 Dock Street',
    addressLineTwo: 'Edinburgh',
    postcode: 'EH6 6HU',
    country: 'GB',
    countryId: 17,
    qrCode: '10420',
    allergenPopupHidden: true,
    topLeftLatitude: 55.9763,
    topLeftLongitude: -3.1698,
    searchVisibility: 1,
    imgUrl: scene('tidewaterYard'),
    logoImage: picture('pasta'),
    hexCode: '#1d6b52',
    hasOrderAhead: true,
    hasHospitality: true,
    hideGuestLogin: false,
    ...paid,
  },
  {
    id: 8,
    name: 'Wagenwerf',
    addressLineOne: '2e Daalsedijk 6',
    addressLineTwo: 'Utrecht',
    postcode: '3551 EJ',
    country: 'NL',
    countryId: 80,
    qrCode: '10423',
    topLeftLatitude: 52.1021,
    topLeftLongitude: 5.1006,
    searchVisibility: 1,
    imgUrl: scene('wagenwerf'),
    logoImage: picture('cheese'),
    hexCode: '#8a4b12',
    hasOrderAhead: true,
    hasScanAndGo: true,
    allergenPopupHidden: true,
    ...paid,
  },
]

/** Price groups by building. Where there are any, people are asked for theirs. */
export const buildingRoles = (): Record<number, { id: number; name: string; fr?: { name: string } }[]> => ({
  2: [
    { id: 21, name: 'Student', fr: { name: 'Étudiant' } },
    { id: 22, name: 'Staff', fr: { name: 'Personnel' } },
  ],
})
