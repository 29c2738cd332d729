import { expect, test } from 'vitest'
import { checkAccess, openApp } from './app'

test('people order lunch without a card', async () => {
  const { page, address, backend } = await openApp()
  const button = (name: string | RegExp) => page.getByRole('button', { name })
  const due = page.getByRole('status').filter({ hasText: 'Amount to Pay' })

  await page.goto(`${address}/login?t=session-of-maya`)
  await page.waitForURL('**/app/before-home')
  await page.goto(`${address}/partner/_demo/basket?with=desk`)
  await button('Proceed to Checkout').tap()
  await page.getByRole('heading', { name: 'Checkout' }).waitFor()
  await expect.poll(() => due.textContent()).toContain('£0.00')
  await checkAccess(page)

  // The company no longer pays: credit takes over.
  await page.getByRole('switch', { name: 'Company allowance' }).tap()
  await expect.poll(() => due.textContent()).toContain('£0.00')
  await button('Decrease Pay with Credit').tap()
  await expect.poll(() => due.textContent()).toContain('£1.00')
  await page.getByRole('switch', { name: 'Company allowance' }).tap()
  await expect.poll(() => due.textContent()).toContain('£0.00')

  await page.getByRole('button', { name: 'Order', exact: true }).dblclick()
  await page.waitForURL('**/app/latest-order**')
  await page.getByRole('heading', { name: 'Waiting for the store to accept your order' }).waitFor()
  const [order] = backend.site.trades.of(101)
  backend.site.trades.change(order!.id, { state: 3 })
  await page.getByRole('status').filter({ hasText: 'Your order will be ready at' }).waitFor()
  await checkAccess(page)
  await button('Directions to the pickup point').tap()
  await page.locator('ion-modal').getByRole('button', { name: 'Close' }).tap()
  await page.locator('main').getByRole('button', { name: 'Close' }).tap()
  await button(`#${order!.id}`).waitFor()
  await button('Back').tap()
  await button('Your order is being prepared').waitFor()
})
