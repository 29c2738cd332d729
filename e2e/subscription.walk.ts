/*
 * Follows one plan from joining to leaving on a single page. The card form and the bank's question
 * are answered in nested frames, then the backend's statement is compared with the price on the
 * screen. Leaving has to bring back the button to subscribe, which shows that the plan can be
 * joined again.
 */
import { expect, test } from 'vitest'
import { checkAccess, openApp } from './app'

test('somebody joins a plan after their bank’s question, and leaves it again', async () => {
  const { address, backend, page } = await openApp()
  const button = (name: string | RegExp) => page.getByRole('button', { name })
  await page.goto(`${address}/login?t=session-of-iris`)
  await page.getByRole('heading', { name: /^Good .*, Iris/ }).waitFor()
  await page.goto(`${address}/app/subscriptions`)
  await button(/^Tea round/).tap()
  await page.getByText('£12.00 a month').waitFor()
  await checkAccess(page)

  await button(/^Subscribe with card/).tap()
  // The card form is a frame within the window, and the bank's question is a frame within that
  // form, so each needs its own locator.
  const frame = page.frameLocator('ion-modal iframe')
  await frame.getByLabel('Security code').fill('200')
  await frame.getByRole('button', { name: 'Pay' }).tap()
  await frame.frameLocator('iframe').getByRole('button', { name: 'Yes' }).tap()
  await page.getByText('You have subscribed').waitFor()
  await button('OK').tap()
  await page.getByText('Next payment due').waitFor()
  await checkAccess(page)
  // Amounts are in pence, so £12.00 becomes 1200. The exact list also rules out a second charge.
  const paid = backend.site.statement.payments.map(({ amount, what }) => `${what}: ${amount}`)
  expect(paid).toEqual(['Tea round: 1200'])

  await button('Cancel').tap()
  await button('Yes').tap()
  await page.getByText('You have unsubscribed').waitFor()
  await button('OK').tap()
  await button(/^Subscribe with card/).waitFor()
  await button('Back').tap()
  await page.getByRole('heading', { name: 'Subscriptions' }).waitFor()
})
