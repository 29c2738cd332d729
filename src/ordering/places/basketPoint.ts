import { NO_COLLECTION_POINT, type Store } from '../../catalogue/records/store'
import { firstPlace } from './firstPlace'
import { offeredPlaces, type PlaceQuestion } from './offeredPlaces'

interface PointChoice extends Pick<PlaceQuestion, 'buildingId' | 'chosenId' | 'orderType'> {
  /** A number from 0 to below 1, which picks a place where the store spreads its orders. */
  chance: number
}

/** The id of the collection point that a basket counts on until the checkout asks for one. */
export function basketPointId(store: Store, { chance, ...choice }: PointChoice): string {
  const places = offeredPlaces(store, { ...choice, counterName: '' })
  const known = { preferredId: choice.chosenId, chance, hasOrdered: false }
  return firstPlace(places, store, known)?.id ?? NO_COLLECTION_POINT
}
