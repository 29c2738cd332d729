import { pictured } from '../pictures'
import { british, common, type StoreRecord } from './common'

/** The outlet whose events can be changed until shortly before they begin. */
export const harbourEvents: StoreRecord = {
  ...common,
  ...british,
  id: 16,
  name: 'Harbour Events',
  slug: 'harbour-events',
  description: 'Platters for small meetings',
  buildingId: 1,
  buildingIdList: [1],
  ordinality: 5,
  rating: 4.5,
  latitude: 51.4496,
  longitude: -2.5982,
  addressLine1: 'Level 3, Harbour House',
  addressLine2: 'Bristol',
  postcode: 'BS1 4QA',
  ...pictured('boardroomCatering'),
  preparationTimeInSeconds: 600,
  hasOfficeCollection: false,
  hasHospitality: true,
  hospitalityPostPaymentEnabled: true,
  hospitalityAllowedCancellationTimeInHours: 4,
  collectionPointName: 'Level 3 lounge',
}
