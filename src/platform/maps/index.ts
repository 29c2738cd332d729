import { onFirstUse } from '../onFirstUse'
import type { Geocoder, MapAbility } from '../platform'

export type MapProvider = Geocoder & MapAbility

/**
 * Maps and addresses by the provider whose key the build names. Without one, the partner backend knows the addresses,
 * and the map is a drawing that can be moved like the real one.
 */
export function mapService(key: string | null, backend: string): { geocoder: Geocoder; maps: MapAbility } {
  const provider = onFirstUse<MapProvider>(async () =>
    key
      ? (await import('./googleMaps')).googleMaps(key)
      : (await import('./partnerMaps')).partnerMaps(`${backend}/maps`),
  )
  const service: MapProvider = {
    find: async (address) => (await provider()).find(address),
    addressAt: async (position) => (await provider()).addressAt(position),
    suggest: async (text, area) => (await provider()).suggest(text, area),
    draw: async (element, look) => (await provider()).draw(element, look),
  }
  return { geocoder: service, maps: service }
}
