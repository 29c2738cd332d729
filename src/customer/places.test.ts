/*
 * Runs the address, reservation and campus-card services on a signed-in test phone against a test
 * backend. Each test starts its own phone. The reservation tests hold the clock at chosen moments,
 * and the campus-card test starts a second phone on the first one's disk to see what was stored.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { startPhone, startSignedIn } from '../../testing/phone'

/**
 * Has no id, which marks it as a new address.
 */
const quay = {
  name: 'Office',
  description: 'Quay 1',
  addressLineOne: 'Floor 3',
  addressLineTwo: '',
  postcode: 'HB1 2QY',
  latitude: 51.4,
  longitude: -2.6,
}

test('an address is added, made the usual one, and deleted', async () => {
  const { services } = await startSignedIn()
  const { addresses } = services
  const before = await addresses.getCustomerAddresses()
  await addresses.updateCustomerAddress(quay)
  // The id comes from the backend, so the new address is read back and found by its name.
  const added = (await addresses.getCustomerAddresses()).find(({ name }) => name === 'Office')!
  await addresses.updateDefaultAddress(added.id!)
  const usual = (await addresses.getCustomerAddresses()).filter(({ defaultSelected }) => defaultSelected)
  // Comparing the whole filtered list also proves that an address that was the usual one before
  // has lost its mark.
  expect(usual).toEqual([{ ...added, defaultSelected: true }])
  await addresses.deleteCustomerAddress(added)
  expect(await addresses.getCustomerAddresses()).toHaveLength(before.length)
})

/**
 * Months count from 0, so this is 4 January 2027 at 12:00 local time.
 */
const noon = new Date(2027, 0, 4, 12, 0)

test.each([
  ['that has just begun', 0, 12, 0, true],
  ['in the minute in which it ends', 0, 11, 50, true],
  ['a minute later', 0, 11, 49, false],
  ['of yesterday', -1, 13, 0, false],
])('a reservation %s', async (_when, days, hour, minute, kept) => {
  const { backend, services } = await startSignedIn()
  const { reservations } = services
  // Only Date is faked. Real timers keep running, so whatever waits on one while a request is
  // under way still finishes.
  vi.useFakeTimers({ now: noon, toFake: ['Date'] })
  // Registered before the first expectation, so that a failing case can't leave its clock to the
  // next one.
  onTestFinished(() => void vi.useRealTimers())
  // The day alone matters here, as the slot has its own hour and minute; -1 day gives 3 January at
  // 9:00.
  const reservationDate = new Date(2027, 0, 4 + days, 9).getTime()
  const slot = { id: 5, storeId: 11, hour, minute, tableId: 3, reservationDate }
  // With status 200 the fault serves as a plain answer whose body is the slot.
  backend.faults.set('/customer/getLatestReservationSlot', { kind: 'refused', status: 200, body: slot })
  await reservations.getLatestReservationSlot()
  expect(reservations.state.latestSlot).toEqual(kept ? slot : null)
})

test('a reservation is kept until its slot is over', async () => {
  const { backend, services } = await startSignedIn()
  const { reservations } = services
  vi.useFakeTimers({ now: noon, toFake: ['Date'] })
  onTestFinished(() => void vi.useRealTimers())
  await reservations.reserveSlot({ storeId: 11, hour: 12, minute: 0 })
  expect(await backend.requests.at(-1)!.json()).toEqual({ storeId: 11, hour: 12, minute: 0, tableId: -1 })
  reservations.pollLatestReservationSlot()
  expect(reservations.state.latestSlot).toMatchObject({ storeId: 11, hour: 12, tableId: undefined })
  vi.setSystemTime(new Date(2027, 0, 4, 12, 10, 59))
  reservations.pollLatestReservationSlot()
  expect(reservations.state.latestSlot).not.toBeNull()
  vi.setSystemTime(new Date(2027, 0, 4, 12, 11))
  reservations.pollLatestReservationSlot()
  expect(reservations.state.latestSlot).toBeNull()
  // The phone has slept since.
  await reservations.reserveSlot({ storeId: 11, hour: 13, minute: 0 })
  vi.setSystemTime(new Date(2027, 0, 5, 9))
  reservations.pollLatestReservationSlot()
  expect(reservations.state.latestSlot).toBeNull()
})

test('a linked campus card shows at once and at the next start without a network', async () => {
  const { backend, services, disk } = await startSignedIn()
  const { campusCard, customer } = services
  await campusCard.sendAltVerificationEmail('maya@campus.example')
  const { code } = backend.site.mailedCodes.sent.at(-1)!
  expect(await campusCard.verifyAltEmail('maya@campus.example', code)).toMatchObject({ success: true })
  const linked = { tesselRealId: 'TESSEL-101', rawTesselRealId: 'TESSEL-101' }
  // Nothing is fetched in between: load gives the record that the phone already holds.
  expect(customer.load()).toMatchObject(linked)

  // From here each path is offline, so the second phone can know the card only from the disk that
  // it takes over.
  backend.faults.set('*', { kind: 'offline' })
  const next = await startPhone(backend, disk)
  expect(await next.services.customer.retrieve()).toMatchObject(linked)
})
