import { expect, test } from 'vitest'
import { addressOf, screenAt } from './screenAddress'
import { pathNames, routes, type RouteName } from './routes'

test('every screen is found at its own address, whatever its parameters contain', () => {
  expect(addressOf('app.store', { storeId: 12, menuItemId: 5 })).toBe('/app/store/12')
  for (const name of Object.keys(routes) as RouteName[]) {
    const params = Object.fromEntries(pathNames(name).map((key) => [key, '50 % Käse/Brot?#']))
    const address = addressOf(name, params)
    expect(new URL(address, 'https://app.example').pathname).toBe(address)
    expect(screenAt(address)).toEqual({ name, params })
  }
})

test('capitals and a slash at the end make no difference', () => {
  expect(screenAt('/App/Store/aB/')).toEqual({ name: 'app.store', params: { storeId: 'aB' } })
})

test.each([
  '/',
  '/home',
  '/app/store',
  '/app/store/',
  '/app/store/12/34',
  '/app/store/%E0%A4',
  '/app/:storeId',
])('the unknown address %s leads to the loading screen', (address) =>
  expect(screenAt(address)).toEqual({ name: 'app.loading', params: {} }),
)
