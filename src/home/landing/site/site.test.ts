/*
 * Tests how people get a site and a role, mostly against a test backend whose faults are switched
 * on and off by path. Only siteInstead is checked as a plain function. The others change the state
 * of the started services, which the tests then read back.
 */
import { expect, test, vi } from 'vitest'
import type { Building } from '../../../buildings/building'
import { startBackend } from '../../../../testing/backend'
import { startSignedIn } from '../../../../testing/phone'
import { awaited } from '../../../foundation/screens/fetchLate'
import { Lifetime } from '../../../foundation/screens/Lifetime'
import { askForRole } from './askForRole'
import { siteInstead } from './askForSite'
import { changeSite } from './changeSite'
import { findSite } from './findSite'

/** One degree of latitude, in metres. */
const DEGREE = 111_195
const place = { latitude: 51.45, longitude: -2.6 }
/**
 * Moves only the latitude, so 300 metres become 300 / 111195 of a degree north of the place.
 */
const siteAway = (id: number, metres: number) =>
  ({ id, name: `${id}`, topLeftLatitude: 51.45 + metres / DEGREE, topLeftLongitude: -2.6 }) as Building

// An offer needs both distances: the own site at least 1000 metres away and the other at most 500.
// So 600 metres is too far in the second case, and 900 is too close to the own site in the third.
test.each([
  [2_000, 300, '2'],
  [2_000, 600, undefined],
  [900, 100, undefined],
])('the own site is %i metres away, another %i', (own, other, asked) => {
  const sites = [siteAway(1, own), siteAway(2, other)]
  expect(siteInstead(sites[0]!, sites, place)?.name).toBe(asked)
  // An own site without coordinates doesn't hold back the offer, so only the other distance
  // decides.
  expect(siteInstead({ id: 1 }, sites.slice(1), place)?.name).toBe(other <= 500 ? '2' : undefined)
})

test('screen and basket change only with the site', async () => {
  const { backend, services, shown } = await startSignedIn()
  const { cart, customer, navigation } = services
  cart.fillCart({ storeId: 11, lines: [], orderNotes: '' } as never)
  backend.faults.set('/building/set', { kind: 'offline' })
  await changeSite(services, new Lifetime(), 2)
  // After the refusal the customer is still at site 1 and the basket still belongs to store 11.
  expect([customer.load()?.building, cart.state.storeId, shown.length]).toEqual([1, 11, 1])
  expect(navigation.current?.name).toBe('app.before-home')
  backend.faults.clear()
  await changeSite(services, new Lifetime(), 2)
  expect([customer.load()?.building, navigation.current?.name]).toEqual([2, 'app.loading'])
})

test('people see that the change to another site has begun', async () => {
  const { backend, services } = await startSignedIn()
  backend.faults.set('/building/set', { kind: 'late', milliseconds: 50 })
  // Not awaited yet, so that the counter can be read while the late answer is pending.
  const changing = changeSite(services, new Lifetime(), 2)
  expect(awaited.value).toBe(1)
  await changing
  expect(awaited.value).toBe(0)
})

test('a role is asked for until it is saved, and never because nobody has answered', async () => {
  const { answers, backend, opened, services } = await startSignedIn()
  const { buildingRoles, buildings } = services
  await buildings.set(2)
  // askForRole lets a failure of lacksRole through, so it is caught here.
  const ask = () => askForRole(services, new Lifetime()).catch(() => false)
  backend.faults.set('/building/getBuildingRole', { kind: 'offline' })
  await ask()
  expect(opened).toEqual([])
  backend.faults.clear()

  backend.faults.set('/building/setBuildingRole', { kind: 'offline' })
  answers.push(21)
  await ask()
  // The sheet opened and 21 was chosen, but saving failed. The role stays -1, which is why the
  // next call opens the sheet again.
  expect([opened.length, buildingRoles.getCurrentBuildingRoleId()]).toEqual([1, -1])
  backend.faults.clear()
  answers.push(21)
  await ask()
  expect([opened.length, buildingRoles.getCurrentBuildingRoleId()]).toEqual([2, 21])
  await ask()
  // With the role saved, lacksRole ends the call before a third sheet.
  expect(opened).toHaveLength(2)
})

test('nobody is taken to a site because an answer got lost, or by a place that isn’t theirs', async () => {
  const { backend, services } = await startSignedIn('session-of-tom', startBackend())
  const nearby = vi.spyOn(services.buildingSearch, 'getNearby')
  backend.faults.set('/building/getLastBuilding', { kind: 'offline' })
  await findSite(services, new Lifetime())
  backend.faults.clear()
  // The first run stops at the lost answer. This one gets an answer but no site, and still never
  // calls getNearby, because siteNearby stops without a usable place.
  await findSite(services, new Lifetime())
  expect([nearby.mock.calls, services.buildings.getBuildingId()]).toEqual([[], null])
})

test('a guest is led on from a site that no longer admits any', async () => {
  const { backend, services } = await startSignedIn()
  const { buildings, navigation, session } = services
  session.state.anonymousLogin = true
  backend.site.buildings.find(({ id }) => id === 1)!.hideGuestLogin = true
  await buildings.refresh()
  // Only setTimeout is faked, so the guest's pause of 1000 milliseconds can be skipped.
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  await findSite(services, new Lifetime())
  await vi.advanceTimersByTimeAsync(1_000)
  vi.useRealTimers()
  expect(navigation.current?.name).toBe('app.building-check-in-guest')
  // findSite doesn't wait for unset to finish, so the site may go a little later.
  await vi.waitFor(() => expect(buildings.getBuildingId()).not.toBe(1))
})
