/*
 * Describes the one outlet of a site in Utrecht, which sells in euros.
 */
import { pictured } from '../pictures'
import { common, type StoreRecord } from './common'

/**
 * Without the British defaults, the record has to state country, calling code and currency itself.
 * Opening times and the limit on days ahead come from common.
 */
export const wagenwerf = (): StoreRecord[] => [
  {
    ...common,
    id: 81,
    name: 'De Wagenschuur',
    slug: 'wagenschuur',
    description: 'Salades, soep en brood, per gewicht',
    country: 'NL',
    countryId: 80,
    callingCode: '+31',
    currency: 'eur',
    buildingId: 8,
    buildingIdList: [8],
    ordinality: 1,
    rating: 4.4,
    latitude: 52.1022,
    longitude: 5.1007,
    addressLine1: '2e Daalsedijk 6',
    addressLine2: 'Utrecht',
    postcode: '3551 EJ',
    ...pictured('wagenschuur'),
    hasScanAndGo: true,
    preparationTimeInSeconds: 300,
    lowerPrepTime: 300,
    upperPrepTime: 600,
    collectionPointName: 'Balie',
    cuisineIds: [1, 7],
    dietaryIds: [1, 2],
  },
]
