/*
 * Follows what people have marked or look for: favourite dishes, stores and baskets, the hearts
 * that mark them, and the search. The walks share no state, since each opens its own app. The one
 * about hearts sets faults in the backend and counts requests, to show that a tap during a running
 * change sends nothing and that a failed change leaves the heart alone.
 */
import { expect, test } from 'vitest'
import { favourites, markFavourites } from '../backend/site/favourites'
import { checkAccess, expectFocus, openApp } from './app'

test('people have the usual in two taps, and one outlet’s dishes in a basket', async () => {
  const { address, backend, page } = await openApp()
  // Marks them before the login, so that they are there when the app first asks.
  markFavourites(backend.site, favourites.Maya!)
  const tap = (name: string | RegExp) => page.getByRole('button', { name, exact: true }).tap()
  await page.goto(`${address}/login?t=session-of-maya`)
  await tap('go to favourites')
  await page.getByRole('heading', { name: 'Harbour burger' }).waitFor()
  await checkAccess(page)
  expect(await page.locator(':focus').textContent()).toBe('Favourites')

  await tap('Add Miso salmon bowl')
  await page.getByText('Chosen as last time').waitFor()
  await tap(/^Add to cart/)
  await page.getByRole('button', { name: /1 item in cart.*£8.60/ }).waitFor()
  // This dish belongs to another outlet than the bowl in the basket, so the app has to object
  // instead of mixing the two.
  await tap('Add Flat white')
  await page.getByText('Store does not match with existing item in cart').waitFor()
  await checkAccess(page)

  // The focus stays where a dish has gone.
  const heart = (name: string) => page.getByRole('button', { name: `Favourite menu item: ${name}` })
  await heart('Garden bowl').press('Enter')
  await heart('Garden bowl').waitFor({ state: 'detached' })

  await tap('Stores')
  await page.getByRole('heading', { name: 'Noodle Bar' }).waitFor()
  await checkAccess(page)
  await tap('Baskets')
  // The baskets are checked on a narrow screen as well, where long names have the least room.
  await page.setViewportSize({ width: 320, height: 640 })
  await checkAccess(page)
  await page.getByRole('button', { name: /^Turkey club/ }).tap()
  // People are asked first, since there are nuts in the cookie.
  await tap('Yes')
  await page.locator('ion-modal').getByRole('heading', { name: 'Oat cookie' }).waitFor()
})

test('a heart takes one tap at a time, and stays as it was unless the backend agrees', async () => {
  const { address, backend, loseNetwork, page } = await openApp()
  const button = (name: string) => page.getByRole('button', { name, exact: true })
  await page.goto(`${address}/login?t=session-of-maya`)
  // A name given as a string matches any part of the full one. Leaving out the first word finds
  // this heart both while it says 'Mark' and while it says 'Unmark'.
  const lunch = page.getByRole('button', { name: 'this order as favourite: Garden bowl' })
  await lunch.waitFor()
  // The answer takes a second, so the second tap on the same heart falls into a change that is
  // still running.
  backend.faults.set('/trade/setFavouriteOrder', { kind: 'late', milliseconds: 1_000 })
  await lunch.tap()
  // A walk would wait until the heart takes taps again.
  await lunch.tap({ force: true })
  // A running change blocks its own heart only; another one can be tapped meanwhile.
  await button('Mark this order as favourite: Miso salmon bowl').tap()
  await button('Mark this order as favourite: Garden bowl').waitFor()
  await button('Favourite order. Unmark this order as favourite: Miso salmon bowl').waitFor()
  // Three taps, two requests: one for each order. The forced tap must have sent none.
  expect(backend.requestsTo('/trade/setFavouriteOrder')).toHaveLength(2)

  await button('Order').tap()
  const coffee = button('Mark Corner Coffee store as favourite')
  // First the backend refuses, then the network is gone, and each case has its own message. The
  // name awaited at the end still says 'Mark', so neither attempt has changed the heart.
  backend.faults.set('/store/updateFavourite', { kind: 'refused', status: 500 })
  await coffee.tap()
  await page.getByText('Error changing favourites').waitFor()
  await loseNetwork()
  await coffee.tap()
  await page.getByText('No network connectivity').waitFor()
  await coffee.waitFor()
})

test('a search finds dishes and outlets, and is there again when people come back', async () => {
  const { address, page } = await openApp()
  await page.goto(`${address}/login?t=session-of-maya`)
  const tap = (name: string) => page.getByRole('button', { name, exact: true }).tap()
  await tap('Order')
  await tap('Search')
  await page.getByRole('searchbox').fill('Noodle')
  await page.keyboard.press('Enter')
  // Names are compared without regard to case, so this holds although the word was typed with a
  // capital.
  await page.getByRole('heading', { name: 'Search - noodle' }).waitFor()
  await page.getByRole('heading', { name: 'Tonkotsu ramen' }).waitFor()
  await checkAccess(page)
  await tap('Stores')
  await tap('Noodle Bar')
  await tap('View Menu')
  await page.waitForURL('**/store/14')
  await page.goBack()
  await page.getByRole('heading', { name: 'Search - noodle' }).waitFor()
  // Going back has to restore more than the words: the list of stores is open again, and focus is
  // on the store that people left from.
  await expectFocus(page.getByRole('button', { name: 'Noodle Bar', exact: true }))
})
