/*
 * Describes the one outlet of a site in Leeds, built on the British defaults.
 */
import { pictured } from '../pictures'
import { british, common, type StoreRecord } from './common'

/**
 * It is a list even for one outlet, so that index.ts can spread it like the others. Opening times
 * come from common.
 */
export const signalYard = (): StoreRecord[] => [
  {
    ...common,
    ...british,
    id: 111,
    name: 'The Signal Box',
    slug: 'signal-box',
    description: 'Coffee, sandwiches and something sweet',
    buildingId: 11,
    buildingIdList: [11],
    ordinality: 1,
    rating: 4.6,
    latitude: 53.7947,
    longitude: -1.5474,
    addressLine1: '4 Sidings Row',
    addressLine2: 'Leeds',
    postcode: 'LS1 4DY',
    ...pictured('signalBox'),
    hasScanAndGo: true,
    preparationTimeInSeconds: 300,
    lowerPrepTime: 300,
    upperPrepTime: 600,
    collectionPointName: 'Hatch',
    cuisineIds: [],
    dietaryIds: [1],
  },
]
