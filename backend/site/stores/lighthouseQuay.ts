/*
 * Describes nine outlets that share one address on a quay in Plymouth and differ in how an order
 * reaches the customer. Each record spreads the shared fields first, then its pictures, then its
 * own fields, and the later ones win: The Long Table's takeawaySetting of 0 replaces the -1 from
 * common. Floors, lockers and stops of the robot are all listed as meeting rooms; lockers and
 * stops are told apart by their roomType.
 */
import type { MeetingRoom } from '../../../src/catalogue/records/store'
import { scene } from '../pictures'
import { british, common, hours, weekdays, type StoreRecord } from './common'

/**
 * A spread copies one level only, so the records hold the same buildingIdList, cuisineIds and
 * dietaryIds, and the same openingPeriods unless they set their own. To change one outlet, give
 * its record a new array; altering the shared one in place would alter it for the others too.
 * Preparation takes 480 seconds, which is 8 minutes.
 */
const quay = {
  ...common,
  ...british,
  buildingId: 6,
  buildingIdList: [6],
  latitude: 50.3651,
  longitude: -4.1419,
  addressLine1: 'Lighthouse Quay',
  addressLine2: 'Plymouth',
  postcode: 'PL1 3RN',
  preparationTimeInSeconds: 480,
  lowerPrepTime: 480,
  upperPrepTime: 720,
  cuisineIds: [],
  dietaryIds: [1],
}

/**
 * One scene serves as both images. The type of the name is taken from scene itself, so a name that
 * it doesn't accept fails to compile.
 */
const pictured = (name: Parameters<typeof scene>[0]) => ({
  primaryImageFilename: scene(name),
  secondaryImageFilename: scene(name),
})

/**
 * Fills both fields with the very same array, so they can't disagree, and a change made through
 * one shows in the other. Outlets that don't spread this have neither field.
 */
const placed = (rooms: MeetingRoom[]) => ({
  meetingRooms: rooms,
  allMeetingRooms: rooms,
})

/**
 * The floor is text because it can be a letter, such as G. Names may repeat: 611 and 612 are both
 * a Tea point in block East and differ only in id and floor, so tell rooms apart by id.
 */
const room = (id: number, name: string, floor: string, block: string): MeetingRoom => ({
  id,
  name,
  floor,
  block,
  buildingId: 6,
})

/** A quay on which every order goes another way. */
export const lighthouseQuay = (): StoreRecord[] => [
  {
    ...quay,
    ...pictured('deckSix'),
    id: 61,
    name: 'Deck Six',
    slug: 'deck-six',
    description: 'Brought to the kitchen of your floor',
    ordinality: 1,
    tieredCollectionPoints: true,
    noDefaultCollectionPoint: true,
    ...placed([
      room(611, 'Tea point', 'G', 'East'),
      room(612, 'Tea point', '2', 'East'),
      room(613, 'Library', '2', 'West'),
      room(614, 'Roof kitchen', '10', 'East'),
    ]),
  },
  {
    ...quay,
    ...pictured('lockerLarder'),
    id: 62,
    name: 'Locker Larder',
    slug: 'locker-larder',
    description: 'Waits for you behind a small door',
    ordinality: 2,
    noDefaultCollectionPoint: true,
    ...placed([
      { id: 621, name: 'Lobby lockers', roomType: 'penguin_locker_station', penguinStationId: 'P-1' },
      { id: 622, name: 'Pier lockers', roomType: 'penguin_locker_station', penguinStationId: 'P-2' },
    ]),
  },
  {
    ...quay,
    ...pictured('rushHour'),
    id: 63,
    name: 'Rush Hour',
    slug: 'rush-hour',
    description: 'Dumplings. The queue is always long',
    ordinality: 3,
    maxOrdersPerTimeInterval: 4,
    collectionPointName: 'Steam window',
  },
  {
    ...quay,
    ...pictured('pedalPantry'),
    id: 64,
    name: 'Pedal Pantry',
    slug: 'pedal-pantry',
    description: 'By bicycle to your door',
    ordinality: 4,
    hasDelivery: true,
    distributionPostcode: 'PL1',
    isPhoneNumberMandatory: true,
    showDeliveryOptions: true,
  },
  {
    ...quay,
    ...pictured('roverSnacks'),
    id: 65,
    name: 'Rover Snacks',
    slug: 'rover-snacks',
    description: 'A small robot brings them',
    ordinality: 5,
    hasDelivery: true,
    kiwiBot: true,
    deliveryAddressChoice: 2,
    ...placed([
      {
        id: 651,
        name: 'Lighthouse steps',
        roomType: 'kiwi_collect',
        latitude: 50.3642,
        longitude: -4.1421,
      },
      { id: 652, name: 'Ferry pier', roomType: 'kiwi_collect', latitude: 50.3658, longitude: -4.1392 },
    ]),
  },
  {
    ...quay,
    ...pictured('longTable'),
    id: 66,
    name: 'The Long Table',
    slug: 'the-long-table',
    description: 'Sit down, we bring it',
    ordinality: 6,
    hasTableService: true,
    takeawaySetting: 0,
    storeTables: [
      { id: 661, name: 'Window 1' },
      { id: 662, name: 'Window 2' },
      { id: 663, name: 'Old bench', retired: true },
      { id: 664, name: 'Terrace 1' },
    ],
  },
  {
    ...quay,
    ...pictured('badgeBar'),
    id: 67,
    name: 'Badge Bar',
    slug: 'badge-bar',
    description: 'Your badge or your campus card pays',
    ordinality: 7,
    collectionPointName: 'Bar',
    linkedTesselTenders: [
      { id: 73, name: 'Quay purse', discountPercent: 10 },
      { id: 74, name: 'Coffee tokens' },
    ],
    linkedStorePaymentTenders: [{ id: 3 }, { id: 4, entryMode: 2 }],
  },
  {
    ...quay,
    ...pictured('warmHatch'),
    id: 68,
    name: 'Warm Hatch',
    slug: 'warm-hatch',
    description: 'We begin when you are here',
    ordinality: 8,
    hasPrepareOnArrival: true,
    collectionPointName: 'Hatch',
  },
  {
    ...quay,
    ...pictured('facultyKitchen'),
    id: 69,
    name: 'Faculty Kitchen',
    slug: 'faculty-kitchen',
    description: 'For guests of the faculty, on its account',
    ordinality: 9,
    showSpecialReferencesCheckout: true,
    openingPeriods: hours(weekdays, 7, 22),
    collectionPointName: 'Faculty hall',
  },
]
