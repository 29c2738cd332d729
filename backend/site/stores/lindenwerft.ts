/*
 * Describes the one outlet of a site in Hamburg, which sells in euros.
 */
import { pictured } from '../pictures'
import { common, type StoreRecord } from './common'

/**
 * The country, calling code and currency stand in the record because common has none of them. The
 * French wording covers the description only, as fr holds no name.
 */
export const lindenwerft = (): StoreRecord[] => [
  {
    ...common,
    id: 31,
    name: 'Hafenkantine',
    slug: 'hafenkantine',
    description: 'Suppen, Brezeln, Tagesteller',
    country: 'DE',
    countryId: 53,
    callingCode: '+49',
    currency: 'eur',
    buildingId: 3,
    buildingIdList: [3],
    ordinality: 1,
    rating: 4.3,
    latitude: 53.544,
    longitude: 9.9905,
    addressLine1: 'Am Sandtorkai 40',
    addressLine2: 'Hamburg',
    postcode: '20457',
    ...pictured('hafenkantine'),
    hasScanAndGo: true,
    preparationTimeInSeconds: 300,
    lowerPrepTime: 300,
    upperPrepTime: 600,
    collectionPointName: 'Ausgabe Erdgeschoss',
    cuisineIds: [7],
    dietaryIds: [1],
    fr: { description: 'Soupes, bretzels, plats du jour' },
  },
]
