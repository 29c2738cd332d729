/*
 * Two walks add credit and follow the balance on the screen. The first stays in the app, pays by
 * card and then by Apple Pay, and sets the automatic top-up. The second pays on a provider's page
 * in another window while the app is reloaded, so the credit has to be found without the screen
 * that started the payment. Balances carry over from step to step, so the order of the payments
 * matters.
 */
import { expect, test } from 'vitest'
import { checkAccess, openApp } from './app'
import { personAt } from '../testing/people'

test('somebody at the till tops up by card and by Apple Pay, and chooses how their credit is kept up', async () => {
  const { address, backend, page } = await openApp()
  // Counts the requests that reached the backend, which shows double charges that the screen might
  // hide.
  const sent = (path: string) => backend.requestsTo(path).length
  await page.goto(`${address}/login?t=session-of-maya&phone=ios`)
  await page.getByRole('heading', { name: /^Good .*, Maya/ }).waitFor()
  await page.goto(`${address}/app/payment`)
  await page.getByText('£12.50').waitFor()
  await page.getByRole('radio', { name: /8210/ }).click()
  await page.getByText('8210 is selected as your default').waitFor()
  await checkAccess(page)

  await page.getByRole('button', { name: 'Top up' }).click()
  const payment = page.getByRole('button', { name: /Payment type/ })
  // Apple Pay is proposed although a card has just become the default, so the walk has to choose a
  // card itself.
  expect(await payment.textContent()).toContain('Apple Pay')
  await payment.click()
  await page.getByRole('radio', { name: /4242/ }).click()
  await page
    .getByRole('button', { name: /Top up amount/ })
    .first()
    .click()
  await page.getByRole('radio', { name: '£20.00' }).click()
  await checkAccess(page)
  // Forty clicks, 50 ms apart, go on for almost two seconds. They are scheduled inside the page
  // because Playwright's own clicks would wait for the button to be ready each time, and so be too
  // polite to test this.
  await page.getByRole('button', { name: 'Charge £20.00' }).evaluate((button: HTMLElement) => {
    for (let tap = 0; tap < 40; tap += 1) setTimeout(() => button.click(), 50 * tap)
  })
  await page.getByRole('heading', { name: 'Top up' }).waitFor({ state: 'detached' })
  // £12.50 and £20.00 make £32.50, so the forty clicks have paid once.
  await page.getByText('£32.50').waitFor()
  expect([sent('/buyCredit'), sent('/addCreditAmount')]).toEqual([1, 1])

  await page.getByRole('button', { name: 'Top up' }).click()
  // No amount or payment type is chosen this time. The £15.00 on the button is what the window
  // proposes, and it takes £32.50 to £47.50.
  await page.getByRole('button', { name: 'Charge £15.00' }).click()
  await page.getByRole('button', { name: 'Pay', exact: true }).click()
  await page.getByRole('heading', { name: 'Top up' }).waitFor({ state: 'detached' })
  await page.getByText('£47.50').waitFor()

  await page.getByRole('button', { name: /^Auto top-up/ }).click()
  await page.getByRole('button', { name: /When balance is below/ }).click()
  await page.getByRole('radio', { name: '£10.00', exact: true }).click()
  await checkAccess(page)
  await page.getByText('Changes have been saved').waitFor()
  await page.getByRole('switch', { name: 'Auto top-up' }).click()
  await page.getByRole('button', { name: 'Close' }).click()
  await page.getByRole('button', { name: 'Auto top-up Off' }).waitFor()
  const account = personAt(backend.site, 'Maya')
  // The threshold is in pence, so £10.00 is 1000. Switching the top-up off keeps the threshold and
  // leaves a single entry that is no longer active.
  await expect.poll(() => account.creditRenewals).toMatchObject([{ active: false, threshold: 1000 }])
})

test('whoever pays on the provider’s page and leaves the wallet finds their credit there', async () => {
  const { address, page } = await openApp()
  await page.goto(`${address}/login?t=session-of-elodie`)
  // A question about allergies may cover the screen.
  await page.locator('h1', { hasText: 'Élodie' }).waitFor()
  await page.goto(`${address}/app/payment/msp`)
  await page.getByText('0,00 €').waitFor()
  await page.getByRole('button', { name: 'Recharger' }).click()
  // Listening starts before the tap, so that the provider's page can't open unnoticed.
  const opening = page.context().waitForEvent('page')
  await page.getByRole('button', { name: /^Débiter/ }).click()
  const provider = await opening
  await provider.getByRole('heading', { name: '€15.00' }).waitFor()
  // The app is killed meanwhile.
  await page.reload()
  // Nothing has been paid yet, so the balance must still be zero after the reload.
  await page.getByText('0,00 €').waitFor()
  await checkAccess(page)
  await provider.getByRole('button', { name: 'Pay' }).click()
  await provider.getByText('Thank you').waitFor()
  await page.getByRole('button', { name: 'Retour' }).click()
  // The wallet is opened afresh after the payment, and has to show the credit without being told
  // of it by the provider's window.
  await page.goto(`${address}/app/payment/msp`)
  await page.getByText('15,00 €').waitFor()
})
