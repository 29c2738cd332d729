/*
 * Exercises the store directory against a simulated backend: loading and filtering, opening state,
 * favourites and sorting. The getters read what earlier calls have filed, so each test awaits the
 * list or the favourites before it asks for them.
 */
import { describe, expect, it } from 'vitest'
import { startSignedIn } from '../../../testing/phone'

describe('the stores that people see', () => {
  it('are the live ones of their building', async () => {
    const { services, backend } = await startSignedIn()
    // Only a live value of exactly true counts, so this store is missing below although the list
    // still returns nine.
    backend.site.stores[0]!.live = 1
    expect(await services.stores.list()).toHaveLength(9)
    const seen = () => services.stores.getStores().map((store) => store.id)
    expect(seen()).toEqual([12, 13, 14, 15, 17])
    // With building 0 the filter falls away, and 21, 22 and 31 join the five.
    services.customer.setBuilding(0)
    expect(seen()).toEqual([12, 13, 14, 15, 17, 21, 22, 31])
    expect(services.stores.getStore('31')?.isGermanyStore).toBe(true)
    expect(services.stores.getStore(99)).toBeUndefined()
  })

  it('keep one entry each, with the latest settings', async () => {
    const { services, backend } = await startSignedIn()
    await services.stores.list()
    backend.site.stores[1]!.name = 'Corner Coffee and Cake'
    expect(await services.stores.retrieveStore(12)).toMatchObject({
      name: 'Corner Coffee and Cake',
      meetingRooms: [],
    })
    // A store that is filed again replaces its entry under the same id and keeps its place, here
    // the second.
    expect(services.stores.getStores().map((store) => store.name)).toEqual([
      'Green Kitchen',
      'Corner Coffee and Cake',
      'Harbour Grill',
      'Noodle Bar',
      'The Pantry',
      'Fourth-floor fridge',
    ])
  })

  it('come from the phone when nobody answers', async () => {
    const { services, backend } = await startSignedIn()
    backend.faults.set('/store/listV2', { kind: 'refused', status: 500 })
    // Nothing has been stored yet, so the refusal surfaces as an error instead of an empty list.
    // After one good answer, the stored copy serves even offline.
    await expect(services.stores.list()).rejects.toThrow('Nobody answered')
    backend.faults.clear()
    const stores = await services.stores.list()
    backend.faults.set('*', { kind: 'offline' })
    expect(await services.stores.list()).toEqual(stores)
  })
})

it('tells which stores are open, and when the others open again', async () => {
  const { stores } = (await startSignedIn()).services
  await stores.list()
  const [kitchen, , , noodles] = stores.getStores().map((store) => {
    return stores.storeOpenDetails(stores.getOpeningHoursStructure(store), store.buildingId)
  })
  expect(kitchen).toEqual({ isOpen: true, reOpenTime: '' })
  // Names of weekdays all end in "day", so the pattern holds whenever the test runs.
  expect(noodles).toEqual({ isOpen: false, reOpenTime: expect.stringMatching(/day 11:00am$/) })
})

describe('favourite stores', () => {
  it('are marked and unmarked, and only when the backend agrees', async () => {
    const { services, backend } = await startSignedIn()
    const { stores } = services
    expect(await stores.getFavourites()).toEqual([11])
    await stores.updateFavourite({ id: 12 })
    await stores.updateFavourite({ id: 11 })
    expect(backend.site.accounts[0]!.favouriteStores).toEqual([12])
    // Each update turns the mark round: 12 gains it and 11 loses it. A store without an id matches
    // nothing.
    expect([11, 12, undefined].map((id) => stores.isStoreFavourite({ id }))).toEqual([false, true, false])

    backend.faults.set('/store/updateFavourite', { kind: 'refused', status: 500 })
    await expect(stores.updateFavourite({ id: 12 })).rejects.toBeTruthy()
    // The list changes only after the reply, so a refused update leaves the mark of 12 as it was.
    expect(stores.isStoreFavourite({ id: 12 })).toBe(true)
  })

  it('go before others of a list, after the question who is open', async () => {
    const { stores } = (await startSignedIn()).services
    // Loads 11 as a favourite first; the update then adds 12 to it instead of starting from an
    // empty list.
    await stores.getFavourites()
    await stores.updateFavourite({ id: 12 })
    const list = [
      { id: 1, isStoreOpen: true, rating: 5, ordinality: 2, latitude: 0, longitude: 0 },
      { id: 11, isStoreOpen: true, rating: '3.0', ordinality: 1, latitude: 0, longitude: 2 },
      { id: 12, isStoreOpen: true, rating: 4.5, ordinality: 3, latitude: 0, longitude: 1 },
      { id: 2, isStoreOpen: false, rating: 5, ordinality: 0, latitude: 0, longitude: 0 },
      { id: 3, isStoreOpen: true, rating: 5, ordinality: 1, latitude: 0, longitude: 0 },
    ]
    const ids = (sorted: { id: number }[]) => sorted.map(({ id }) => id)
    // The favourites lead by rating, 4.5 before "3.0", which is text. Stores 3 and 1 tie at 5, and
    // the lower ordinality goes first. Store 2 is closed and comes last despite its 5.
    expect(ids(stores.sortByRating(list))).toEqual([12, 11, 3, 1, 2])
    expect(ids(stores.sortByOrdinality(list))).toEqual([11, 12, 3, 1, 2])
    const byDistance = stores.sortByDistance(list, 0, 0)
    expect(ids(byDistance)).toEqual([12, 11, 3, 1, 2])
    // One degree of longitude on the equator, with an earth radius of 6,371 km: 6,371,000 × π /
    // 180 ≈ 111,194.9 metres.
    expect(byDistance[0]!.distanceInMeters).toBeCloseTo(111_194.9, 0)
  })
})
