import { pictured } from '../pictures'
import { british, common, type StoreRecord } from './common'

/** The galley, where the crew eats at the company's expense. */
export const crewGalley = (): StoreRecord[] => [
  {
    ...common,
    ...british,
    id: 71,
    name: 'Crew Galley',
    slug: 'crew-galley',
    description: 'For everybody on shift',
    buildingId: 7,
    buildingIdList: [7],
    ordinality: 1,
    latitude: 51.4646,
    longitude: -3.1634,
    addressLine1: 'Kestrel Studios',
    addressLine2: 'Cardiff',
    postcode: 'CF10 4PH',
    ...pictured('crewGalley'),
    preparationTimeInSeconds: 300,
    lowerPrepTime: 300,
    upperPrepTime: 600,
    collectionPointName: 'Galley counter',
    pricesHidden: true,
    cuisineIds: [],
    dietaryIds: [1],
  },
]
