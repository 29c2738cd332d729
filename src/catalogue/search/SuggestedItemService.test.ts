/*
 * Follows suggestions from the check whether an item can be had, through the card that is kept, to
 * the list shown beside a cart. Both tests share a start that loads the data first, because the
 * suggestion service reads menus and stores without waiting for them.
 */
import { expect, it } from 'vitest'
import { startSignedIn } from '../../../testing/phone'

const store = 11

async function start() {
  const phone = await startSignedIn()
  const { menus, nutrition, stores } = phone.services
  await Promise.all([
    stores.list(),
    menus.download(store),
    nutrition.allergens(store),
    nutrition.dietaryLabels(),
  ])
  const items = menus
    .getStoreMenu(store)
    .flatMap(({ menuSubcategories }) => menuSubcategories.flatMap(({ menuItems }) => menuItems))
  const named = (name: string) => items.find((item) => item.name === name)!
  return { ...phone, named, place: stores.getStore(store)!, suggested: phone.services.suggestedItems }
}

it('suggests an item once, as its card shows it, until it is in the cart', async () => {
  const { named, place, suggested } = await start()
  const brownie = named('Almond brownie')
  // The second call gives true as well: the answer says that the item can be had, not that the
  // list grew.
  expect([1, 2].map(() => suggested.addIfAvailable(brownie, place))).toEqual([true, true])
  suggested.addIfAvailable(named('Orchard apple'), place)
  expect(suggested.retrieve([])).toMatchObject([
    {
      id: brownie.id,
      displayPrice: brownie.menuItemLevels[0]!.price,
      displayAllergensOnStore: [{ name: 'Eggs' }, { name: 'Milk' }, { name: 'Nuts (Almonds)' }],
    },
    { name: 'Orchard apple', displayDietaryImages: [{ id: 1 }, { id: 2 }] },
  ])
  // Ids in the cart are left out only of this answer; the brownie stays in the list behind it.
  expect(suggested.retrieve([brownie.id]).map(({ name }) => name)).toEqual(['Orchard apple'])
  suggested.removeItem(brownie)
  // A removed id is remembered, so adding the brownie again changes nothing and the apple alone is
  // left.
  suggested.addIfAvailable(brownie, place)
  expect(suggested.retrieve([])).toHaveLength(1)
  suggested.clear()
  expect(suggested.retrieve([])).toEqual([])
})

it('suggests nothing that can’t be had alone, or not at that time', async () => {
  const { backend, named, place, services, suggested } = await start()
  const apple = named('Orchard apple')
  const tomorrow = new Date(Date.now() + 24 * 60 * 60 * 1000)
  const never = { ...apple, openingPeriods: [], openHour: 9, closeHour: 9 }
  expect(
    [apple, never, null, { ...apple, id: 0 }].map((item) => suggested.isAvailable(item, place, tomorrow)),
  ).toEqual([true, false, false, false])
  backend.site.mealDeals.get(store)![0]!.hideItemsFromMenu = true
  await services.promotions.mealDealsAsMenuItems(store)
  // Once the meal deal hides its items, the apple is refused in its store, yet accepted when no
  // store is given.
  expect(suggested.addIfAvailable(apple, place)).toBe(false)
  expect(suggested.addIfAvailable(apple, null)).toBe(true)
})
