/*
 * Walks through two ways of paying against a running app and its backend object, which the tests
 * read and change directly. The first leaves £1.00 due at the checkout, has one bank card declined
 * and another accepted, and then checks that the amount and the payment method have not moved. The
 * second shows a customer's code, writes an order to the backend as a till would, and waits for
 * the page to follow.
 */
import { expect, test } from 'vitest'
import { checkAccess, openApp } from './app'

test('somebody adds a card while they order, and finds their order as it was', async () => {
  const { address, backend, page } = await openApp()
  const button = (name: string | RegExp) => page.getByRole('button', { name })
  await page.goto(`${address}/login?t=session-of-maya&phone=ios`)
  await page.getByRole('heading', { name: /^Good .*, Maya/ }).waitFor()
  await page.goto(`${address}/partner/_demo/basket?with=desk`)
  await button('Proceed to Checkout').tap()
  await page.getByRole('switch', { name: 'Company allowance' }).tap()
  // With the allowance off, credit covers the basket; one step less credit leaves £1.00 to be paid
  // by other means. The same amount is expected again once the card has been added.
  await button('Decrease Pay with Credit').tap()
  const due = page.getByRole('status').filter({ hasText: 'Amount to Pay' })
  await expect.poll(() => due.textContent()).toContain('£1.00')

  await button(/^Payment method/).tap()
  await checkAccess(page)
  await page.getByRole('radio', { name: 'Apple Pay' }).tap()
  // The row's name has to contain the new choice before it can be tapped, so this also proves that
  // Apple Pay was taken.
  await button(/^Payment method.*Apple Pay/).tap()
  await page.locator('ion-modal').getByRole('button', { name: 'Add bank card' }).tap()

  const field = page.frameLocator('iframe[title=Card]')
  await field.getByLabel('Card number').fill('4000 0000 0000 0002')
  await field.getByLabel('Expiry').fill('08 / 39')
  await field.getByLabel('Code', { exact: true }).fill('123')
  await checkAccess(page)
  await button('Add card').tap()
  await page.getByRole('alert').filter({ hasText: 'declined' }).waitFor()
  // Only the number is typed again. The walk relies on the expiry and the code staying in the form
  // after a refusal.
  await field.getByLabel('Card number').fill('5000 0000 0000 0003')
  await button('Add card').tap()
  await page.frameLocator('iframe[title="Your bank"]').getByRole('button', { name: 'Yes' }).tap()

  await button(/^Payment method.*Apple Pay/).waitFor()
  await expect.poll(() => due.textContent()).toContain('£1.00')
  await button(/^Payment method/).tap()
  await page.getByRole('radio', { name: /0003/ }).waitFor()
  const maya = backend.site.accounts.find(({ customer }) => customer.id === 101)!
  expect(maya.cards.card!.at(-1)).toMatchObject({ card: { brand: 'mastercard', last4: '0003' } })
})

test('somebody shows their code at a till, and the order that it places opens', async () => {
  const { address, backend, page } = await openApp()
  await page.goto(`${address}/login?t=session-of-maya`)
  await page.getByRole('button', { name: 'Pay', exact: true }).tap()
  await page.getByRole('img', { name: 'Customer QR code' }).waitFor()
  await checkAccess(page)
  await page.getByRole('switch', { name: /Checkout with app/ }).tap()
  const order = backend.site.trades.place(Date.now(), ['Garden bowl'])
  // Placing the trade alone tells the page nothing here; this document, under the customer's id,
  // carries the order's id to it. It is written only once the code is on the screen.
  await backend.cloud.set('customerEposCodes/101_1', { tradeId: order.id })
  await page.waitForURL(`**/app/latest-order?orderId=${order.id}`)
  await page.locator('ion-modal').waitFor({ state: 'detached' })
})
