/*
 * Runs the controller of the favourites screen against a test backend and a signed-in phone, with
 * the clock held still. `openFavourites` changes the backend's records first, then starts the
 * phone, lets the lists arrive and opens the screen as marked hearts or as a search. The tests
 * read `dishes`, `stores` and `orders` from the controller, and take what people were told from
 * `said`. Time moves only through `passTime`, so a call that waits for a late answer has to run
 * alongside it.
 */
import { afterEach, beforeEach, expect, it, test, vi } from 'vitest'
import { baskets, savedBaskets } from '../../backend/site/baskets'
import { favourites, markFavourites } from '../../backend/site/favourites'
import { itemNamed } from '../../backend/site/offers'
import type { StoreRecord } from '../../backend/site/stores'
import { startBackend, type TestBackend } from '../../testing/backend'
import { passTime } from '../../testing/clock'
import { startSignedIn } from '../../testing/phone'
import { at, daily } from '../../testing/times'
import { visit } from '../../testing/visit'
import { NoAnswer } from '../foundation/http/reply'
import { getDateString } from '../foundation/values/time'
import { takeUpBasket } from '../ordering/cart/takeUpBasket'
import { FavouritesCtrl } from './FavouritesCtrl'

// Half past eleven lies just after the cut-off hour of 11 that the first test gives to outlet 13.
beforeEach(() => void vi.useFakeTimers({ now: at('11:30') }))
afterEach(() => void vi.useRealTimers())

/**
 * With `search` left empty the screen shows what is marked with a heart.
 */
interface Visitor {
  search?: string
  /**
   * Fields laid over the backend's records, by the id of the store.
   */
  stores?: Record<number, Partial<StoreRecord>>
  /** Left on the phone. */
  basket?: string
  /**
   * Runs after the changes to `stores` and before the phone starts, so the first requests already
   * meet what it has changed.
   */
  prepare?: (backend: TestBackend) => void
}

/**
 * The order matters: the backend's records are complete before the phone signs in, and the saved
 * basket lies in storage before the controller is made.
 */
async function openFavourites({ basket, prepare, search = '', stores = {} }: Visitor = {}) {
  const backend = startBackend()
  const { site } = backend
  markFavourites(site, favourites.Maya!)
  for (const store of site.stores) Object.assign(store, stores[store.id])
  prepare?.(backend)
  const phone = await startSignedIn('session-of-maya', backend)
  const { services } = phone
  const { buildings, nutrition, orders, stores: known } = services
  const asked = [known.list(), buildings.list(), orders.fetchFavouriteOrder(), orders.lastTenOrders()]
  // A list that fails is let through, so the screen can also be opened without it.
  await Promise.allSettled([...asked, nutrition.dietaryLabels(), services.texts.start()])
  if (basket) await services.storage.setCustomData('savedCartObjects', savedBaskets(site, baskets[basket]!))
  // Half a second passes before the controller is handed over, since its dishes come from answers
  // and pauses that wait for the clock.
  const open = async () => {
    const params = search ? { searchString: search } : {}
    const ctrl = new FavouritesCtrl(services, await visit(services, 'app.favourites', params))
    await passTime(500)
    return ctrl
  }
  const ctrl = await open()
  // `names` and `dish` look at the controller anew with each call, so they follow cards that come
  // and go.
  const names = () => ctrl.dishes.map(({ item }) => item.name)
  const dish = (name: string) => ctrl.dishes.find(({ item }) => item.name === name)!
  return { ...phone, ctrl, dish, names, open }
}

// With 0 days in advance the outlet has no day left at 11:30, so `offers` refuses its dishes. With
// 3 its first day is the next one, 5 January, while the other outlets stay on the 4th.
test.each([
  [0, []],
  [3, ['Harbour burger']],
])('after the cut-off, with %i days in advance, there is %j', async (orderDaysInAdvance, dishes) => {
  const cutOff = { dailyOrderCutOffHour: 11, maxOrderDaysInAdvance: 0, orderDaysInAdvance }
  const { ctrl, names } = await openFavourites({ stores: { 13: cutOff } })
  expect(names().filter((name) => name.startsWith('Harbour'))).toEqual(dishes)
  for (const { outlet } of ctrl.dishes)
    expect(getDateString(outlet.days.date)).toBe(outlet.store.id === 13 ? '2027-01-05' : '2027-01-04')
})

test('a dish goes when its hours are over, though its outlet stays open', async () => {
  const { names } = await openFavourites({
    prepare({ site }) {
      // One minute before the dish's hours end; the minute that passes below carries the clock
      // over 14:00.
      vi.setSystemTime(at('13:59'))
      Object.assign(itemNamed(site.menus, 11, 'Turkey club'), { openingPeriods: daily('11:00-14:00') })
    },
  })
  expect(names()).toContain('Turkey club')
  await passTime(60_000)
  expect(names()).not.toContain('Turkey club')
  expect(names()).toContain('Garden bowl')
})

it('shows dishes of several outlets, sold out or only to scan, but none of another day', async () => {
  const { ctrl, dish, names, said } = await openFavourites()
  // The first entry of each group isn't a dish name and is skipped.
  const marked = favourites.Maya!.dishes.flatMap(([, ...dishes]) => dishes)
  // The order counts too: the cards stand as the dishes were marked.
  expect(names()).toEqual(marked.filter((name) => name !== 'Beer-battered haddock'))
  const cupcake = dish('Raspberry cupcake')
  expect(cupcake.outlet.cards.of(cupcake.item).scanned).toBe(true)
  await ctrl.taps.open(dish('Soup of the day'))
  expect(said()).toEqual([expect.stringContaining('Soup of the day')])
  // Of two equal orders one shows, and so does one that has lost a dish.
  expect(ctrl.orders.cards.map(({ name, more }) => `${name} ${more}`)).toEqual([
    'Falafel wrap 1',
    'Turkey club 1',
    'Garden bowl 0',
  ])
})

// The saved basket belongs to outlet 12 and isn't in the cart yet: `open` takes it up only because
// the cart has no lines.
it('lets the first dish join the outlet’s open basket, and no dish of another outlet', async () => {
  const { answers, ctrl, dish, said, services } = await openFavourites({ basket: 'coffee' })
  const { cart } = services
  // People are asked first, since there may be nuts in it.
  answers.push('Yes')
  // Not awaited here, because the clock must move before it can finish.
  const chosen = ctrl.taps.open(dish('Butter croissant'), true)
  expect(cart.state.lines).toHaveLength(0)
  await Promise.all([chosen, passTime(1_000)])
  // The count covers the dishes of the saved basket as well as the croissant.
  expect(ctrl.cart.count).toBe(13)
  // `said` also empties what it returns, so the next check sees new messages alone.
  expect(said()).toHaveLength(1)
  // Needs no `passTime`: another outlet's dish is turned away before anything is fetched.
  await ctrl.taps.open(dish('Garden bowl'), true)
  expect(said()).toEqual(['Store does not match with existing item in cart'])
  expect(cart.state.storeId).toBe(12)
})

it('takes the card away with its heart, but not before the backend knows', async () => {
  const { backend, ctrl, dish, names } = await openFavourites()
  await Promise.all([ctrl.mark(dish('Garden bowl').item), passTime(500)])
  expect(names()[0]).toBe('Turkey club')
  backend.faults.set('/customer/updateMenuItemFavourite', { kind: 'offline' })
  // The expectation is attached before time passes, or the rejection would come while nobody
  // handles it.
  const lost = expect(ctrl.mark(dish('Turkey club').item)).rejects.toThrow(NoAnswer)
  await Promise.all([lost, passTime(500)])
  // The request failed, so the dish keeps its heart and its card.
  expect(names()[0]).toBe('Turkey club')
})

it('finds by name, cuisine and outlet, and opens where it has found something', async () => {
  const ramen = await openFavourites({ search: 'ramen' })
  expect([ramen.ctrl.title, ramen.ctrl.section, ramen.ctrl.stores.map(({ name }) => name)]).toEqual([
    'Search - ramen',
    'items',
    ['Noodle Bar'],
  ])
  expect(ramen.names()[0]).toBe('Tonkotsu ramen')
  // The dish's name doesn't contain the word; its cuisine does.
  const curries = await openFavourites({ search: 'curry' })
  const { item, outlet } = curries.dish('Smoky aubergine bowl')
  // A search on the outlet's own menu looks at choices, not at cuisines.
  expect(curries.services.offers.searchTest('curry', outlet.store.id)(item)).toBe(false)
  // `SiteSearch` keeps an outlet whose own name fits even where none of its dishes do.
  const grill = await openFavourites({
    search: 'harbour grill',
    stores: { 13: { maxOrderDaysInAdvance: 0 } },
  })
  expect([grill.ctrl.section, grill.ctrl.stores.map(({ name }) => name)]).toEqual([
    'stores',
    ['Harbour Grill'],
  ])
  // Where no view has anything, the screen stays on the first one.
  const nothing = await openFavourites({ search: 'zeppelin' })
  expect([nothing.ctrl.section, nothing.ctrl.phase, nothing.ctrl.nothing]).toEqual([
    'items',
    'nothing',
    'NO_RESULTS',
  ])
})

// The last column counts the alerts: one basket is led on to suggestions without any, the other
// stays where it is and gets one.
test.each([
  ['desk', 'app.suggested-items', 0],
  ['grill', 'app.favourites', 1],
])('from the %s basket, below the minimum, people come to %s', async (basket, place, alerts) => {
  const { storeId } = baskets[basket]!
  const minimum = { minimumOrderAmount: 100_000 }
  const { ctrl, said, services } = await openFavourites({ basket, stores: { [storeId]: minimum } })
  await Promise.all([takeUpBasket(services, storeId, 'present'), passTime(500)])
  // Drops what was said while the basket was taken up, so that only `proceed` is counted.
  said()
  await ctrl.cart.proceed()
  expect([services.navigation.current?.name, said().length]).toEqual([place, alerts])
})
