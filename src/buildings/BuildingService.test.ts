/*
 * Runs the building and role services against a scripted backend, from loading the list of sites
 * to joining, leaving and choosing a role. Each test signs in afresh, with the customer in
 * building 1. A successful check-in moves the customer and drops both the known role and the wish
 * to stay, so some tests set these first and then check in.
 */
import { describe, expect, it } from 'vitest'
import { startSignedIn } from '../../testing/phone'

describe('the list of buildings', () => {
  it('is asked for once, and again by a refresh', async () => {
    const { services, http } = await startSignedIn()
    const updates: object[] = []
    services.events.on('buildingUpdate', ({ building }) => updates.push(building))
    const asked = http.sent.length
    const list = await services.buildings.list()
    expect(await services.buildings.list()).toBe(list)
    expect(http.sent.length - asked).toBe(1)
    await services.buildings.refresh()
    // Two entries, since list() ran refresh() on an empty state and the explicit refresh emitted
    // once more.
    expect(updates).toMatchObject([{ name: 'Harbour House', timeFormat: 1 }, { id: 1 }])
    expect(services.buildings.getCurrentBuilding().name).toBe('Harbour House')
    // Ids are compared strictly, so the text '1' misses building 1, while codes match as a number
    // or as text.
    expect(services.buildings.getBuildingFromId('1')).toEqual({})
    expect(
      [10417, '10417', 'x', undefined].map((code) => services.buildings.getLocalBuildingByCode(code)),
    ).toEqual([true, true, false, false])
  })

  it('comes from the phone when the backend is out of reach', async () => {
    const { services, backend } = await startSignedIn()
    backend.faults.set('/building/list', { kind: 'refused', status: 500 })
    await expect(services.buildings.refresh()).rejects.toThrow('Nobody answered')
    backend.faults.clear()
    const list = await services.buildings.refresh()
    // The refresh just before has stored the list, which now answers although the backend can't be
    // reached.
    backend.faults.set('*', { kind: 'offline' })
    expect(await services.buildings.refresh()).toEqual(list)
  })
})

describe('checking in', () => {
  it('moves the customer, and forgets what held for the building before', async () => {
    const { services } = await startSignedIn()
    const { buildings, buildingRoles, customer } = services
    await buildings.refresh()
    // Role and wish to stay are set beforehand, so the false values further down can only come
    // from the check-in.
    await buildingRoles.setBuildingRole(2, 22)
    buildings.toggleStayInThisBuilding()
    // The id goes in as text, yet the customer must end up with the number 2, or the strict lookup
    // would find no current building.
    expect(await buildings.set('2')).toMatchObject({ name: 'Mill Lane Campus', hideGuestLogin: false })
    expect(customer.load()!.building).toBe(2)
    expect(buildings.getCurrentBuilding().name).toBe('Mill Lane Campus')
    expect(buildings.confirmedStayInThisBuilding()).toBe(false)
    expect(buildings.getIsNewBuildingCheckIn()).toBe(true)
    expect(buildingRoles.isBuildingRolesLoaded()).toBe(false)
  })

  it('finds the building of a store, by id or by name', async () => {
    const { services, backend } = await startSignedIn()
    const store = backend.site.stores.find(({ buildingIdList }) => buildingIdList[0] === 2)!
    expect(await services.buildings.setByStoreSlug(store.slug)).toMatchObject({
      id: 2,
      storeId: store.id,
    })
    expect(services.buildings.getBuildingId()).toBe(2)
    await services.buildings.set(1)
    await services.buildings.setByStore(store.id)
    expect(services.buildings.getBuildingId()).toBe(2)
  })

  it('changes nothing when it is refused', async () => {
    const { services } = await startSignedIn()
    await expect(services.buildings.set(999)).rejects.toMatchObject({ message: 'No such site' })
    expect(services.buildings.getBuildingId()).toBe(1)
    expect(services.buildings.getIsNewBuildingCheckIn()).toBe(false)
  })

  it('leads back to the building before, or to none', async () => {
    const { services } = await startSignedIn()
    const { buildings } = services
    await buildings.set(2)
    expect(await buildings.unset(2)).toMatchObject({ id: 1 })
    expect(buildings.getBuildingId()).toBe(1)
    await buildings.refresh()
    expect(await buildings.unset(1)).toMatchObject({ id: 3 })
    // A reply without an id means that no building is left: reset() empties the list, so even the
    // right number finds nothing, but the flag for a new check-in stays.
    expect(await buildings.unset(3)).toEqual({})
    expect(buildings.getBuildingFromId(1)).toEqual({})
    expect(buildings.getIsNewBuildingCheckIn()).toBe(true)
  })
})

describe('the role in a building', () => {
  it('is asked for until the customer has chosen one', async () => {
    const { services } = await startSignedIn()
    const { buildingRoles, buildings } = services
    await buildings.set(2)
    expect(await buildingRoles.refreshBuildingRoleList(2)).toMatchObject([
      { name: 'Student' },
      { name: 'Staff' },
    ])
    await expect(buildingRoles.getBuildingRoleId(2)).rejects.toMatchObject({
      message: 'No role in this building yet',
    })
    await buildingRoles.setBuildingRole(2, 22)
    expect(await buildingRoles.getBuildingRoleId(2)).toBe(22)
    // Joining the same building again still forgets the role: the current id falls back to -1, and
    // the next question returns the backend's record instead of the bare number.
    await buildings.set(2)
    expect(buildingRoles.getCurrentBuildingRoleId()).toBe(-1)
    expect(await buildingRoles.getBuildingRoleId(2)).toEqual({ id: 22 })
    await services.texts.changeLanguage('fr')
    expect(buildingRoles.getBuildingRoleList().map((role) => role.name)).toEqual(['Étudiant', 'Personnel'])
  })

  it('is none where a building has no roles', async () => {
    const { buildingRoles } = (await startSignedIn()).services
    // An empty list settles the matter: the role counts as known and is -1, so the next call needs
    // no request.
    await buildingRoles.refreshBuildingRoleList(1)
    expect(await buildingRoles.getBuildingRoleId(1)).toBe(-1)
  })

  it('does not come from a building that the customer has left', async () => {
    const { buildings, buildingRoles } = (await startSignedIn()).services
    await buildingRoles.setBuildingRole(2, 22)
    await buildings.set(2)
    // Left pending, so that forgetRole() replaces the stay while the request is under way. The
    // caller still gets the answer, but it must not be stored.
    const late = buildingRoles.getBuildingRoleId(2)
    buildingRoles.forgetRole()
    await late
    expect(buildingRoles.isBuildingRolesLoaded()).toBe(false)
  })
})
