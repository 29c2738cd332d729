import { findPlaceIfAllowed } from '../../buildings/findPlace'
import type { Services } from '../../foundation/services'
import type { Position } from '../../platform/platform'

type Uses = Pick<Services, 'buildings' | 'geolocation' | 'platform'>

const lastKnown = ({ geolocation }: Pick<Services, 'geolocation'>): Position => ({
  latitude: geolocation.getCurrentLatitude(),
  longitude: geolocation.getCurrentLongitude(),
})

/** Where a map opens: at the phone's last known place, else at the customer's site. */
export function startingPoint(use: Uses): Position {
  const { topLeftLatitude: latitude, topLeftLongitude: longitude } = use.buildings.getCurrentBuilding()
  const isKnown = !use.geolocation.defaultLocationFallback
  return isKnown || !latitude || !longitude ? lastKnown(use) : { latitude, longitude }
}

/** Null when the app may not know it, or nobody does. */
export async function placeOfPhone(use: Uses): Promise<Position | null> {
  const { geolocation } = use
  const allowed = await geolocation.isGeolocationEnabled().catch(() => null)
  if (allowed && geolocation.defaultLocationFallback) await findPlaceIfAllowed(use)
  return allowed && !geolocation.defaultLocationFallback ? lastKnown(use) : null
}
