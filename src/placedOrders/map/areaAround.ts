import type { MapArea, Position } from '../../platform/platform'

/** Degrees that a map shows at least to each side of a single place. */
const LEAST = 0.002

/** What a map has to show for all of the places to be seen. */
export function areaAround(places: readonly Position[]): MapArea {
  const latitudes = places.map(({ latitude }) => latitude)
  const longitudes = places.map(({ longitude }) => longitude)
  const [north, south] = [Math.max(...latitudes), Math.min(...latitudes)]
  const [east, west] = [Math.max(...longitudes), Math.min(...longitudes)]
  const margin = north === south && east === west ? LEAST : 0
  return { north: north + margin, south: south - margin, east: east + margin, west: west - margin }
}
