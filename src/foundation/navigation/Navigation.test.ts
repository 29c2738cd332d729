import type { Component } from 'vue'
import { expect, test } from 'vitest'
import { scriptedHistory } from '../../platform/scripted/history'
import { screenAt } from './screenAddress'
import { Navigation } from './Navigation'
import type { RouteName } from './routes'
import { pause } from '../../platform/pause'

/** The page is loaded at the last of the addresses; the browser remembers the others. */
async function start(...addresses: string[]) {
  const [first = '/app/before-home', ...others] = addresses
  const history = scriptedHistory(first)
  for (const address of others) history.push(address)
  const modules: Partial<Record<RouteName, Promise<Component>>> = {}
  const navigation = new Navigation(history, (name) => modules[name] ?? Promise.resolve({ template: '' }))
  const { name, params } = screenAt(history.address)
  await navigation.follow(name, params, { replace: true })
  const settled = () => pause(0)
  const names = (): RouteName[] => navigation.trail.map(({ name: visited }) => visited)
  return { navigation, history, modules, settled, names }
}

test('parameters travel in memory and come back with their screen', async () => {
  const { navigation, settled, names } = await start()
  await navigation.go('app.store', { storeId: 12, menuItemId: 5 })
  expect(navigation.current?.params).toEqual({
    storeId: '12',
    menuItemId: 5,
    mealDealId: null,
  })
  await navigation.go('app.store-basket', { storeId: 12, cartOriginalIndex: 1 })
  navigation.back()
  await settled()
  expect(navigation.current?.params.menuItemId).toBe(5)
  expect(names()).toEqual(['app.before-home', 'app.store'])
  await navigation.go('app.profile')
  expect(names()).toEqual(['app.before-home', 'app.store', 'app.profile'])
})

test('a screen reached by its address gets the defaults', async () => {
  const { navigation } = await start('/app/store/12')
  expect(navigation.current).toMatchObject({ name: 'app.store', params: { storeId: '12', menuItemId: null } })
})

test('a page that is loaded anew shows the order that was open', async () => {
  const { navigation, history } = await start()
  await navigation.go('app.latest-order', { orderId: 4104, resumeOrder: true })
  navigation.amend({ orderId: 4105 })
  const again = await start(history.address)
  expect(again.navigation.current).toMatchObject({
    name: 'app.latest-order',
    params: { orderId: 4105, resumeOrder: false },
  })
  navigation.amend({ orderId: null })
  expect(history.address).toBe('/app/latest-order')
})

test('a second tap changes nothing, a reload builds the screen anew, a newer wish wins', async () => {
  const { navigation, names } = await start()
  await Promise.all([navigation.go('app.store', { storeId: 1 }), navigation.go('app.store', { storeId: 1 })])
  expect(names()).toEqual(['app.before-home', 'app.store'])
  const first = navigation.current?.id
  await navigation.go('app.store', { storeId: 1 }, { reload: true, replace: true })
  expect(navigation.current?.id).not.toBe(first)
  expect(names()).toEqual(['app.before-home', 'app.store'])
  await Promise.all([navigation.go('app.perks'), navigation.go('app.store', { storeId: 2, menuItemId: 7 })])
  expect(navigation.current).toMatchObject({ name: 'app.store', params: { storeId: '2', menuItemId: 7 } })
  expect(names()).toEqual(['app.before-home', 'app.store', 'app.store'])
})

test('nothing leads back beyond the first screen', async () => {
  const { navigation, settled, names } = await start()
  await navigation.go('app.profile')
  await navigation.go('app.perks')
  navigation.back(9)
  await settled()
  expect(names()).toEqual(['app.before-home'])
  await navigation.go('app.profile')
  navigation.clearHistory()
  navigation.back()
  await settled()
  expect(names()).toEqual(['app.profile'])
})

test('the way back to a screen leads to the visit that people came from, if there is one', async () => {
  const { navigation, settled, names } = await start()
  const landing = navigation.current
  await navigation.go('app.home')
  navigation.backTo('app.before-home')
  await settled()
  expect(navigation.current).toBe(landing)
  await navigation.go('app.store', { storeId: 1 })
  navigation.backTo('app.home')
  await settled()
  expect(names()).toEqual(['app.before-home', 'app.store', 'app.home'])
})

test('every step back shows the screen of its address, also with screens that the browser alone remembers', async () => {
  const { navigation, history, settled } = await start('/app/login')
  await navigation.go('app.loading')
  await navigation.go('app.profile')
  navigation.clearHistory()
  for (const [steps, name] of [
    [-1, 'app.loading'],
    [-1, 'app.login'],
    [2, 'app.profile'],
    [-2, 'app.login'],
  ] as const) {
    history.go(steps)
    await settled()
    expect(navigation.current?.name).toBe(name)
  }
})

test('of a tap and a step back at once, the later one counts', async () => {
  const { navigation, settled, names } = await start()
  await navigation.go('app.home')
  await navigation.go('app.store', { storeId: 1 })
  navigation.back()
  await navigation.go('app.profile')
  expect(names()).toEqual(['app.before-home', 'app.home', 'app.profile'])
  const going = navigation.go('app.perks')
  navigation.back()
  await Promise.all([going, settled()])
  expect(names()).toEqual(['app.before-home', 'app.home'])
})

test('after the page was loaded anew, steps lead to screens from before, and to the loading screen at unknown addresses', async () => {
  const { navigation, history, settled, names } = await start(
    '/old',
    '/app/store/12',
    '/app/profile',
    '/app/perks',
  )
  history.go(-2)
  await settled()
  expect(navigation.current).toMatchObject({ name: 'app.store', params: { storeId: '12', menuItemId: null } })
  expect(names()).toEqual(['app.store'])
  history.go(-1)
  await settled()
  expect([navigation.current?.name, history.address]).toEqual(['app.loading', '/app/loading'])
  history.go(3)
  await settled()
  expect(names()).toEqual(['app.perks'])
})

test('while the module of a screen is being fetched, a newer wish and a step back overtake it', async () => {
  const { navigation, history, modules, settled, names } = await start()
  await navigation.go('app.home')
  for (const [overtake, shown] of [
    [() => navigation.go('app.profile'), 'app.profile'],
    [() => navigation.back(), 'app.home'],
  ] as const) {
    let arrive = () => {}
    modules['app.perks'] = new Promise((resolve) => (arrive = () => resolve({ template: '' })))
    const going = navigation.go('app.perks')
    expect(navigation.isLeaving).toBe(true)
    await overtake()
    arrive()
    await Promise.all([going, settled()])
    expect([navigation.current?.name, screenAt(history.address).name]).toEqual([shown, shown])
  }
  expect(names()).toEqual(['app.before-home', 'app.home'])
})

test('a screen whose module can’t be fetched leaves people where they are, until it can', async () => {
  const { navigation, history, modules, settled, names } = await start('/app/perks', '/app/home')
  const failures: unknown[] = []
  navigation.onFailure((to, from) => failures.push([to.name, from?.name]))
  modules['app.perks'] = Promise.reject(new Error('No network'))
  await expect(navigation.go('app.perks')).rejects.toThrow('No network')
  history.go(-1)
  await settled()
  expect(failures).toEqual([
    ['app.perks', 'app.home'],
    ['app.perks', 'app.home'],
  ])
  expect([names(), history.address, navigation.isLeaving]).toEqual([['app.home'], '/app/home', false])

  delete modules['app.perks']
  await navigation.go('app.perks')
  expect(names()).toEqual(['app.home', 'app.perks'])
})
