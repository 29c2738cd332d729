import { expect, test } from 'vitest'
import { ORDER_STATE } from '../src/orders/records/orderStates'
import { checkAccess, openApp, tapImpatiently } from './app'

test('people change a basket, lose nothing of it, and go on to the checkout', async () => {
  const { page, address, backend } = await openApp()
  const orders = backend.site.trades.of(101).length
  const button = (name: string | RegExp) => page.getByRole('button', { name })
  const amount = (dish: string) => page.getByRole('group', { name: dish }).getByRole('status')
  const total = page.getByRole('status').filter({ hasText: /total/i })
  const open = (basket: string) => page.goto(`${address}/partner/_demo/basket?with=${basket}`)
  const shows = (dish: string, number: string) => expect.poll(() => amount(dish).textContent()).toBe(number)

  await page.goto(`${address}/login?t=session-of-maya`)
  await page.waitForURL('**/app/before-home')
  await open('lunch')
  await page.getByRole('heading', { name: 'Basket' }).waitFor()
  await shows('Lunch for 7.50', '2')
  await checkAccess(page)

  // Without its third part a deal breaks; with it, it forms again.
  const before = await total.textContent()
  await button('Decrease Meal Deal: Lunch for 7.50').tap()
  await shows('Lunch for 7.50', '1')
  await expect.poll(() => total.textContent()).not.toBe(before)
  const paid = await total.textContent()
  await button('Increase Meal Deal: Lunch for 7.50').tap()
  await shows('Lunch for 7.50', '2')
  await expect.poll(() => total.textContent()).not.toBe(paid)
  for (let tap = 0; tap < 5; tap += 1) await button('Increase Garden bowl').tap()
  await shows('Garden bowl', '6')

  // People are asked before they add what they are allergic to.
  await button('Add Oat cookie').tap()
  await page.getByText('You are allergic to ingredients').waitFor()
  await checkAccess(page)
  await button('No').tap()
  await button('Add Strawberry pot').tap()
  await shows('Strawberry pot', '1')

  backend.faults.set('/cart', { kind: 'offline' })
  await button('Increase Strawberry pot').tap()
  await button('Please try again').waitFor()
  await shows('Strawberry pot', '2')
  await checkAccess(page)
  backend.faults.clear()
  await button('Please try again').tap()
  await button('Proceed to Checkout').waitFor()
  await page.reload()
  await shows('Strawberry pot', '2')
  await shows('Garden bowl', '6')

  // On the way to the basket, the menu offers what goes well with it.
  await page.goto(`${address}/app/suggested-items/11`)
  await button('Add Apple and ginger juice').tap()
  await shows('Apple and ginger juice', '1')
  await checkAccess(page)
  await button('Proceed to cart').tap()
  await page.waitForURL('**/app/store-basket/11')
  await shows('Apple and ginger juice', '1')

  await open('coffee')
  await shows('Flat white', '6')
  await button('Increase Americano').tap()
  await shows('Americano', '6')
  await button('Increase Americano').tap()
  await page.getByText('Basket limit reached').waitFor()
  await button('OK').tap()
  await shows('Americano', '6')

  await button('Add order notes').tap()
  await page.getByRole('textbox', { name: 'Order notes' }).fill('Extra hot, please')
  await button('Edit Order Notes').tap()
  await button('Add Tipping Amount').tap()
  await button('Other').tap()
  await page.getByRole('textbox', { name: 'Tipping Amount' }).fill('2.5')
  await checkAccess(page)
  await button('Save').tap()
  await expect.poll(() => page.getByText('£2.50').count()).toBe(1)
  await button('Proceed to Checkout').dblclick()
  await page.getByText('Would you like to round up').waitFor()
  await button('OK').tap()
  await page.waitForURL('**/app/store-checkout/12')

  // A basket that people leave waits for them.
  await page.goto(`${address}/app/incomplete-baskets`)
  await page.getByText('6x Flat white').waitFor()
  await checkAccess(page)
  await button('View basket').dblclick()
  await page.waitForURL('**/app/store-basket/12')
  await shows('Flat white', '6')
  // What they wrote and gave waits, too.
  await page.getByText('Extra hot, please').waitFor()
  expect(await page.getByText('£2.50').count()).toBe(1)
  await open('grill')
  await page.getByRole('heading', { name: 'Basket' }).waitFor()
  await page.getByText('Utensils, special instructions').waitFor()
  // Impatient taps that close the row of an order don't press the button that moves into its place.
  backend.site.trades.change(backend.site.trades.of(101)[0]!.id, { state: ORDER_STATE.cancelled })
  await open('lunch')
  const order = (await button('Close').boundingBox())!
  await tapImpatiently(page, order.x + 10, order.y + 10)
  // Impatient taps that remove a dish don't remove the next one, which moves up.
  await button('Remove Falafel wrap').tap({ trial: true })
  const bin = (await button('Remove Falafel wrap').boundingBox())!
  await tapImpatiently(page, bin.x + 10, bin.y + 10)
  await shows('Garden bowl', '1')
  expect(await amount('Falafel wrap').count()).toBe(0)
  // A tap elsewhere counts as soon as a window closes.
  const more = (await button('Increase Garden bowl').boundingBox())!
  await button('Edit Garden bowl').tap()
  await page.locator('ion-modal').getByRole('button', { name: 'Close' }).tap()
  await tapImpatiently(page, more.x + 20, more.y + 20)
  await expect.poll(async () => Number(await amount('Garden bowl').textContent())).toBeGreaterThan(2)
  await button('Proceed to Checkout').tap({ trial: true })
  // Impatient taps lead to the checkout, and don't pay there.
  const { x, y } = (await button('Proceed to Checkout').boundingBox())!
  await tapImpatiently(page, x + 40, y + 20)
  await button('Pay with Card').waitFor()
  expect(backend.site.trades.of(101)).toHaveLength(orders)
})
