import { expect, test } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { Navigation } from './navigation'
import { routes, type RouteName } from './routes'

async function start(address = '/app/before-home') {
  const history = createMemoryHistory()
  const component = { template: '' }
  const router = createRouter({
    history,
    routes: Object.entries(routes).map(([name, { path }]) => ({ name, path: `/app${path}`, component })),
  })
  const navigation = new Navigation(router, history)
  await router.push(address)
  const settled = () => new Promise((resolve) => setTimeout(resolve))
  const names = (): RouteName[] => navigation.trail.map(({ name }) => name)
  return { navigation, router, settled, names }
}

test('parameters travel in memory and come back with their screen', async () => {
  const { navigation, settled, names } = await start()
  await navigation.go('app.store', { storeId: 12, menuItemId: 5 })
  expect(navigation.current?.params).toEqual({
    storeId: '12',
    menuItemId: 5,
    mealDealId: null,
    hospitalitySavedOrderId: null,
  })
  await navigation.go('app.store-basket', { storeId: 12, orderNotes: 'No cutlery' })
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

test('every step back shows the screen of its address, also with screens that the browser alone remembers', async () => {
  const { navigation, router, settled } = await start('/app/login')
  await navigation.go('app.loading')
  await navigation.go('app.profile')
  navigation.clearHistory()
  for (const [steps, name] of [
    [-1, 'app.loading'],
    [-1, 'app.login'],
    [2, 'app.profile'],
    [-2, 'app.login'],
  ] as const) {
    router.go(steps)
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
