/*
 * Describes two outlets on one campus in Manchester: one takes orders and hands them out at two
 * places, the other shows its menu for dinners at the table. They have no base of their own beyond
 * common and british, so a new address must be entered in both records.
 */
import { pictured } from '../pictures'
import { british, common, hours, weekdays, type StoreRecord } from './common'

/**
 * The same array becomes meetingRooms and allMeetingRooms, and each call of millLane hands out
 * these same objects. Each place has its own position, a little away from that of the outlet.
 */
const places = [
  { id: 211, name: 'Library steps', latitude: 53.4771, longitude: -2.2302 },
  { id: 212, name: 'Spinning shed', latitude: 53.4779, longitude: -2.2314 },
]

export const millLane = (): StoreRecord[] => [
  {
    ...common,
    ...british,
    id: 21,
    name: 'The Weavers’ Table',
    slug: 'weavers-table',
    description: 'Curries, brunch, bakes',
    buildingId: 2,
    buildingIdList: [2],
    ordinality: 1,
    rating: 4.5,
    latitude: 53.4775,
    longitude: -2.2308,
    addressLine1: 'Mill Lane Campus',
    addressLine2: 'Manchester',
    postcode: 'M1 2JB',
    ...pictured('weaversTable'),
    preparationTimeInSeconds: 420,
    lowerPrepTime: 420,
    upperPrepTime: 600,
    collectionPointName: 'Weaving hall counter',
    hasScanAndGo: true,
    linkedTesselTenders: [
      { id: 71, name: 'Campus purse' },
      { id: 72, name: 'Dinner plan' },
    ],
    // The list has a card for each place where the food waits.
    splitCollectionPoint: true,
    meetingRooms: places,
    allMeetingRooms: places,
    cuisineIds: [6],
    dietaryIds: [1, 2],
  },
  {
    ...common,
    ...british,
    id: 22,
    name: 'The Loom Room',
    slug: 'loom-room',
    description: 'Formal dinners, served at the table',
    buildingId: 2,
    buildingIdList: [2],
    ordinality: 2,
    rating: 4.7,
    latitude: 53.4776,
    longitude: -2.2311,
    addressLine1: 'Mill Lane Campus',
    addressLine2: 'Manchester',
    postcode: 'M1 2JB',
    ...pictured('loomRoom'),
    // People look at the menu here and order at the table.
    hasViewOnly: true,
    openingPeriods: hours(weekdays, 18, 22),
    cuisineIds: [],
    dietaryIds: [1],
  },
]
