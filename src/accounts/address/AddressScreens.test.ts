/*
 * Drives the three address controllers, for the list, the map and the form, against a scripted
 * phone and backend, without drawing any screen. Each test signs in anew and builds a controller
 * on a visit to its route, as a screen would. Tests then set faults, geocoder answers or the
 * phone's place, act through the controller, and compare its state, the messages shown and what
 * the backend holds. What the map finds reaches the form through the state of the addresses
 * service, which the helper for the map returns as `handed`.
 */
import { expect, it, vi } from 'vitest'
import { startSignedIn } from '../../../testing/phone'
import { visit } from '../../../testing/visit'
import type { RouteName } from '../../foundation/navigation/routes'
import type { Services } from '../../foundation/services'
import type { ScriptedMap } from '../../platform/scripted/maps'
import { AddressCtrl } from './AddressCtrl'
import { ConfirmAddressCtrl } from './ConfirmAddressCtrl'
import { NewAddressCtrl } from './NewAddressCtrl'

const quayside = { formattedAddress: '1 Quayside, Bristol, UK', postcode: 'BS1' }
const mill = {
  name: 'Mill Lane',
  formattedAddress: '3 Mill Lane, Leeds, UK',
  postcode: 'LS2',
  position: { latitude: 53, longitude: -1 },
  area: { north: 54, south: 52, east: 0, west: -4 },
}

/**
 * Controllers start a navigation without handing back its promise, so tests wait until the route
 * has changed.
 */
const isAt = ({ navigation }: Services, name: RouteName) =>
  vi.waitFor(() => expect(navigation.current?.name).toBe(name))

/**
 * Returns once the addresses have arrived, so tests may read `list.saved.answer` at once. `toasts`
 * is a function because messages keep coming: each call reads them anew.
 */
async function openList() {
  const phone = await startSignedIn()
  const list = new AddressCtrl(phone.services, await visit(phone.services, 'app.address'))
  await vi.waitFor(() => expect(list.saved.answer).not.toBeNull())
  return { ...phone, list, toasts: () => phone.shown.map(({ message }) => message) }
}

/**
 * Opens the map by way of the list, so that there is a screen to return to. The callback runs
 * while the map is still opening, which lets a test act like someone who types before it is there.
 */
async function openMap(type = (_ctrl: NewAddressCtrl) => {}) {
  const phone = await openList()
  phone.geocoder.answer = async () => quayside
  phone.list.goToNewAddress()
  await isAt(phone.services, 'app.new-address')
  const ctrl = new NewAddressCtrl(phone.services, await visit(phone.services, 'app.new-address'))
  const opening = ctrl.openMap({} as HTMLElement)
  type(ctrl)
  await opening
  const map = phone.maps.drawn[0]!
  return { ...phone, ctrl, map, handed: phone.services.addresses.state }
}

it('shows the newest address first and lets one of them be the default', async () => {
  const { list, backend, toasts } = await openList()
  const defaults = () => list.saved.answer!.map(({ id, defaultSelected }) => [id, defaultSelected])
  expect(defaults()).toEqual([
    [2, false],
    [1, true],
  ])
  // The refused change must leave the old default in place: address 2 is still not the default,
  // and one message is shown.
  backend.faults.set('/customer/updateDefaultAddress', { kind: 'refused', status: 500 })
  await list.setDefaultAddress(2)
  expect([defaults()[0], toasts()]).toEqual([[2, false], ['Please try again. ']])
  backend.faults.clear()
  await list.setDefaultAddress(2)
  expect(defaults()).toEqual([
    [2, true],
    [1, false],
  ])
})

it('says why the addresses can’t be had, and gets them once the network is back', async () => {
  const phone = await startSignedIn()
  phone.backend.faults.set('/customer/getCustomerAddresses', { kind: 'offline' })
  const list = new AddressCtrl(phone.services, await visit(phone.services, 'app.address'))
  await vi.waitFor(() => expect(list.saved.trouble).toBe('AN_UNKNOWN_ERROR_OCCURRED'))
  // The same question now fails for another reason: before, the phone had a network and only the
  // call failed, and now the phone itself reports none.
  phone.network.switchTo(false)
  await list.saved.ask()
  expect(list.saved.trouble).toBe('NO_NETWORK_CONNECTIVITY')
  phone.backend.faults.clear()
  // Nobody calls `ask` here: the return of the network alone has to bring the two addresses.
  phone.network.switchTo(true)
  await vi.waitFor(() => expect(list.saved.answer).toHaveLength(2))
  expect(list.saved.trouble).toBeNull()
})

it('saves an address that was found on the map, and returns over the map to where the person came from', async () => {
  const { ctrl, map, services, backend, toasts } = await openMap()
  await vi.waitFor(() => expect(ctrl.state.searchText).toBe(quayside.formattedAddress))
  await ctrl.confirmLocation()
  await isAt(services, 'app.confirm-address')
  const form = new ConfirmAddressCtrl(services, await visit(services, 'app.confirm-address'))
  const { addressObject } = form.state
  // The description is the part of the formatted address before the first comma: "1 Quayside,
  // Bristol, UK" gives "1 Quayside".
  expect(addressObject).toMatchObject({ description: '1 Quayside', lat: map.centre.latitude })
  await form.saveAddress()
  expect(toasts()).toEqual(['NAME_CANNOT_BE_EMPTY'])

  addressObject.name = 'Desk'
  backend.faults.set('/customer/updateCustomerAddress', { kind: 'offline' })
  await form.saveAddress()
  expect(toasts().at(-1)).toContain('network')
  // After a failure the form is free for another try and still holds what was typed.
  expect([form.busy.now, addressObject.name]).toEqual([false, 'Desk'])
  backend.faults.clear()
  // Saving twice at once stands for a double tap, and must add Desk only once.
  await Promise.all([form.saveAddress(), form.saveAddress()])
  await isAt(services, 'app.address')
  expect(backend.site.accounts[0]!.addresses.map(({ name }) => name)).toEqual(['Home', 'Studio', 'Desk'])
})

it('changes and deletes a saved address, and returns to the list', async () => {
  const { list, services, backend, answers } = await openList()
  const { addresses } = backend.site.accounts[0]!
  const open = async (id: number) => {
    list.goToUpdateAddress(list.saved.answer!.find((one) => one.id === id)!)
    await isAt(services, 'app.confirm-address')
    return new ConfirmAddressCtrl(services, await visit(services, 'app.confirm-address'))
  }

  const form = await open(1)
  form.state.addressObject.postcode = 'BS9'
  await form.saveAddress()
  await isAt(services, 'app.address')
  expect(backend.site.accounts[0]!.addresses.find(({ id }) => id === 1)).toMatchObject({
    name: 'Home',
    postcode: 'BS9',
  })

  const other = await open(2)
  // Answers to the questions that the phone will ask, in order: the first deletion is called off,
  // the second confirmed.
  answers.push(false, true)
  await other.deleteAddress()
  expect(backend.site.accounts[0]!.addresses).toHaveLength(addresses.length)
  await other.deleteAddress()
  await isAt(services, 'app.address')
  expect(backend.site.accounts[0]!.addresses.map(({ id }) => id)).toEqual([1])
})

it('looks up where the map rests, and before it goes on what was left out in a hurry', async () => {
  const { ctrl, map, geocoder, handed } = await openMap()
  const there = { latitude: 50, longitude: 4 }
  map.drag(there)
  // The marker follows the finger at once, while the address waits until the map rests.
  expect(map.markers[0]!.position).toEqual(there)
  map.rest()
  // This one is the lookup made when the map opened. The rest came too soon after it and was left
  // out, so confirming has to look up the new place first.
  expect(geocoder.lookedUp).toHaveLength(1)
  geocoder.answer = async () => mill
  await ctrl.confirmLocation()
  expect(geocoder.lookedUp.at(-1)).toEqual(there)
  expect(handed).toMatchObject({
    locationSetByUser: { lat: 50, lng: 4 },
    addressSearchedByUser: { description: '3 Mill Lane', postcode: 'LS2' },
  })
})

it('says why there is no address, and keeps the one before', async () => {
  const { ctrl, map, geocoder, handed, toasts } = await openMap()
  await vi.waitFor(() => expect(handed.addressSearchedByUser).not.toBeNull())
  // Only the date is faked, so the waiting below still runs on real timers. Moving it on by 500 ms
  // lets each rest of the map lead to a lookup of its own.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() })
  for (const answer of [async () => null, () => Promise.reject('OVER_QUERY_LIMIT')]) {
    vi.setSystemTime(Date.now() + 500)
    geocoder.answer = answer
    map.rest()
    // One lookup belongs to the opening and each failure adds one with its message, so the counts
    // agree only when the message is out: 2 lookups with 1 message, then 3 with 2.
    await vi.waitFor(() => expect(geocoder.lookedUp).toHaveLength(toasts().length + 1))
  }
  vi.useRealTimers()
  expect(toasts()).toEqual(['No results found', 'Geocoder failed due to: OVER_QUERY_LIMIT'])
  expect([handed.addressSearchedByUser?.description, ctrl.state.searchText]).toEqual([
    '1 Quayside',
    quayside.formattedAddress,
  ])
})

it('goes to a place that was searched by name', async () => {
  const { ctrl, map, geocoder, handed, toasts } = await openMap()
  // Atlantis can be suggested but has no position, so choosing it can't move the map.
  geocoder.suggestions = [mill, { ...mill, name: 'Atlantis', position: null }]
  ctrl.startSearch()
  ctrl.search('Mill')
  await vi.waitFor(() => expect(ctrl.state.suggestions).toHaveLength(1))
  ctrl.choose()
  ctrl.endSearch()
  await vi.waitFor(() => expect(handed.addressSearchedByUser?.description).toBe('3 Mill Lane'))
  // The map centres on the middle of the area, halfway between west -4 and east 0, which is -2.
  // The marker stands on the place itself, at -1.
  expect([map.centre.longitude, map.markers[0]!.position]).toEqual([-2, mill.position])

  ctrl.search('Atlantis')
  await vi.waitFor(() => expect(ctrl.state.suggestions).toHaveLength(1))
  ctrl.choose()
  await vi.waitFor(() => expect(toasts()).toEqual(["No details available for input: 'Atlantis'"]))
})

it('keeps what was typed before the map came, and takes it at once with the key that ends the search', async () => {
  const { ctrl, geocoder, handed } = await openMap((early) => {
    early.startSearch()
    early.search('Mill')
  })
  geocoder.suggestions = [mill, { ...mill, name: 'Quay', formattedAddress: '2 Quay, Hull, UK' }]
  await vi.waitFor(() => expect(ctrl.state.suggestions).toHaveLength(1))
  // Opening the map looks up nothing here, as the address found would replace what was typed.
  expect([ctrl.state.searchText, geocoder.lookedUp]).toEqual(['Mill', []])
  ctrl.search('Quay')
  // Chosen without waiting, while the suggestion shown is still the one for Mill. The result must
  // belong to the latest text.
  ctrl.choose()
  await vi.waitFor(() => expect(handed.addressSearchedByUser?.description).toBe('2 Quay'))
})

it('shows the phone’s place only when it may know it', async () => {
  const { ctrl, map, location, services, geocoder } = await openMap()
  const site = { latitude: 51, longitude: -2 }
  map.moveTo(site)
  location.status = 'DENIED_ALWAYS'
  await ctrl.locate()
  // Without permission the map stays where it was moved, and the state returns to idle rather than
  // to an error.
  expect([ctrl.state.location, map.centre]).toEqual(['idle', site])
  location.status = 'GRANTED'
  location.place = { latitude: 48, longitude: 2 }
  await ctrl.locate()
  expect([ctrl.state.location, map.centre]).toEqual(['located', location.place])
  // The place is also kept in the geolocation service, beyond this screen.
  expect(services.geolocation.getCurrentLatitude()).toBe(48)
  expect(geocoder.lookedUp.at(-1)).toEqual(location.place)
})

it.each<[string, (ctrl: NewAddressCtrl, map: ScriptedMap) => void]>([
  ['search', (ctrl) => (ctrl.startSearch(), ctrl.search('Mill'))],
  ['move the map', (_ctrl, map) => map.rest()],
])('leaves the map to people who %s before the phone is found', async (_what, act) => {
  const { ctrl, map, location } = await openMap()
  const { centre } = map
  location.place = { latitude: 48, longitude: 2 }
  // Deliberately not awaited: the person acts while the phone is still being located, and the
  // place that arrives later must move neither the map nor the text.
  const locating = ctrl.locate()
  act(ctrl, map)
  const { searchText } = ctrl.state
  await locating
  expect([map.centre, ctrl.state.searchText]).toEqual([centre, searchText])
})

it('goes back to the list when a reload has forgotten which address was being edited', async () => {
  // A new session in which no address was chosen from the list, as after a reload: the form has
  // nothing to edit, offers no deletion and leaves by itself.
  const { services } = await startSignedIn()
  const form = new ConfirmAddressCtrl(services, await visit(services, 'app.confirm-address'))
  expect(form.showDeleteButton).toBe(false)
  await isAt(services, 'app.address')
})
