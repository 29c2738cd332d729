import { expect, test } from 'vitest'
import { checkAccess, expectFocus, openApp } from './app'

test('people order without a card, by a voucher, for another time', async () => {
  const { page, address, backend } = await openApp()
  const button = (name: string | RegExp) => page.getByRole('button', { name })
  const due = page.getByRole('status').filter({ hasText: 'Amount to Pay' })
  const costs = (amount: string) => expect.poll(() => due.textContent()).toContain(amount)
  const order = page.getByRole('button', { name: 'Order', exact: true })
  const placed = () => backend.site.trades.of(101).filter(({ storeId }) => storeId === 11).length
  const checkOut = async (basket: string) => {
    await page.goto(`${address}/partner/_demo/basket?with=${basket}`)
    await button('Proceed to Checkout').tap()
    await page.getByRole('heading', { name: 'Checkout' }).waitFor()
  }

  await page.goto(`${address}/login?t=session-of-maya`)
  await page.waitForURL('**/app/before-home')
  await checkOut('desk')
  await costs('£0.00')
  await checkAccess(page)

  // The company no longer pays: credit takes over.
  await page.getByRole('switch', { name: 'Company allowance' }).tap()
  await costs('£0.00')
  await button('Decrease Pay with Credit').tap()
  await costs('£1.00')
  await page.getByRole('switch', { name: 'Company allowance' }).tap()
  await costs('£0.00')
  await button(/^Company allowance/).tap()
  await page.getByText('You can only use £8.00').waitFor()
  await checkAccess(page)
  await button('OK').tap()
  await expectFocus(button(/^Company allowance/))

  await button('Add Voucher Code').tap()
  await page.getByRole('textbox').fill('HARBOUR-TREAT')
  await button('Validate').tap()
  await page.getByRole('switch', { name: 'A treat from Harbour House', checked: true }).waitFor()

  await button(/Order ready for/).tap()
  // A kitchen takes later orders at once. At the end of an hour, nothing else is left of it.
  const times = page.getByRole('radio')
  await times.first().waitFor()
  await times.nth(Math.min(1, (await times.count()) - 1)).tap()
  await button(/^Done/).tap()
  // Only then does the order have its new time, and is priced again.
  await page.locator('ion-modal').waitFor({ state: 'detached' })
  await expectFocus(button(/Order ready for/))

  const before = placed()
  await order.dblclick()
  await page.waitForURL('**/app/latest-order**')
  expect(placed()).toBe(before + 1)
  await page.getByRole('heading', { name: 'Waiting for the store to accept your order' }).waitFor()
  const [latest] = backend.site.trades.of(101)
  backend.site.trades.change(latest!.id, { state: 3 })
  await page.getByRole('status').filter({ hasText: 'Your order will be ready at' }).waitFor()
  await checkAccess(page)
  await button('Directions to the pickup point').tap()
  await page.locator('ion-modal').getByRole('button', { name: 'Close' }).tap()
  await expectFocus(button('Directions to the pickup point'))
  await page.locator('main').getByRole('button', { name: 'Close' }).tap()
  await button(`#${latest!.id}`).waitFor()
  await button('Back').tap()
  await button('Your order is being prepared').waitFor()
})

test('people say where they want an order, and the foot says what is missing', async () => {
  const { page, address } = await openApp()
  const button = (name: string | RegExp) => page.getByRole('button', { name })
  await page.goto(`${address}/login?t=session-of-kai`)
  await page.waitForURL('**/app/before-home')

  await page.goto(`${address}/partner/_demo/basket?with=66`)
  await button('Proceed to Checkout').tap()
  await button('Choose table').last().tap()
  await page.getByRole('radio').first().tap()
  await button(/^Pay with Card/).waitFor()
  await checkAccess(page)
})
