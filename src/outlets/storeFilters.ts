import type { Store } from '../catalogue/records/store'
import type { TextKey } from '../foundation/texts/keys'
import { orderMethods, ownCounterName } from './storeKinds'

/** How a person narrows the list of stores, beside leaving out the closed ones. */
export interface StoreFilters {
  /** What the search field holds. */
  text: string
  /** 0 to 5; 0 is off. */
  minimumRating: number
  /** The wanted way to order; empty: any. */
  orderMethod: string
  /** Names of collection points. */
  locations: readonly string[]
  /** Ids of dietary labels. */
  dietary: readonly string[]
}

/** What a filter can't read from the store's record. */
export interface FilterFacts {
  /** Labels of everything on the store's menu. */
  dietaryIds: readonly number[]
  matches: (text: string, name: string) => boolean
  translate: (key: TextKey) => string
}

export function passesFilters(store: Store, filters: StoreFilters, facts: FilterFacts): boolean {
  const { text, minimumRating, orderMethod, locations, dietary } = filters
  if (text && !facts.matches(text, store.name)) return false
  // New stores have no rating yet, and stay.
  if (store.rating && store.rating < minimumRating) return false
  const method = orderMethods.find(({ id }) => id === orderMethod)
  if (method && !method.offeredBy(store)) return false
  if (locations.length && !locationsOf(store, facts.translate).some((name) => locations.includes(name)))
    return false
  return (
    !dietary.length ||
    !store.showDietaryLabelsFilter ||
    facts.dietaryIds.some((id) => dietary.includes(String(id)))
  )
}

/** The names of all places where the store hands out orders. */
export const locationsOf = (store: Store, translate: FilterFacts['translate']): string[] => [
  ...store.meetingRooms.map(({ name }) => name),
  ownCounterName(store, translate),
]
