/*
 * Walks one signed-in person through card entry, two orders and a top-up, with the backend keeping
 * the statement of what was taken. Card fields and the bank's question sit in frames inside the
 * page, whereas Apple Pay opens a second page, which payOutside answers and sees closed. The steps
 * share one page and one session, and the statement is read only at the end, so a payment taken
 * twice or after a refusal would show there.
 */
import { expect, test } from 'vitest'
import { checkAccess, openApp } from './app'

test('at a site with Judopay, somebody adds a card, orders, scans and tops up, and each sum is taken once', async () => {
  const { address, backend, page } = await openApp()
  const button = (name: string | RegExp) => page.getByRole('button', { name })
  await page.goto(`${address}/login?t=session-of-rosa&phone=ios`)
  await page.waitForURL('**/app/before-home')
  await page.goto(`${address}/app/payment/jp`)
  await button('Add bank card').tap()

  const card = page.frameLocator('iframe[title=Card]')
  await card.getByLabel('Card number').fill('4111 1111 1111 1111')
  await card.getByLabel('Expiry').fill('08 / 39')
  await card.getByLabel('Code', { exact: true }).fill('300')
  await checkAccess(page)
  await button('Add card').tap()
  await page.getByRole('alert').filter({ hasText: 'Please enter billing address line 1.' }).first().waitFor()
  await page.getByLabel('Address line 1').fill('4 Sidings Row')
  await page.getByLabel('Postcode').fill('LS1 4DY')
  await page.locator('ion-toast').waitFor({ state: 'detached' })
  await button('Add card').tap()
  await page.getByText('There was an error adding your card!').waitFor()
  // Only the code is typed again, as the frame still holds the number and expiry. The code 300
  // leads to the error, 200 to the bank's question.
  await card.getByLabel('Code', { exact: true }).fill('200')
  await button('Add card').tap()
  await page.frameLocator('iframe[title="Your bank"]').getByRole('button', { name: 'Yes' }).tap()
  await page.getByText(/Card .*1111/).waitFor()

  /** Answers on the page outside the app, which the app closes afterwards. */
  const payOutside = async (begin: () => Promise<void>, answer: 'Pay' | 'Refuse') => {
    // The wait starts before the tap, because an event that fires while nobody listens is missed.
    const opening = page.context().waitForEvent('page')
    await begin()
    const outside = await opening
    await outside.getByRole('button', { name: 'Pay with Apple Pay' }).tap()
    expect(outside.url()).not.toContain('#')
    // Here too the wait comes first: the answer makes the page close, perhaps before the tap
    // returns.
    const closing = outside.waitForEvent('close')
    await outside.frameLocator('iframe[title="Apple Pay"]').getByRole('button', { name: answer }).tap()
    await closing
  }
  await page.goto(`${address}/partner/_demo/basket?with=signal`)
  await button('Proceed to Checkout').tap()
  await button(/^Payment method/).tap()
  await page.getByRole('radio', { name: 'Apple Pay' }).tap()
  // A locator looks its button up anew at each use, so this one serves both baskets.
  const order = button(/^Order with Apple Pay/)
  await payOutside(() => order.tap(), 'Refuse')
  await page.getByText('Payment authentication failed').waitFor()
  await button('OK').tap()
  await payOutside(() => order.tap(), 'Pay')
  await page.getByRole('heading', { name: 'Waiting for the store to accept your order' }).waitFor()

  await page.goto(`${address}/partner/_demo/basket?with=signal-shelf`)
  await button(/^Payment method/).tap()
  await page.getByRole('radio', { name: 'Apple Pay' }).tap()
  await payOutside(() => order.tap(), 'Pay')
  await page.getByRole('heading', { name: 'Order complete' }).waitFor()

  await page.goto(`${address}/app/payment/jp`)
  await button('Top up').tap()
  await payOutside(() => button(/^Charge/).tap(), 'Pay')
  await page.getByText('£15.00').first().waitFor()
  const { payments } = backend.site.statement
  // The newest payment comes first: the top-up of 1500, shown above as £15.00, then the two
  // orders. Four answers were given outside, and the refused one left no entry.
  expect(payments.map(({ amount, by }) => [by, amount])).toEqual([
    ['Apple Pay', 1500],
    ['Apple Pay', 965],
    ['Apple Pay', 965],
  ])
})
