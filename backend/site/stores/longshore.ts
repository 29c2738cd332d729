import { scene } from '../pictures'
import { british, common, type StoreRecord } from './common'

/** A site whose people reserve a seat before they eat. */
export const longshore = (): StoreRecord[] => [
  {
    ...common,
    ...british,
    id: 41,
    name: 'The Long Bench',
    slug: 'the-long-bench',
    description: 'Soups and bakes by the window',
    buildingId: 4,
    buildingIdList: [4],
    ordinality: 1,
    rating: 4.3,
    latitude: 51.4531,
    longitude: -2.6012,
    addressLine1: 'Ground floor, Longshore Laboratories',
    addressLine2: 'Bristol',
    postcode: 'BS1 6XN',
    primaryImageFilename: scene('deckSix'),
    secondaryImageFilename: scene('deckSix'),
    hasScanAndGo: true,
    reserveSlots: true,
    preparationTimeInSeconds: 300,
    collectionPointName: 'Window counter',
    cuisineIds: [1],
    dietaryIds: [1],
  },
]
