/*
 * Describes the outlets of two buildings that share their kitchen settings but not their country.
 * The records of building 9 spread outlet and then onSite, while the one in Chicago spreads outlet
 * alone and brings its own address, calling code and currency.
 */
import { pictured } from '../pictures'
import { british, common, type StoreRecord } from './common'

/**
 * Holds no country or currency, so a record needs onSite or fields of its own for them. Building 9
 * is a default: Fulton Lunch Counter replaces it with 10 in both buildingId and buildingIdList,
 * which have to change together.
 */
const outlet = {
  ...common,
  buildingId: 9,
  buildingIdList: [9],
  hasScanAndGo: true,
  preparationTimeInSeconds: 300,
  lowerPrepTime: 300,
  upperPrepTime: 600,
  cuisineIds: [],
  dietaryIds: [1],
}

/**
 * Kept apart from outlet so that the American record doesn't take over pounds, the British calling
 * code or the address in Oxford.
 */
const onSite = {
  ...british,
  latitude: 51.7612,
  longitude: -1.2467,
  addressLine1: '8 Weir Lane',
  addressLine2: 'Oxford',
  postcode: 'OX2 0LA',
}

/** Outlets whose cards lie with Freedompay. */
export const mallardWorks = (): StoreRecord[] => [
  {
    ...outlet,
    ...onSite,
    id: 91,
    name: 'Weir Kitchen',
    slug: 'weir-kitchen',
    description: 'Warm bowls, paid by gift card for a tenth less',
    ordinality: 1,
    rating: 4.7,
    ...pictured('weirKitchen'),
    collectionPointName: 'Weir counter',
    hasGiftCards: true,
    hasScanAndGo: true,
    vanteeDiscountRate: 0.1,
  },
  {
    ...outlet,
    ...onSite,
    id: 92,
    name: 'Reed Café',
    slug: 'reed-cafe',
    description: 'Coffee by the water',
    ordinality: 2,
    rating: 4.5,
    ...pictured('reedCafe'),
    collectionPointName: 'Reed counter',
  },
  {
    ...outlet,
    ...onSite,
    id: 93,
    name: 'Mallard Shelf',
    slug: 'mallard-shelf',
    description: 'Scan in at the kiosk, take what you like',
    ordinality: 3,
    ...pictured('mallardShelf'),
    hasOfficeCollection: false,
    hasScanAndGo: true,
    deligoTag: true,
    deligoPreauthAmount: 25,
    dietaryIds: [],
  },
]

/** An outlet in a country whose banks ask nothing. */
export const fultonRow = (): StoreRecord[] => [
  {
    ...outlet,
    id: 101,
    name: 'Fulton Lunch Counter',
    slug: 'fulton-lunch-counter',
    description: 'Sandwiches and a bottomless cup',
    buildingId: 10,
    buildingIdList: [10],
    country: 'US',
    countryId: 11,
    callingCode: '+1',
    currency: 'usd',
    latitude: 41.8868,
    longitude: -87.6489,
    addressLine1: '900 W Fulton Row',
    addressLine2: 'Chicago',
    postcode: '60607',
    ordinality: 1,
    rating: 4.4,
    ...pictured('fultonCounter'),
    collectionPointName: 'Lunch counter',
  },
]
