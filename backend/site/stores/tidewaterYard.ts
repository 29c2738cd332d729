/*
 * Describes five outlets at one address in Edinburgh, each of which departs from the shared
 * settings in its own way. Fields written after the spreads win, so Boardroom Catering can be
 * ordered from 21 days ahead instead of the 5 from common, and The Early Table replaces the
 * minimum of 0 with 800, which is 8 pounds in the lowest unit. Both rooms belong to Boardroom
 * Catering alone.
 */
import { scene } from '../pictures'
import { british, common, type StoreRecord } from './common'

/**
 * Unlike the base of some other sites, this one has no cuisineIds or dietaryIds, so each record
 * states its own. The building's id stands here twice and once more in each of the rooms below;
 * they have to agree. Preparation takes 600 seconds, which is 10 minutes.
 */
const yard = {
  ...common,
  ...british,
  buildingId: 5,
  buildingIdList: [5],
  latitude: 55.9764,
  longitude: -3.1697,
  addressLine1: 'Tidewater Yard',
  addressLine2: 'Edinburgh',
  postcode: 'EH6 6HU',
  preparationTimeInSeconds: 600,
  lowerPrepTime: 600,
  upperPrepTime: 900,
}

/**
 * One scene serves as both images. It doesn't set hospitalityImageFilename, so Boardroom Catering
 * adds that field itself.
 */
const pictured = (name: Parameters<typeof scene>[0]) => ({
  primaryImageFilename: scene(name),
  secondaryImageFilename: scene(name),
})

/** Rooms that food for events is brought to. */
const rooms = [
  { id: 531, name: 'Slipway boardroom', roomType: 'hospitality_collect', floor: '2', buildingId: 5 },
  { id: 532, name: 'Skylight studio', roomType: 'hospitality_collect', floor: '4', buildingId: 5 },
]

/** A yard whose kitchens all work in their own way. */
export const tidewaterYard = (): StoreRecord[] => [
  {
    ...yard,
    ...pictured('larder'),
    id: 51,
    name: 'The Larder',
    slug: 'the-larder',
    description: 'Hot plates, bakes, breakfast until eleven',
    ordinality: 1,
    rating: 4.9,
    collectionPointName: 'Larder counter',
    // Cards with pictures, and deals that stand beside the parts of the menu.
    displayStyle: 0,
    separateMealDealSubcategories: true,
    cuisineIds: [2, 7],
    dietaryIds: [1, 2],
  },
  {
    ...yard,
    ...pictured('earlyTable'),
    id: 52,
    name: 'The Early Table',
    slug: 'the-early-table',
    description: 'Lunch boxes, packed to order',
    bannerMessage: 'Order by eleven for today. We buy what you order, and nothing else.',
    ordinality: 2,
    rating: 4.5,
    collectionPointName: 'Yard gate',
    dailyOrderCutOffHour: 11,
    dailyOrderCutOffMinute: 0,
    minimumOrderAmount: 800,
    maxOrderDaysInAdvance: 0,
    orderDaysInAdvance: 3,
    // Each box carries a name.
    showItemRecipientMapPreOrder: true,
    cuisineIds: [1],
    dietaryIds: [1, 2],
  },
  {
    ...yard,
    ...pictured('boardroomCatering'),
    hospitalityImageFilename: scene('boardroomCatering'),
    id: 53,
    name: 'Boardroom Catering',
    slug: 'boardroom-catering',
    description: 'Platters and cakes for meetings',
    ordinality: 3,
    rating: 4.6,
    hasOfficeCollection: false,
    hasHospitality: true,
    hospitalitySpecialRequests: true,
    hospitalityPostPaymentEnabled: true,
    hospitalityAllowedCancellationTimeInHours: 48,
    showItemRecipientMapHospitality: true,
    maxOrderDaysInAdvance: 21,
    meetingRooms: rooms,
    allMeetingRooms: rooms,
    noDefaultCollectionPoint: true,
    cuisineIds: [2],
    dietaryIds: [1],
  },
  {
    ...yard,
    ...pictured('gelatoHatch'),
    id: 54,
    name: 'Gelato Hatch',
    slug: 'gelato-hatch',
    description: 'Scoops, opening in spring',
    ordinality: 4,
    comingSoon: true,
    cuisineIds: [],
    dietaryIds: [1],
  },
  {
    ...yard,
    ...pictured('testKitchen'),
    id: 55,
    name: 'Test Kitchen',
    slug: 'test-kitchen',
    description: 'Where the chefs try new dishes',
    ordinality: 5,
    sandbox: true,
    cuisineIds: [],
    dietaryIds: [],
  },
]
