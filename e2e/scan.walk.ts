/*
 * Three walks take a page through buying by code: a weighed salad and a dish of another outlet,
 * shelf goods paid for with and without a network, and a fridge that a card opens. Each gets its
 * own page and backend from openApp, signs in by address and waits for the before-home screen
 * before it goes deeper. The page is driven by what people read on it, while backend.site is used
 * directly to look up codes, play the fridge's part and check what arrived.
 */
import { expect, test } from 'vitest'
import { shutFridge } from '../backend/routes/fridge'
import { itemNamed } from '../backend/site/offers'
import { checkAccess, openApp } from './app'

test('people weigh a salad, and scan a dish of another outlet, which opens there', async () => {
  const { page, address, backend } = await openApp()
  const button = (name: string | RegExp) => page.getByRole('button', { name })
  const field = page.getByRole('textbox', { name: 'Enter code' })
  // Leaves the code in the field without submitting it. A weight needs Enter afterwards, while the
  // code of a dish below gets no key press, because the app has to act on it by itself.
  const scan = async (code: string) => {
    await page.getByRole('button', { name: 'Scan', exact: true }).tap()
    await field.waitFor()
    await checkAccess(page)
    await field.fill(code)
  }

  await page.goto(`${address}/login?t=session-of-sanne`)
  await page.waitForURL('**/app/before-home')
  await page.goto(`${address}/app/store/81`)
  await scan('weight 0,35kg')
  await field.press('Enter')
  await page.getByRole('radio', { name: 'Warme keuken' }).tap()
  await checkAccess(page)
  await button('Confirm').tap()
  await button('Add to cart €6.26').tap()
  await button(/View cart/i).tap()
  // The cart groups its contents by the name of the dish that was chosen for the weight.
  await page.getByRole('group', { name: 'Warme keuken' }).waitFor()

  // The menu that knows the code comes once the code is written.
  let bring = () => {}
  // A promise runs its callback at once, so bring already holds the resolver when the route below
  // is set up. That route has to be in place before the page loads, or the menu request would slip
  // past it.
  const written = new Promise<void>((resolve) => (bring = resolve))
  await page.route('**/menu/listV4?storeIds=11*', async (route) => {
    await written
    await route.continue()
  })
  await page.goto(`${address}/partner/_demo/person?with=session-of-maya`)
  await page.waitForURL('**/app/before-home')
  await page.goto(`${address}/app/store/12`)
  await scan(itemNamed(backend.site.menus, 11, 'Garden bowl').menuItemLevels[0]!.qrCode)
  // Time for the app to deal with the code while the menu of outlet 11 is still held back. Without
  // this pause, the menu could be there first and the late arrival would go untested.
  await page.waitForTimeout(1500)
  bring()
  await page.getByText('only available from Green Kitchen').waitFor()
  await button('Change').tap()
  await page.waitForURL('**/app/store/11')
  await page.getByRole('heading', { name: 'Garden bowl' }).waitFor()
  // isVisible answers at once instead of waiting, hence the poll.
  await expect.poll(() => button(/^Add to cart/).isVisible()).toBe(true)
})

test('people scan what they take off a shelf, and pay on their way out, also without a network', async () => {
  const { page, address, backend, loseNetwork } = await openApp()
  const button = (name: string | RegExp) => page.getByRole('button', { name })
  const field = page.getByRole('textbox', { name: 'Enter code' })
  const codeOf = (dish: string) => itemNamed(backend.site.menus, 15, dish).menuItemLevels[0]!.qrCode
  // Leaves out trades at other outlets, so the counts below are of this shop alone.
  const orders = () => backend.site.trades.of(101).filter(({ storeId }) => storeId === 15)

  await page.goto(`${address}/login?t=session-of-maya`)
  await page.waitForURL('**/app/before-home')
  await page.goto(`${address}/app/home/scan?storeId=15`)
  // A code that the shop knows counts at once, without a press of a button.
  await field.fill(codeOf('Cloudy lemonade'))
  await page.getByRole('group', { name: 'Cloudy lemonade' }).waitFor()
  await checkAccess(page)
  await button('Add more items').tap()
  await field.fill('weight 0,25kg')
  await field.press('Enter')
  await button(/^Add to cart/).tap()
  await page.getByRole('group', { name: 'Orchard apples' }).waitFor()
  // People can pay once the price of the apples shows.
  await page.getByText('£3.69').first().waitFor()
  await button('Complete purchase').tap()
  await page.waitForURL('**/app/latest-order*')
  await page.getByRole('heading', { name: /^Order #/ }).waitFor()
  // The array must match in length too, so this also checks that one order arrived, not two.
  expect(orders()).toMatchObject([{ type: 3 }])

  // After a reload, the app would first tell of an order that had only just gone.
  for (const name of ['Close', 'Back', 'Scan', 'The Pantry'])
    await page.getByRole('button', { name, exact: true }).tap()
  await field.fill(codeOf('Cheddar and chutney'))
  await button('Complete purchase').waitFor()
  // The network goes once the shop has recognised the second code, so what is tested is paying
  // offline, not looking up a code offline.
  await loseNetwork()
  await page.getByText('Estimated total').first().waitFor()
  await button(/^Pay with card/i).tap()
  await page.getByText("You've successfully purchased your items").waitFor()
  // People have been told of their purchase while offline. The backend has to hear of it once the
  // connection is back, which takes the count from 1 to 2.
  await page.context().setOffline(false)
  await expect.poll(() => orders().length, { timeout: 30_000 }).toBe(2)
})

test('a card opens the fridge once, and people see what they took', async () => {
  const { page, address, backend } = await openApp()
  const { fridge } = backend.site
  const field = page.getByRole('textbox', { name: 'Enter code' })
  await page.goto(`${address}/login?t=session-of-maya`)
  await page.waitForURL('**/app/before-home')
  await page.goto(`${address}/app/home`)
  // Outlets are drawn as people scroll near them, so a tap wouldn't find this one yet.
  await page.getByRole('button', { name: 'Fourth-floor fridge', exact: true }).dispatchEvent('click')
  // The second click of the pair must not start another visit, which the count at the end checks.
  await page.getByRole('button', { name: 'Enter Store' }).dblclick()
  await field.fill(fridge.code)
  await field.press('Enter')
  await page.getByText('Take what you like').waitFor()
  await checkAccess(page)
  const coldBrew = itemNamed(backend.site.menus, fridge.storeId, 'Cold brew').menuItemLevels[0]!.id
  // The visit exists once the screen invites people to take something, so fridge.open can be read
  // only after that wait. What was taken has to be noted before the door shuts, as the order is
  // expected to show it.
  fridge.open!.taken.push(coldBrew)
  shutFridge(backend.site, fridge.open!)
  await page.getByRole('heading', { name: 'Order complete' }).waitFor()
  await page.getByText('Cold brew').first().waitFor()
  expect(fridge.visits).toHaveLength(1)
})
