/*
 * These tests ask a MenuView on a signed-in phone with a simulated backend what it shows. The
 * helper stops the clock at noon, lets a test change the backend's site, then loads what the view
 * reads and builds the view around a reactive question. A test assigns fields of that question, or
 * changes services, and reads the view again; the computed steps follow without a reload. Changes
 * to the site count only if they come before the downloads or are fetched again.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { shallowReactive } from 'vue'
import { itemNamed } from '../../../backend/site/offers'
import { startSignedIn } from '../../../testing/phone'
import { at } from '../../../testing/times'
import { personAt } from '../../../testing/people'
import { NO_COLLECTION_POINT } from '../records/store'
import { VIRTUAL_SUBCATEGORY } from './displayMenu'
import { MenuView, type MenuQuestion } from './MenuView'

const KITCHEN = 11
const CANTEEN = 31
/**
 * Saved filters take allergen ids as strings, while dietary labels carry numbers.
 */
const MILK = '7'
const VEGAN = 2

// Runs after a failed test too, so the stopped clock can't leak into the next one.
afterEach(() => void vi.useRealTimers())

async function open(token: string, storeId: number, prepare?: (site: Phone['backend']['site']) => void) {
  // Only Date is replaced: timeouts still run, so awaited work that uses them can finish. It comes
  // before the sign-in so that both see the same noon.
  vi.useFakeTimers({ toFake: ['Date'], now: at('12:00') })
  const phone = await startSignedIn(token)
  prepare?.(phone.backend.site)
  const { menus, nutrition, promotions, search, stores } = phone.services
  // The view computes synchronously from what the services hold, so all of this must have arrived
  // before its first read.
  await Promise.all([
    stores.list(),
    menus.download(storeId),
    nutrition.allergens(storeId),
    promotions.mealDealsAsMenuItems(storeId),
    search.prepare(),
  ])
  // Shallow: assigning a field updates the view, changing something inside its value doesn't. The
  // cast lifts `readonly` so that tests may assign.
  const question = shallowReactive({
    store: stores.getStore(storeId)!,
    orderType: 7,
    meetingRoomId: NO_COLLECTION_POINT,
    now: new Date(),
    date: null as Date | null,
    search: '',
    scanned: null,
    isUsedUp: () => false,
  }) as { -readonly [Field in keyof MenuQuestion]: MenuQuestion[Field] }
  const view = new MenuView(phone.services, question)
  // A dish may stand in several parts, such as Popular and its own; the set keeps its first place.
  // It is a function so that each call reads the current view.
  const dishes = () => [...new Set(view.parts.flatMap(({ menuItems }) => menuItems.map((item) => item.name)))]
  return { ...phone, question, view, dishes }
}

type Phone = Awaited<ReturnType<typeof startSignedIn>>

it('shows what the kitchen serves on the chosen day', async () => {
  const { question, view, dishes } = await open('session-of-elodie', CANTEEN, (site) => {
    site.stores.find(({ id }) => id === CANTEEN)!.maxOrderDaysInAdvance = 7
  })
  // Today counts as well: 7 days in advance make 8. With no date chosen, the view takes the first
  // of them, at midnight.
  expect(view.days).toHaveLength(8)
  expect(view.date).toEqual(at('0:00'))
  const special = ['Matjes nach Hausfrauenart', 'Köttbullar', 'Kaiserschmarrn']
  // Eight o'clock still finds the day, since the view compares days and not times. Results come in
  // the order of `special`, not of the menu.
  const servedOn = (date: Date) => {
    question.date = date
    return special.filter((name) => dishes().includes(name))
  }
  expect(servedOn(at('8:00', 'Tue'))).toEqual(['Köttbullar'])
  expect(servedOn(at('8:00', 'Fri'))).toEqual(['Matjes nach Hausfrauenart', 'Köttbullar'])
  expect(servedOn(at('8:00', 'Mon', 1))).toEqual(['Kaiserschmarrn'])
})

it('leaves what filters, allergies and search let through, and changes no menu', async () => {
  const { backend, dishes, question, services, view } = await open('session-of-maya', KITCHEN)
  const { customer, items, menuFilters, menus } = services
  const everything = dishes()
  // A deep copy, as the menu is shared: a mere reference would change along with it and the last
  // comparison would prove nothing.
  const before = structuredClone(menus.getStoreMenu(KITCHEN))
  expect(everything).toContain('Almond brownie')

  // One letter is missing on purpose: the search forgives it.
  question.search = 'chedar'
  expect(dishes()).toEqual(['Cheddar and chutney'])
  // Any drink can be had in a deal with the sandwich that somebody has searched for.
  const { id: juice } = itemNamed(backend.site.menus, KITCHEN, 'Apple and ginger juice')
  expect(view.dishInDeal(juice)).toMatchObject({ id: juice })
  question.search = 'halloumi'
  // No name here contains the word; the Garden bowl, for one, has Halloumi among its extras.
  expect(dishes()).toEqual(['Garden bowl', 'Smoky aubergine bowl', 'Miso salmon bowl'])
  question.search = 'xyz'
  // `unfiltered` stems from the step before search and filters, so it keeps its categories when
  // nothing matches.
  expect([view.categories.length, view.unfiltered.length > 0]).toEqual([0, true])
  question.search = ''

  await menuFilters.save({ allergens: [MILK] })
  expect(dishes()).not.toContain('Cheddar and chutney')
  // The bowl stays on the menu despite the milk filter: only the extra with milk becomes inactive.
  const bowl = view.parts.flatMap(({ menuItems }) => menuItems).find(({ name }) => name === 'Garden bowl')!
  const { choices } = items.setupMenuItemData(bowl, KITCHEN)
  const extras = choices.find(({ isSingle }) => !isSingle)!.modifiers
  expect(extras.filter(({ isActive }) => !isActive).map(({ name }) => name)).toEqual(['Halloumi'])

  // Clears the filter first, so that whatever is missing afterwards is due to the customer's
  // setting alone.
  await menuFilters.save({ allergens: [] })
  personAt(backend.site, 'Maya').customer.displayAllergenControl = false
  await customer.retrieve()
  expect(everything.filter((name) => !dishes().includes(name))).toEqual(['Almond brownie', 'Oat cookie'])
  expect(menus.getStoreMenu(KITCHEN)).toEqual(before)
})

it('finds by a label only what deserves it', async () => {
  const [vegan, meat] = ['Smoky aubergine bowl', 'Turkey club']
  const { dishes, question, services } = await open('session-of-maya', KITCHEN, ({ menus }) => {
    const label = (dish: string, type: number) => {
      // Every size gets the label, so the two dishes differ only in its type.
      for (const level of itemNamed(menus, KITCHEN, dish).menuItemLevels)
        level.dietaryLabels = [{ id: VEGAN, type }]
    }
    label(vegan, 1)
    label(meat, 0)
  })
  // The helper doesn't load the labels, and the search for one needs them.
  await services.nutrition.dietaryLabels()
  question.search = 'vegan'
  expect([vegan, meat].filter((dish) => dishes().includes(dish))).toEqual([vegan])
})

it('offers among the drinks only drinks to buy again', async () => {
  const { backend, services, view } = await open('session-of-maya', KITCHEN)
  const had = ['Garden bowl', 'Cloudy lemonade'].map((name) => itemNamed(backend.site.menus, KITCHEN, name))
  services.menus.setFavouriteMenuItemLevelIds(had.map(({ menuItemLevels }) => menuItemLevels[0]!.id))
  // Read from the categories, because each keeps a part of its own for familiar dishes: one for
  // the food, one for the drinks.
  const familiar = view.categories.map(({ menuSubcategories }) =>
    menuSubcategories
      .find(({ id }) => id === VIRTUAL_SUBCATEGORY.buyAgain)
      ?.menuItems.map(({ name }) => name),
  )
  expect(familiar).toEqual([['Garden bowl'], ['Cloudy lemonade']])
})

it('lists each deal like a part of the menu where the store wants it', async () => {
  const { view } = await open('session-of-maya', KITCHEN, ({ stores }) => {
    stores.find(({ id }) => id === KITCHEN)!.separateMealDealSubcategories = true
  })
  const [lunch] = view.parts.filter(({ mealDeal }) => mealDeal)
  expect(lunch).toMatchObject({
    name: 'Lunch for 7.50',
    mealDeals: [{ name: 'Lunch for 7.50' }],
    menuItems: [],
  })
  expect(lunch!.imageFilePath).toContain('/meal-deals/')
})

it('lists the dishes of a deal that only gathers them, under the names of its groups', async () => {
  const { view } = await open('session-of-maya', KITCHEN, ({ mealDeals, stores }) => {
    stores.find(({ id }) => id === KITCHEN)!.separateMealDealSubcategories = true
    // Works together with the store's setting above: without that, deals don't become parts at
    // all.
    mealDeals.get(KITCHEN)![0]!.subsubcategories = true
  })
  const lunch = view.parts.find(({ mealDeal }) => mealDeal)!
  const groups = view.groupsOf(lunch).map(({ name, menuItems }) => [name, menuItems.length])
  expect(groups).toEqual([
    ['Sandwich', 3],
    ['Drink', 2],
    ['Something sweet', 2],
  ])
})

it('shows what was scanned in place of the menu, as far as it is served', async () => {
  const { dishes, question, services, view } = await open('session-of-maya', KITCHEN)
  // The filter keeps the menu's order, whatever the order of the names in the array: Popular has
  // to come before Bowls. Both are read now, as a scan replaces the whole menu.
  const [popular, bowls] = view.parts.filter(({ name }) => ['Popular', 'Bowls'].includes(name))
  const [scanned, other] = [popular!.menuItems[1]!, bowls!.menuItems[0]!]
  // 999 belongs to no dish and is dropped; the other two share one category.
  question.scanned = { menuItemIds: [scanned.id, 999, other.id] }
  expect([view.categories.length, dishes()]).toEqual([1, [scanned.name, other.name]])
  question.scanned = { subcategoryIds: [bowls!.id] }
  expect(dishes()).toEqual(services.menus.getMenuSubcategory(bowls!.id)!.menuItems.map(({ name }) => name))
})
