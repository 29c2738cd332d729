/*
 * Checks how the phone's place is permitted, remembered and turned into or from an address. Most
 * tests use start(), which puts a scripted location and geocoder under the real service; the last
 * one needs answers from the scripted backend instead, because reverse geocoding goes over HTTP.
 */
import { expect, it } from 'vitest'
import { startBackend } from '../../testing/backend'
import { startFoundation } from '../../testing/foundation'
import { ScriptedGeocoder } from '../platform/scripted/geocoder'
import { ScriptedLocation } from '../platform/scripted/location'

function start() {
  const location = new ScriptedLocation()
  const geocoder = new ScriptedGeocoder()
  const { services } = startFoundation(async () => new Response('{}'))
  // The service looks up both on the platform at each call, so swapping them after the start takes
  // effect.
  Object.assign(services.platform, { location, geocoder })
  return { location, geocoder, service: services.geolocation }
}

// In the last row the permission is granted but doesn't count: switched-off location services
// reject before it is asked for.
it.each([
  [true, 'GRANTED', 'locationAuthorised', 'locationEnabled'],
  [true, 'GRANTED_WHEN_IN_USE', 'locationAuthorised', 'locationEnabled'],
  [true, 'NOT_REQUESTED', 'locationNotAuthorised', 'locationEnabled'],
  [false, 'GRANTED', 'locationDisabled', 'locationDisabled'],
] as const)('services on: %s, permission %s: %s', async (enabled, status, answer, native) => {
  const { location, service } = start()
  Object.assign(location, { enabled, status })
  // Turns a rejection into its reason, so one toBe covers both outcomes.
  const either = (question: Promise<string>) => question.catch((reason: unknown) => reason)
  expect(await either(service.isGeolocationEnabled())).toBe(answer)
  expect(await either(service.isGeolocationEnabledNative())).toBe(native)
})

it('tells a known place from the one that stands in for it', () => {
  const { service } = start()
  expect([service.getCurrentLatitude(), service.getCurrentLongitude()]).toEqual([35.6604638, 139.7292487])
  service.setCurrentLatitude(51.45)
  // One coordinate still at its default is enough for the place to count as unknown.
  expect([service.getCurrentLongitude(), service.defaultLocationFallback]).toEqual([139.7292487, true])
  service.setCurrentPosition(51.45, -2.6)
  expect(service.defaultLocationFallback).toBe(false)
})

it('asks for an address once, and again after a failure', async () => {
  const { geocoder, service } = start()
  await expect(service.geocode('12 Quayside')).rejects.toBe('ZERO_RESULTS')
  geocoder.map['12 Quayside'] = { latitude: 51.45, longitude: -2.6 }
  for (let call = 0; call < 2; call++)
    expect(await service.geocode('12 Quayside')).toEqual({ latitude: 51.45, longitude: -2.6 })
  await service.geocode('12 quayside').catch(() => {})
  // Four calls, three questions: the failure was not kept, the repeat came from the map, and
  // another spelling is a key of its own.
  expect(geocoder.asked).toEqual(['12 Quayside', '12 Quayside', '12 quayside'])
})

it('asks the backend for the address of the last known place', async () => {
  const { services } = startFoundation(startBackend().fetch)
  services.loading.reach('gathering')
  services.geolocation.setCurrentPosition(51.4496, -2.5982)
  expect(await services.geolocation.reverseGeocode()).toMatchObject({ postcode: 'BS1 4QA' })
})
