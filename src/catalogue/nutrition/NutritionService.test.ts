/*
 * Tests the allergen lists, which are kept for each store, and the label lists, which all stores
 * share. Each test starts a phone against a simulated backend, then changes or breaks the backend
 * to see which answers come from memory, from disk or from a new request. Some effects run on
 * without being awaited by the service, so the tests wait or poll for them.
 */
import { describe, expect, it } from 'vitest'
import { allergenIds } from '../../../backend/site/menus/allergens'
import { settled } from '../../../testing/clock'
import { startPhone, startSignedIn } from '../../../testing/phone'

const names = (list: readonly { name: string }[]) => list.map((entry) => entry.name)

describe('allergens', () => {
  it('are asked for once a store, and never hide those of another one', async () => {
    const { services, backend, http } = await startSignedIn()
    const { nutrition } = services
    expect(nutrition.declaredAllergens(1)).toBeNull()
    const all = await nutrition.allergens(1)
    const asked = http.sent.length
    expect(await nutrition.allergens(1)).toEqual(all)
    // An unchanged count of requests proves that the second answer came from memory.
    expect(http.sent).toHaveLength(asked)

    // From here on the backend knows one allergen only, so the lists of stores 1 and 2 differ.
    backend.site.nutrition.allergens = backend.site.nutrition.allergens.slice(0, 1)
    await nutrition.allergens(2)
    // Called without a store, allergens() gives the list fetched last, that of store 2.
    expect([nutrition.getAllergens(1), nutrition.getAllergens(2), await nutrition.allergens()]).toEqual([
      all,
      all.slice(0, 1),
      all.slice(0, 1),
    ])
    // Store 2 doesn't have this one. It is found because the index joins the lists of all loaded
    // stores.
    expect(nutrition.getAllergen(all.at(-1)!.id)).toEqual(all.at(-1))
  })

  it('stay as they were when the backend refuses', async () => {
    const { services, backend } = await startSignedIn()
    const all = await services.nutrition.fetchAllergens(1)
    backend.faults.set('/nutrition/allergensV2', { kind: 'refused', status: 500 })
    await expect(services.nutrition.fetchAllergens(1)).rejects.toEqual({})
    expect(services.nutrition.getAllergens(1)).toEqual(all)
  })

  it('are known by their kinds when the next start has no network', async () => {
    const { backend, services, disk } = await startSignedIn()
    await services.nutrition.prepareAllergens(11)
    // Loading doesn't wait until the allergens are kept, so this lets that finish before another
    // phone starts from the same disk.
    await settled()
    backend.faults.set('*', { kind: 'offline' })
    const { nutrition } = (await startPhone(backend, disk)).services
    await expect(nutrition.prepareAllergens(11)).rejects.toThrow('Nobody answered')
    // The kept list is read in the background while the request fails, so the parent may turn up
    // only after the rejection.
    await expect
      .poll(() => nutrition.getAllergen(allergenIds.almonds)?.parentAllergenId)
      .toBe(allergenIds.nuts)
  })

  it('that harm the customer are saved, and read again with the customer', async () => {
    const { services } = await startSignedIn()
    await services.nutrition.allergenPreference(7, true)
    await expect
      .poll(() => services.customer.load()!.allergies)
      .toContainEqual({ allergenId: 7, allergic: true })
  })
})

describe('labels', () => {
  it('come with pictures, in the language of the moment', async () => {
    const { services } = await startSignedIn()
    const { nutrition, texts } = services
    await Promise.all([nutrition.dietaryLabels(), nutrition.cuisineLabels(), nutrition.additives()])
    // The lists are loaded already. Their names are computed from the received entries and the
    // active language, so they follow the change.
    await texts.changeLanguage('fr')
    expect(nutrition.getDietaryLabels()[0]).toMatchObject({
      name: 'Végétarien',
      imageFilename: '/img/dietary-label/vegetarian.png',
    })
    expect(nutrition.getCuisineLabels()[4]).toMatchObject({
      name: 'Nouilles',
      imageFilePath: expect.stringMatching(/\/images\/cuisines\/noodles\.png$/),
    })
    expect(nutrition.getAdditive(1)!.name).toBe('Conservateurs')
  })

  it('are asked for again while there are none', async () => {
    const { services, backend } = await startSignedIn()
    backend.faults.set('/nutrition/additives', { kind: 'refused', status: 500 })
    // A refusal doesn't reject here: the list known so far is returned, which is still empty.
    expect(await services.nutrition.additives()).toEqual([])
    backend.faults.clear()
    // An empty list doesn't count as loaded, so the same call asks again.
    expect(names(await services.nutrition.additives())).toEqual(['Preservatives'])
  })
})
