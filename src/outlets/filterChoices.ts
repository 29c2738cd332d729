import type { CuisineLabel, DietaryLabel } from '../catalogue/records/nutrition'
import type { Store } from '../catalogue/records/store'
import { uniqueArray } from '../foundation/values/lists'
import type { TextKey } from '../foundation/texts/keys'
import type { MenuLabels } from './labelsOnMenu'
import { locationsOf } from './storeFilters'
import { orderMethods } from './storeKinds'

interface Known {
  /** The labels on the menus. Null: no menu was read yet, and all labels are offered. */
  labels: readonly MenuLabels[] | null
  dietaryLabels: readonly DietaryLabel[]
  cuisineLabels: readonly CuisineLabel[]
  translate: (key: TextKey) => string
}

/** What the stores of a site let people filter by. */
export function filterChoices(stores: readonly Store[], known: Known) {
  const { labels, translate } = known
  const cuisineIds = new Set(labels?.flatMap((found) => found.cuisineIds))
  const dietaryIds = new Set(labels?.flatMap((found) => found.dietaryIds))
  const locations = uniqueArray(stores.flatMap((store) => locationsOf(store, translate)))
  const dietary = known.dietaryLabels.filter(({ id }) => !labels || dietaryIds.has(id))
  return {
    orderMethods: orderMethods
      .filter(({ offeredBy }) => stores.some(offeredBy))
      .map(({ id, text }) => ({ id, name: translate(text) })),
    cuisines: known.cuisineLabels.filter(({ id }) => !labels || cuisineIds.has(id)),
    offersLocations: locations.length > 1,
    offersDietary: dietary.length > 0,
    // Sorted only when asked for: the first comparison of words is slow, and the list of stores doesn't need it.
    get locations() {
      return locations.toSorted(ignoringCase).map((name) => ({ id: name, name }))
    },
    get dietary() {
      return dietary
        .toSorted((a, b) => ignoringCase(a.name, b.name))
        .map(({ id, name }) => ({ id: String(id), name }))
    },
  }
}

const ignoringCase = (a: string, b: string): number => a.toLowerCase().localeCompare(b.toLowerCase())
