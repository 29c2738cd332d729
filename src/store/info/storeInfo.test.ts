/*
 * Runs StoreInfoCtrl against a test backend. The helper open fixes the clock, alters one store's
 * record, signs in and visits the screen; the tests then read what the controller shows. Facts
 * that arrive later are waited for before they are compared.
 */
import { afterEach, expect, it, vi } from 'vitest'
import type { Fault } from '../../../backend/Faults'
import { startBackend } from '../../../testing/backend'
import { settled } from '../../../testing/clock'
import { startSignedIn } from '../../../testing/phone'
import { at } from '../../../testing/times'
import { visit } from '../../../testing/visit'
import { StoreInfoCtrl } from './StoreInfoCtrl'
import type { StoreRecord } from '../../../backend/site/stores/common'

const KITCHEN = 11

// The helper open replaces Date, and the real one has to be back before the next test.
afterEach(() => void vi.useRealTimers())

async function open(changes: Partial<StoreRecord>, fault?: Fault) {
  // Only Date is faked, so real timers still run. Tuesday noon lies within hours(9, 18) and before
  // hours(14, 18).
  vi.useFakeTimers({ toFake: ['Date'], now: at('12:00', 'Tue') })
  const backend = startBackend()
  // The record and the fault have to be in place before the phone signs in and lists the stores,
  // or it would load the unchanged ones.
  Object.assign(
    backend.site.stores.find(({ id }) => id === KITCHEN)!,
    changes,
  )
  if (fault) backend.faults.set('/store/status', fault)
  const phone = await startSignedIn('session-of-maya', backend)
  await phone.services.stores.list()
  const ctrl = new StoreInfoCtrl(
    phone.services,
    await visit(phone.services, 'app.store-info', { storeId: KITCHEN }),
  )
  return { ...phone, ctrl }
}

/**
 * Weekday 2 is Tuesday, the day that the clock is set to.
 */
const hours = (startHour: number, endHour: number) => [
  { startWeekdayId: 2, endWeekdayId: 2, startHour, startMinute: 0, endHour, endMinute: 0 },
]

// In the first case the hours alone would say closed at noon, so true can only come from the
// answer. A failed request and a broken body both fall back on the hours.
it.each<[string, Partial<StoreRecord>, Fault | undefined, boolean]>([
  [
    'as the store says, whatever its hours',
    { openingPeriods: hours(14, 18) },
    { kind: 'refused', status: 200, body: { open: true, comingSoon: false, online: true } },
    true,
  ],
  ['by its hours when nobody says', { openingPeriods: hours(9, 18) }, { kind: 'refused', status: 500 }, true],
  ['closed outside them', { openingPeriods: hours(14, 18) }, { kind: 'malformed', body: '{"half": ' }, false],
])('tells whether the store is open: %s', async (_case, changes, fault, isOpen) => {
  const { ctrl } = await open(changes, fault)
  await settled()
  expect(ctrl.isOpen).toBe(isOpen)
})

it('lists the hours of older records from Monday on', async () => {
  // The empty list leads to the weekday fields, where 17 and 30 become 5:30 pm.
  const { ctrl } = await open({
    openingPeriods: [],
    monOpenHour: 9,
    monCloseHour: 17,
    monCloseMinute: 30,
    tueAlwaysOpen: true,
  })
  expect(ctrl.hours.slice(0, 3).map(({ day, periods }) => [day, ...periods])).toEqual([
    ['Monday', '9:00 am - 5:30 pm'],
    ['Tuesday', 'Whole day'],
    ['Wednesday', 'Closed'],
  ])
  // This is the weekday's id, not its place in the list, where Tuesday has index 1.
  expect([ctrl.hours.length, ctrl.today]).toEqual([7, 2])
})

it.each([
  ['GB', '+44 (0)11749 60110'],
  ['US', '01174960110'],
])('writes a number of %s as people there do, and says nothing twice', async (country, phone) => {
  const { ctrl } = await open({
    country,
    phone: '01174960110',
    description: 'Green Kitchen',
    managerEmail: '',
  })
  expect([ctrl.contacts, ctrl.description]).toEqual([[phone], ''])
})

it('tells the way from where the phone is, and from nowhere else', async () => {
  const { ctrl, services } = await open({})
  expect(ctrl.travelFacts).toEqual(Array(3).fill(expect.stringMatching(/: Unavailable$/)))
  services.geolocation.setCurrentLatitude(51.4533)
  services.geolocation.setCurrentLongitude(-2.5981)
  // The position is set by now, so a second controller finds it.
  const again = new StoreInfoCtrl(services, await visit(services, 'app.store-info', { storeId: KITCHEN }))
  await vi.waitFor(() => expect(again.travelFacts).toEqual(['5 minutes walk', '1 min drive', '0.4 km']))
})
