import { expect, it } from 'vitest'
import type { Building } from './building'
import { findClosestBuilding, getDistanceInMeters } from './distances'

const at = (id: number, topLeftLatitude?: number, topLeftLongitude?: number) =>
  ({ id, name: `Site ${id}`, topLeftLatitude, topLeftLongitude }) as Building

const bristol = at(1, 51.45, -2.6)
const hamburg = at(2, 53.54, 9.99)

it.each([
  ['the place itself', bristol, 0],
  ['a minute of latitude north', at(1, 51.45 + 1 / 60, -2.6), 1853],
  ['without coordinates', at(1), 100_000],
  ['with a coordinate of 0', at(1, 51.45, 0), 100_000],
])('a building %s is so far away', (_, building, metres) => {
  expect(Math.round(getDistanceInMeters(building, 51.45, -2.6))).toBe(metres)
})

it.each([
  ['the nearest', [hamburg, at(4), bristol], 1, 'Site 1'],
  ['the earlier of two at one distance', [at(5, 51.45, -2.6), bristol], 5, 'Site 5'],
  ['none that can be compared', [at(4), at(5, 0, 10)], null, ''],
])('finds %s', (_, buildings, buildingId, buildingName) => {
  expect(findClosestBuilding(buildings, 51.4501, -2.6)).toMatchObject({ buildingId, buildingName })
})
