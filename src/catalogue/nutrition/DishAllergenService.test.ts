/*
 * Checks which allergens a dish or a basket line shows, with the services of a signed-in phone and
 * a simulated backend. The first test changes what the store declares and where it is; the second
 * compares menu items with ordered lines.
 */
import { expect, it } from 'vitest'
import { allergenIds } from '../../../backend/site/menus/allergens'
import { startSignedIn } from '../../../testing/phone'

const { eggs, gluten, milk, mustard, sesame } = allergenIds

it('shows only what the store declares, and where it needn’t, no sesame', async () => {
  const { backend, services } = await startSignedIn()
  const { build, dishAllergens, nutrition, stores } = services
  const undeclared = 4711
  const entries = [milk, sesame, undeclared].map((id) => ({ id, contamination: 1 as const }))
  // Computed anew at each call, so the same entries show how the answer follows the state of the
  // services.
  const shown = () => dishAllergens.getAllergensObject(entries, 11).allergensToShow
  expect(shown()).toEqual([milk, sesame, undeclared])
  // Until this list is there, nothing may be left out, so even the undeclared 4711 was shown.
  await nutrition.allergens(11)
  expect(shown()).toEqual([milk, sesame])
  backend.site.stores.find(({ id }) => id === 11)!.country = 'US'
  await stores.list()
  // With the new country and partnerId sesame drops out, though the store's allergens weren't
  // loaded again.
  Object.assign(build, { settings: { ...build.settings, partnerId: 16 } })
  expect(shown()).toEqual([milk])
})

it('shows what a dish brings as it comes, and as it was ordered', async () => {
  const { dishAllergens, menus, modifiers, nutrition, stores } = (await startSignedIn()).services
  await Promise.all([stores.list(), menus.download(11), nutrition.allergens(11)])
  const items = menus
    .getStoreMenu(11)
    .flatMap((category) => category.menuSubcategories.flatMap((part) => part.menuItems))
  const [bowl, club] = ['Garden bowl', 'Turkey club'].map((name) => items.find((item) => item.name === name)!)
  const halloumi = modifiers
    .getModifierClasses(11)
    .flatMap((group) => group.modifiers)
    .find(({ name }) => name === 'Halloumi')!

  expect(dishAllergens.getAllergensToShow(club!).allergensToShow).toEqual([eggs, mustard, gluten])
  // Passing undefined picks the default, the bowl's first size. A default doesn't replace null, so
  // the case without a size calls the service directly below.
  const line = (level = bowl!.menuItemLevels[0], ...chosen: number[]) =>
    dishAllergens.getAllergensToShowCartItem(
      level,
      chosen.map((modifierId) => ({ modifierId })),
    ).allergensToShow
  expect([line(), line(undefined, halloumi.id, 999_999)]).toEqual([[sesame], [sesame, milk]])
  expect(
    dishAllergens.getAllergensToShowCartItem(null, [{ modifierId: halloumi.id }]).allergensToShow,
  ).toEqual([])
})
