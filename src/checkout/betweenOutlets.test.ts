import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { baskets, savedBaskets } from '../../backend/site/baskets'
import type { StoreRecord } from '../../backend/site/stores'
import { startBackend } from '../../testing/backend'
import { passTime } from '../../testing/clock'
import { startPhone, startSignedIn } from '../../testing/phone'
import { at } from '../../testing/times'
import { visit } from '../../testing/visit'
import { BasketCtrl } from '../basket/BasketCtrl'
import { dayAt } from '../foundation/values/days'
import { getDateString, isSameDay } from '../foundation/values/time'
import { IncompleteBasketsCtrl } from '../latestOrder/baskets/IncompleteBasketsCtrl'
import { scriptedStore } from '../platform/scripted/store'
import { StoreCtrl } from '../store/StoreCtrl'
import { CheckoutCtrl } from './CheckoutCtrl'

const KITCHEN = 11
const COFFEE = 12
/** By then a screen has asked for all that it wants to know. */
const QUIET = 500

beforeEach(() => void vi.useFakeTimers({ now: at('10:03') }))
afterEach(() => void vi.useRealTimers())

type Phone = Pick<Awaited<ReturnType<typeof startPhone>>, 'answers' | 'services'>

/** Opens one screen after the other, as people do. */
const screensOf = ({ services }: Phone) => ({
  async menu(storeId: number) {
    const ctrl = new StoreCtrl(services, await visit(services, 'app.store', { storeId }))
    await passTime(QUIET)
    return ctrl
  },
  async basket(storeId: number) {
    const ctrl = new BasketCtrl(services, await visit(services, 'app.store-basket', { storeId }))
    await passTime(QUIET)
    return ctrl
  },
  async checkout(storeId: number) {
    const ctrl = new CheckoutCtrl(services, await visit(services, 'app.store-checkout', { storeId }))
    await passTime(QUIET)
    return ctrl
  },
})

/** Maya has a basket at the Green Kitchen and one at Corner Coffee. */
async function atTwoOutlets(kitchen: Partial<StoreRecord> = {}) {
  const backend = startBackend()
  Object.assign(
    backend.site.stores.find(({ id }) => id === KITCHEN)!,
    kitchen,
  )
  const phone = await startSignedIn('session-of-maya', backend)
  const { buildings, menus, storage, stores } = phone.services
  const kept = ['lunch', 'coffee'].flatMap((name) => savedBaskets(backend.site, baskets[name]!))
  await Promise.all([
    buildings.list(),
    stores.list(),
    menus.download(KITCHEN),
    menus.download(COFFEE),
    storage.setCustomData('savedCartObjects', kept),
  ])
  return { ...phone, open: screensOf(phone) }
}

it('keeps what was said of an order with its basket: between outlets, back and forth, and after a kill', async () => {
  const phone = await atTwoOutlets()
  const { backend, open, services, store } = phone
  const { wishes } = services.cart.state
  const first = await open.basket(KITCHEN)
  first.lines.notes = 'No nuts'
  first.lines.cutlery = true
  first.gifts.tip = 150
  const said = { notes: 'No nuts', cutlery: true, tip: 150 }

  const other = await open.basket(COFFEE)
  expect(services.cart.state.wishes).toMatchObject(wishes)
  other.lines.notes = 'Extra hot'
  await open.checkout(KITCHEN)
  expect(services.cart.state.wishes).toMatchObject(said)
  await open.menu(KITCHEN)
  await open.basket(KITCHEN)
  expect(services.cart.state.wishes).toMatchObject(said)

  const next = await startPhone(backend, scriptedStore(new Map(store.values)))
  next.services.loading.reach('drawn')
  await Promise.all([next.services.customer.retrieve(), next.services.stores.list()])
  const again = screensOf(next)
  await again.basket(COFFEE)
  expect(next.services.cart.state.wishes.notes).toBe('Extra hot')
  await again.basket(KITCHEN)
  expect(next.services.cart.state.wishes).toMatchObject(said)
})

it('suggests to a basket only what goes well with it', async () => {
  const { open, services } = await atTwoOutlets()
  const menu = await open.menu(KITCHEN)
  await menu.cart.proceed()
  await passTime(QUIET)
  const ofKitchen = services.suggestedItems.retrieve([])
  expect(ofKitchen).not.toEqual([])

  const list = new IncompleteBasketsCtrl(services, await visit(services, 'app.incomplete-baskets'))
  await passTime(QUIET)
  await list.viewBasket(list.baskets.find(({ store }) => store.id === COFFEE)!.basket)
  const basket = await open.basket(COFFEE)
  const names = basket.suggestions.items.map(({ name }) => name)
  expect(ofKitchen.filter(({ name }) => names.includes(name))).toEqual([])
})

it.each([false, true])(
  'begins the checkout on the day that was chosen on the menu, and comes back to it; the day is locked: %s',
  async (lockDateSelection) => {
    const { answers, open, services } = await atTwoOutlets({ lockDateSelection })
    const menu = await open.menu(KITCHEN)
    const { lines } = services.cart.state
    const tomorrow = dayAt(new Date(), 1)
    answers.push([getDateString(tomorrow)])
    await menu.days.choose()
    await passTime(QUIET)
    services.cart.addToCart(lockDateSelection ? lines : [])
    await menu.cart.proceed()
    await passTime(QUIET)

    const { time, order } = await open.checkout(KITCHEN)
    const asked = () => new Date(order.time!)
    expect(isSameDay(asked(), tomorrow)).toBe(true)
    expect(time.text).toMatch(/Tue 05 Jan/)
    // The clock moves on, the day doesn't.
    await passTime(600_000)
    expect(isSameDay(asked(), tomorrow)).toBe(true)

    const again = await open.menu(KITCHEN)
    expect(again.days.label).toBe('Tomorrow')
    const next = await open.checkout(KITCHEN)
    expect(isSameDay(new Date(next.order.time!), tomorrow)).toBe(true)
  },
)
