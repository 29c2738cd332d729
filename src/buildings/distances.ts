import { calculateDistanceInMeters } from '../foundation/values/measures'
import type { Building } from './building'

/** Metres for buildings without coordinates: too far for any rule about what is near. */
const UNKNOWN_DISTANCE = 100_000

type Place = Pick<Building, 'topLeftLatitude' | 'topLeftLongitude'>

function distanceOf(building: Place, latitude: number, longitude: number): number | null {
  const { topLeftLatitude, topLeftLongitude } = building
  if (!topLeftLatitude || !topLeftLongitude) return null
  return calculateDistanceInMeters(latitude, topLeftLatitude, longitude, topLeftLongitude)
}

export function getDistanceInMeters(building: Place, latitude: number, longitude: number): number {
  return distanceOf(building, latitude, longitude) ?? UNKNOWN_DISTANCE
}

export interface ClosestBuilding {
  /** Null: no building has coordinates. */
  buildingId: number | null
  buildingName: string
  distanceInMeters: number
}

export function findClosestBuilding(
  buildings: readonly Building[],
  latitude: number,
  longitude: number,
): ClosestBuilding {
  let closest: ClosestBuilding = { buildingId: null, buildingName: '', distanceInMeters: 0 }
  for (const building of buildings) {
    const distanceInMeters = distanceOf(building, latitude, longitude)
    if (distanceInMeters === null) continue
    if (closest.buildingId === null || distanceInMeters < closest.distanceInMeters)
      closest = { buildingId: building.id, buildingName: building.name ?? '', distanceInMeters }
  }
  return closest
}
