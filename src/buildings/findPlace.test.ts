import { expect, it } from 'vitest'
import { startPhone } from '../../testing/phone'
import type { ScriptedLocation } from '../platform/scripted/location'
import { findPlace, findPlaceIfAllowed } from './findPlace'

const place = { latitude: 51.4531, longitude: -2.6012 }
const DENIED = 'Location access denied'

it.each<[string, Partial<ScriptedLocation>, unknown, string[], string[]]>([
  ['allowed', { place }, null, [], []],
  ['allowed when asked', { status: 'NOT_REQUESTED', place }, null, [], []],
  ['switched off', { enabled: false, place }, null, [], ['location']],
  ['refused when asked', { status: 'NOT_REQUESTED', willAnswer: 'DENIED_ONCE' }, false, [DENIED], []],
  ['refused before', { status: 'DENIED_ALWAYS' }, 'Go To Settings', [DENIED], ['app']],
  ['unknown', { place: null }, null, ['Error while getting location'], []],
])('a place that is %s', async (_what, script, answer, titles, settings) => {
  const { answers, location, services, shown, system } = await startPhone()
  Object.assign(location, script)
  if (answer !== null) answers.push(answer)
  const found = await findPlace(services)
  expect([found, services.geolocation.getCurrentLatitude() === place.latitude]).toEqual(
    titles.length || settings.length ? [false, false] : [true, true],
  )
  await Promise.resolve()
  expect([shown.map(({ title }) => title), system.settingsOpened]).toEqual([titles, settings])
})

it('asks nobody when a screen would only like to know', async () => {
  const { location, services, shown } = await startPhone()
  Object.assign(location, { status: 'NOT_REQUESTED', place })
  expect(await findPlaceIfAllowed(services)).toBe(false)
  location.status = 'GRANTED'
  expect([await findPlaceIfAllowed(services), shown]).toEqual([true, []])
})
