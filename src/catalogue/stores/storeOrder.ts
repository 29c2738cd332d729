import { calculateDistanceInMeters } from '../../foundation/values/measures'

/** Fields by which an entry of a store list is sorted: a store or one of its cards. */
export interface ListedStore {
  id?: number | string
  isStoreOpen?: boolean
  rating?: number | string | null
  latitude?: number | null
  longitude?: number | null
  ordinality?: number | null
}

type Key<Entry> = (entry: Entry) => number

/** Sorts by keys, the smallest first; each later key decides only between equals. */
function sortedBy<Entry>(list: readonly Entry[], keys: Key<Entry>[]): Entry[] {
  return list.toSorted((a, b) => {
    const deciding = keys.find((key) => key(a) !== key(b))
    return deciding ? deciding(a) - deciding(b) : 0
  })
}

/** Key that puts open stores and favourites before all others, whatever the order. */
const first =
  (isFavourite: (store: ListedStore) => boolean): Key<ListedStore> =>
  (store) =>
    (store.isStoreOpen ? 0 : 2) + (isFavourite(store) ? 0 : 1)

const ordinality: Key<ListedStore> = (store) => store.ordinality ?? 0

type StoreSorting = <Entry extends ListedStore>(
  list: readonly Entry[],
  isFavourite: (store: ListedStore) => boolean,
) => Entry[]

export const sortByOrdinality: StoreSorting = (list, isFavourite) =>
  sortedBy(list, [first(isFavourite), ordinality])

export const sortByRating: StoreSorting = (list, isFavourite) =>
  sortedBy(list, [first(isFavourite), (store) => -(Number(store.rating) || 0), ordinality])

/** Sorts by distance, and adds it to each entry. */
export function sortByDistance<Entry extends ListedStore>(
  list: readonly Entry[],
  isFavourite: (store: ListedStore) => boolean,
  latitude: number,
  longitude: number,
): (Entry & { distanceInMeters: number })[] {
  const measured = list.map((store) => ({
    ...store,
    distanceInMeters: distanceTo(store, latitude, longitude),
  }))
  return sortedBy(measured, [first(isFavourite), (store) => store.distanceInMeters, ordinality])
}

function distanceTo(store: ListedStore, latitude: number, longitude: number): number {
  return calculateDistanceInMeters(latitude, store.latitude ?? 0, longitude, store.longitude ?? 0)
}
