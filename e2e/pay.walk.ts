import { expect, test } from 'vitest'
import { checkAccess, openApp } from './app'

test('somebody pays lunch by a saved card and by Apple Pay, and each sum once', async () => {
  const { address, backend, page } = await openApp()
  const button = (name: string | RegExp) => page.getByRole('button', { name })
  const paid = () => backend.site.statement.payments.map(({ amount, by }) => [by, amount])
  // Nobody else pays.
  const maya = backend.site.accounts.find(({ customer }) => customer.id === 101)!
  Object.assign(maya, { credit: 0, allowances: [] })
  const checkOut = async () => {
    await page.goto(`${address}/partner/_demo/basket?with=desk`)
    await button('Proceed to Checkout').tap()
    await page.getByRole('heading', { name: 'Checkout' }).waitFor()
  }
  await page.goto(`${address}/login?t=session-of-maya&phone=ios`)
  await page.waitForURL('**/app/before-home')

  await checkOut()
  await button(/^Pay with Card •••• 4242/).waitFor()
  await checkAccess(page)
  await button(/^Pay with Card/).dblclick()
  await page.waitForURL('**/app/latest-order**')
  expect(paid()).toEqual([['visa 4242', 900]])

  await checkOut()
  await button(/Personal/).tap()
  await page.getByRole('radio', { name: 'Apple Pay' }).tap()
  await button(/^Order with Apple Pay/).tap()
  await button('Cancel').tap()
  await page.getByText('Payment authentication failed').waitFor()
  await button('OK').tap()
  await button(/^Order with Apple Pay/).tap()
  await checkAccess(page)
  await button('Pay').tap()
  await page.waitForURL('**/app/latest-order**')
  expect(paid()).toEqual([
    ['Apple Pay', 900],
    ['visa 4242', 900],
  ])
})
