import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { baskets, savedBaskets } from '../../backend/site/baskets'
import { changeMenu } from '../../backend/site/menus'
import { itemNamed } from '../../backend/site/offers'
import type { StoreRecord } from '../../backend/site/stores'
import { startBackend, type TestBackend } from '../../testing/backend'
import { passTime, settled } from '../../testing/clock'
import { startPhone, startSignedIn } from '../../testing/phone'
import { visit } from '../../testing/visit'
import { personAt } from '../../testing/people'
import type { MenuItem } from '../catalogue/records/menu'
import { ORDER_TYPE } from '../catalogue/records/orderTypes'
import type { GoParams } from '../foundation/navigation/routes'
import { Lifetime } from '../foundation/screens/Lifetime'
import { presentScreen } from '../foundation/screens/screen'
import { pause } from '../platform/pause'
import { FreshMenu } from './menu/FreshMenu'
import PartChooser from './parts/PartChooser.vue'
import { getDateString } from '../foundation/values/time'
import ItemWindow from '../customisation/window/ItemWindow.vue'
import { StoreCtrl } from './StoreCtrl'

const KITCHEN = 11
const CATERING = 53
/** Milliseconds until the screen has asked for all that it wants to know. */
const QUIET = 300

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

interface Visitor {
  storeId?: number
  token?: string
  store?: Partial<StoreRecord>
  params?: Partial<GoParams<'app.store'>>
  /** The name of a basket that the phone keeps. */
  basket?: string
  orderType?: number
  prepare?: (backend: TestBackend) => void
}

async function openMenu(visitor: Visitor = {}) {
  const { storeId = KITCHEN, token = 'session-of-maya', basket, orderType, params } = visitor
  const backend = startBackend()
  Object.assign(backend.site.stores.find(({ id }) => id === storeId) ?? {}, visitor.store)
  visitor.prepare?.(backend)
  const phone = await startSignedIn(token, backend)
  const { services } = phone
  if (orderType !== undefined) services.orderType.setOrderType(orderType)
  await Promise.all([services.stores.list(), services.buildings.list(), services.texts.start()])
  if (basket)
    await services.storage.setCustomData('savedCartObjects', savedBaskets(backend.site, baskets[basket]!))
  const ctrl = new StoreCtrl(services, await visit(services, 'app.store', { storeId, ...params }))
  await passTime(QUIET)
  const { parts, view } = ctrl
  const dishes = () => parts.groups.flatMap(({ menuItems }) => menuItems)
  const dish = (name: string): MenuItem =>
    view.parts.flatMap(({ menuItems }) => menuItems).find((one) => one.name === name)!
  const choose = (name: string) => parts.choose(view.parts.find((part) => part.name === name)!)
  const place = () => services.navigation.current
  return { ...phone, backend, choose, ctrl, dish, dishes, place }
}

it('keeps the part that people look at while the kitchen runs out of something', async () => {
  const { backend, choose, ctrl, dishes } = await openMenu()
  expect(ctrl.parts.part?.name).toBe('Popular')
  choose('Bowls')
  const before = dishes().map(({ name }) => name)
  expect(before[0]).toBe('Garden bowl')
  changeMenu(backend.site, KITCHEN, () => {
    for (const level of itemNamed(backend.site.menus, KITCHEN, 'Garden bowl').menuItemLevels)
      level.hidden = true
  })
  await passTime(2_000)
  expect(ctrl.parts.part?.name).toBe('Bowls')
  expect(dishes().map(({ name }) => name)).toEqual([...before.slice(1), 'Garden bowl'])
  expect(dishes().at(-1)?.hidden).toBe(true)
})

it('keeps people among the drinks that they chose when a deal comes late', async () => {
  const { backend, ctrl } = await openMenu({
    prepare: ({ faults }) => faults.set('/customer/mealDeals', { kind: 'held' }),
  })
  await passTime(3_000)
  const { parts } = ctrl
  const names = () => parts.parts.map(({ name }) => name)
  parts.chooseCategory(parts.categories.find(({ name }) => name === 'Drinks')!)
  expect([names(), parts.part?.name]).toEqual([['Drinks'], 'Drinks'])
  backend.faults.clear()
  await passTime(1_000)
  expect([names(), parts.part?.name]).toEqual([['Meal Deals', 'Drinks'], 'Drinks'])
})

it('greys what has sold out, says so when it is in the basket, and goes on saying so', async () => {
  const { backend, said, services } = await openMenu({ basket: 'lunch' })
  const { platform } = services
  said()
  changeMenu(backend.site, KITCHEN, () => {
    for (const dish of ['Garden bowl', 'Orchard apple'])
      for (const level of itemNamed(backend.site.menus, KITCHEN, dish).menuItemLevels) level.hidden = true
  })
  await passTime(31_000)
  const notice = expect.stringContaining('Garden bowl, Orchard apple')
  expect(said()).toEqual([notice])
  await passTime(30_000)
  expect(said()).toEqual([notice])
  // A phone that lies on the table gathers no alerts.
  const alert = vi.spyOn(platform.dialogs, 'alert').mockReturnValue(new Promise(() => {}))
  await passTime(90_000)
  expect(alert).toHaveBeenCalledOnce()
})

it('waits for a menu that doesn’t come, and shows it when it does', async () => {
  const { backend, ctrl } = await openMenu({
    prepare: ({ faults }) => faults.set('/menu/listV4', { kind: 'offline' }),
  })
  expect(ctrl.menu.state.isReady).toBe(false)
  backend.faults.clear()
  await passTime(6_000)
  expect([ctrl.menu.state.isReady, ctrl.parts.part?.name]).toEqual([true, 'Popular'])
})

it('keeps almonds from people who can’t eat nuts, also when it learns late that they are nuts', async () => {
  const { backend, dish, services } = await openMenu({
    prepare: ({ faults, site }) => {
      faults.set('/nutrition/allergensV2', { kind: 'offline' })
      const maya = personAt(site, 'Maya')
      maya.customer.displayAllergenControl = false
    },
  })
  expect(services.nutrition.declaredAllergens(KITCHEN)).toBeNull()
  backend.faults.clear()
  await passTime(6_000)
  expect([dish('Almond brownie'), dish('Orchard apple')?.name]).toEqual([undefined, 'Orchard apple'])
})

it('leaves out what people have filtered out, though the start missed their filters', async () => {
  const { dish } = await openMenu({
    prepare: ({ site }) => {
      personAt(site, 'Maya').filters = {
        allergens: { 7: true },
      }
    },
  })
  expect([dish('Cheddar and chutney'), dish('Orchard apple')?.name]).toEqual([undefined, 'Orchard apple'])
})

it('shows the deals of now, also where the phone takes long to read those of the last visit', async () => {
  const { backend, disk } = await openMenu()
  const { services } = await startPhone(backend, disk)
  services.loading.reach('open')
  const read = disk.get.bind(disk)
  vi.spyOn(disk, 'get').mockImplementation(async (key) => {
    const kept = await read(key)
    if (key.includes('mealDeals')) await pause(200)
    return kept
  })
  backend.faults.set('/customer/mealDeals', { kind: 'refused', status: 200, body: [] })
  void new FreshMenu(services, new Lifetime(), KITCHEN).start()
  await passTime(1_000)
  expect(services.promotions.getMealDeals(KITCHEN)).toEqual([])
})

it('shows the dishes when nobody tells the deals', async () => {
  const { ctrl } = await openMenu({
    prepare: ({ faults }) => faults.set('/customer/mealDeals', { kind: 'silent' }),
  })
  await passTime(3_000)
  expect([ctrl.menu.state.isReady, ctrl.parts.part?.name]).toEqual([true, 'Popular'])
})

it('counts what is in the basket, and takes less of it where that is clear', async () => {
  const { ctrl, dish, opened, services } = await openMenu({ basket: 'lunch' })
  const { cart, view } = ctrl
  const [deal] = view.parts.flatMap(({ mealDeals = [] }) => mealDeals)
  const counts = () => [cart.count, cart.quantityOf(dish('Falafel wrap')), cart.quantityOfDeal(deal!)]
  expect(counts()).toEqual([10, 3, 2])
  await cart.lessOf(dish('Falafel wrap'))
  expect(counts()).toEqual([9, 2, 2])
  // Which of two deals, people say themselves.
  await cart.lessOfDeal(deal!)
  expect([opened.length, ...counts()]).toEqual([1, 9, 2, 2])
  await settled()
  const [wrap] = services.cart.state.lines
  services.cart.addToCart([{ ...wrap!, id: 'other', comments: 'with onion' }])
  await cart.lessOf(dish('Falafel wrap'))
  expect(opened).toHaveLength(2)
})

it('counts a dish in each place where the menu lists it, and takes less of it there', async () => {
  const { ctrl, dish, opened, services } = await openMenu({
    basket: 'lunch',
    prepare: ({ site }) =>
      changeMenu(site, KITCHEN, (menu) => {
        const wrap = itemNamed(site.menus, KITCHEN, 'Falafel wrap')
        menu[0]!.menuSubcategories[0]!.menuItems.push({ ...wrap, id: 999_001, name: 'Wrap of the day' })
      }),
  })
  const counts = () => ['Falafel wrap', 'Wrap of the day'].map((name) => ctrl.cart.quantityOf(dish(name)))
  expect(counts()).toEqual([3, 3])
  await ctrl.cart.lessOf(dish('Wrap of the day'))
  expect(counts()).toEqual([2, 2])
  services.cart.addToCart([{ ...services.cart.state.lines[0]!, id: 'other', comments: 'with onion' }])
  await ctrl.cart.lessOf(dish('Wrap of the day'))
  expect(opened[0]?.props).toMatchObject({ dish: { itemId: dish('Falafel wrap').id } })
})

it.each([
  ['stays', false, 10],
  ['of a store that sells for one day goes', true, 0],
])('on another day, the basket %s', async (_, lockDateSelection, left) => {
  const { answers, ctrl } = await openMenu({ basket: 'lunch', store: { lockDateSelection } })
  const choose = async (day: Date) => {
    answers.push([getDateString(day)])
    await ctrl.days.choose()
    await settled()
  }
  const [today, tomorrow] = ctrl.view.days
  await choose(today!)
  expect([ctrl.days.label, ctrl.cart.count]).toEqual(['Today', 10])
  await choose(tomorrow!)
  expect([ctrl.days.label, ctrl.cart.count]).toEqual(['Tomorrow', left])
})

it('shows the part of the menu that people left, when they come back', async () => {
  const { choose, ctrl, services } = await openMenu()
  choose('Soups')
  ctrl.goToStoreInfo()
  await settled()
  services.navigation.back()
  await settled()
  const again = new StoreCtrl(services, presentScreen(services, 'app.store', new Lifetime()))
  expect(again.parts.part?.name).toBe('Soups')
})

it('leads on once, and remembers the day', async () => {
  const { ctrl, place, services } = await openMenu({ basket: 'lunch' })
  await Promise.all([ctrl.cart.proceed(), ctrl.cart.proceed()])
  await settled()
  expect(place()).toMatchObject({ name: 'app.suggested-items', params: { storeId: '11' } })
  expect(services.cart.state.wishes.day).toBe(getDateString(ctrl.days.date))
  expect(services.navigation.trail.filter(({ name }) => name === 'app.suggested-items')).toHaveLength(1)
})

it.each<[string, Visitor, string]>([
  ['an empty basket', {}, 'Please add an item to your basket'],
  [
    'a store that isn’t open yet',
    { basket: 'lunch', store: { comingSoon: true } },
    'Please check back shortly',
  ],
  ['a store on trial', { basket: 'lunch', store: { sandbox: true } }, 'Please check out another one'],
  [
    'less than the minimum',
    { basket: 'lunch', store: { minimumOrderAmount: 99_999 } },
    'Minimum basket amount',
  ],
])('%s leads nowhere, and says why', async (_, visitor, reason) => {
  const { ctrl, place, said } = await openMenu(visitor)
  said()
  await ctrl.cart.proceed()
  expect([place()?.name, said()]).toEqual(['app.store', [expect.stringContaining(reason)]])
})

it('says before people choose that this app can’t take their money', async () => {
  const { ctrl, paymentKits, services } = await openMenu()
  services.paymentProvider.state.selectedPaymentProvider = 7
  const before = ctrl.banners.length
  paymentKits.available = false
  expect([ctrl.banners.length - before, ctrl.banners[0]]).toEqual([1, expect.stringContaining('can’t pay')])
})

it('without a network the basket stays, and people are told', async () => {
  const { ctrl, network, place, said } = await openMenu({ basket: 'lunch' })
  network.switchTo(false)
  await ctrl.cart.proceed()
  expect([place()?.name, ctrl.cart.count, said()]).toEqual([
    'app.store',
    10,
    [expect.stringContaining('check your network connection')],
  ])
})

it.each([
  ['opens', 'Garden bowl', [ItemWindow], []],
  ['says that it has sold out', 'Roast tomato soup', [], ['Roast tomato soup is currently out of stock']],
])(
  'a link to a dish %s, also when nobody knows whether the store is open',
  async (_, name, windows, words) => {
    const backend = startBackend()
    const menuItemId = itemNamed(backend.site.menus, KITCHEN, name).id
    const { opened, said, services } = await openMenu({
      params: { menuItemId },
      prepare: ({ faults, site }) => {
        faults.set('/store/status', { kind: 'offline' })
        for (const level of itemNamed(site.menus, KITCHEN, 'Roast tomato soup').menuItemLevels)
          level.hidden = true
      },
    })
    expect(opened.map(({ component }) => component)).toEqual(windows)
    expect(said()).toEqual(words.map((text) => expect.stringContaining(text)))
    // Whoever comes back to the menu has seen the dish.
    expect(services.navigation.current?.params).toMatchObject({ menuItemId: null })
  },
)

it('opens the dish of a link also when it is newer than the menu on the phone, and says when it has gone', async () => {
  const { backend, ctrl, opened, said } = await openMenu()
  const [newId, goneId] = [777_001, 777_002]
  const bowl = itemNamed(backend.site.menus, KITCHEN, 'Garden bowl')
  changeMenu(backend.site, KITCHEN, () => (bowl.id = newId))
  for (const menuItemId of [newId, goneId]) {
    void ctrl.taps.openLink(KITCHEN, { menuItemId, mealDealId: null })
    await passTime(2_000)
  }
  expect([opened.map(({ component }) => component), said()]).toEqual([
    [ItemWindow],
    ['Item Currently Unavailable'],
  ])
})

it('opens the deal of a link also when it comes later than the menu', async () => {
  const { backend, ctrl, opened, said } = await openMenu({
    prepare: ({ faults }) => faults.set('/customer/mealDeals', { kind: 'late', milliseconds: 1_000 }),
  })
  const [deal] = backend.site.mealDeals.get(KITCHEN)!
  void ctrl.taps.openLink(KITCHEN, { menuItemId: null, mealDealId: deal!.id! })
  await passTime(2_000)
  expect([opened.length, said()]).toEqual([1, []])
})

it('turns people away from a store that nobody knows', async () => {
  const { place, said } = await openMenu({ storeId: 999 })
  expect([place()?.name, said()]).toEqual(['app.before-home', [expect.stringContaining('inactive')]])
})

it('begins with the kind of food for an event, until people skip that', async () => {
  const event = { storeId: CATERING, token: 'session-of-ada', orderType: ORDER_TYPE.hospitality }
  const { answers, opened, services } = await openMenu(event)
  expect(opened.map(({ component }) => component)).toEqual([PartChooser])
  answers.push('skip')
  const open = async () => {
    const ctrl = new StoreCtrl(services, await visit(services, 'app.store', { storeId: CATERING }))
    await passTime(QUIET)
    return ctrl
  }
  await services.navigation.go('app.home')
  await open()
  await services.navigation.go('app.home')
  await open()
  expect(opened).toHaveLength(2)
})
