import { OWN_COUNTER, type Store } from '../../catalogue/records/store'
import type { ScannedPlace } from '../../foundation/navigation/PendingLinkService'
import { idFilterComparator } from '../../foundation/values/lists'
import type { Place } from './offeredPlaces'

interface Preference {
  /** The place at which the customer has collected, or would like to. */
  preferredId: string
  /** A number from 0 to below 1, which picks a place where the store spreads its orders. */
  chance: number
  /** True for people who have ordered before. They aren't asked: the first place will do. */
  hasOrdered: boolean
}

/** The place that an order goes to unless somebody says otherwise; null: they have to. */
export function firstPlace(
  places: readonly Place[],
  { randomiseCollectionPoints }: Pick<Store, 'randomiseCollectionPoints'>,
  { chance, hasOrdered, preferredId }: Preference,
): Place | null {
  if (randomiseCollectionPoints) return places[Math.floor(chance * places.length)] ?? null
  if (places.length === 1) return places[0]!
  const preferred = places.find(({ id }) => id === preferredId)
  return preferred ?? (hasOrdered ? (places[0] ?? null) : null)
}

/** The place whose code the customer has scanned; null when the store has none like it. */
export function scannedPlace(
  places: readonly Place[],
  { tableIdFinal, tableIdType }: ScannedPlace,
): Place | null {
  if (!tableIdFinal || tableIdType !== 'collectionPoint') return null
  const wanted = tableIdFinal === 'default' ? OWN_COUNTER : tableIdFinal
  return places.find(({ id }) => idFilterComparator(id, wanted)) ?? null
}
