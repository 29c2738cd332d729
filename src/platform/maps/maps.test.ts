/*
 * Checks the partner maps against the test backend, from a suggestion to its address and back, and
 * the projection by going from pixels to a position and back at zoom 16. Neither test draws a map.
 */
import { expect, it } from 'vitest'
import { startBackend } from '../../../testing/backend'
import { toPoint, toPosition } from './mercator'
import { partnerMaps } from './partnerMaps'

const quay = { latitude: 51.4496, longitude: -2.5982 }
const around = { north: 51.45, south: 51.449, east: -2.597, west: -2.599 }

it('knows each address by its place, and each place by its address', async () => {
  const maps = partnerMaps('https://site.test/partner/maps', startBackend().fetch)
  const [suggestion] = await maps.suggest('12 lantern', around)
  const found = await suggestion!.find()
  expect(found.formattedAddress).toBe('12 Lantern Street, Bristol, United Kingdom')
  expect(await maps.addressAt(found.position!)).toEqual(found)
  expect(await maps.find('12 Lantern Street, Bristol')).toEqual(found.position)
  await expect(maps.find('Nowhere')).rejects.toBe('ZERO_RESULTS')
})

it('moves by as many pixels as the finger', () => {
  const { x, y } = toPoint(quay, 16)
  // Pixels count downwards from the north, so y - 100 lies further north.
  const moved = toPosition({ x: x + 100, y: y - 100 }, 16)
  expect(moved.latitude).toBeGreaterThan(quay.latitude)
  expect(moved.longitude).toBeGreaterThan(quay.longitude)
  const there = toPoint(moved, 16)
  // Rounded, since the way through degrees can leave tiny fractions.
  expect([there.x - x, there.y - y].map(Math.round)).toEqual([100, -100])
})
