/*
 * Pays for the same basket once with each wallet, on a page that opens beside the app. In each
 * round, the first page refuses and leads to a second one, where the payment succeeds. Both rounds
 * use one backend, so its statement gathers their payments.
 */
import { expect, test } from 'vitest'
import { checkAccess, openApp } from './app'

test('somebody pays on a page with their phone wallet’s button, after a refusal and with a fresh button', async () => {
  const { address, backend, page } = await openApp()
  // The provider's script, which hears Apple Pay's button, comes later than the button would.
  await page.context().route('**/applepay.js', async (route) => {
    await page.waitForTimeout(1000)
    await route.continue()
  })

  /** Each page shows the sum, and goes once the app has its answer. */
  const open = async (begin: () => Promise<unknown>) => {
    // The wait begins before the tap, since a page that opened earlier would be missed.
    const opening = page.context().waitForEvent('page')
    await begin()
    const outside = await opening
    await outside.getByText('£30.00').waitFor()
    expect(outside.url()).not.toContain('#')
    const press = (name: string) => outside.frameLocator('iframe').getByRole('button', { name }).tap()
    return { outside, press }
  }
  for (const [phone, wallet] of [
    ['ios', 'Apple Pay'],
    ['android', 'Google Pay'],
  ] as const) {
    await page.goto(`${address}/login?t=session-of-iris&phone=${phone}&wallets=pages`)
    await page.getByRole('heading', { name: /^Good .*, Iris/ }).waitFor()
    await page.goto(`${address}/partner/_demo/basket?with=weir`)
    await page.getByRole('button', { name: 'Proceed to Checkout' }).tap()
    await page.getByRole('button', { name: /^Payment method/ }).tap()
    await page.getByRole('radio', { name: wallet }).tap()
    const first = await open(() => page.getByRole('button', { name: new RegExp(`with ${wallet}`) }).tap())
    // Somebody has to listen before the button is pressed: Playwright dismisses a dialog by itself
    // when nobody does.
    const refusal = first.outside.waitForEvent('dialog')
    await first.press('Refuse')
    await (await refusal).accept()
    // This press on the first page makes the app open the second, with its fresh button.
    const next = await open(() => first.press('No more attempts'))
    await checkAccess(page)
    const closing = next.outside.waitForEvent('close')
    await next.press(`Pay with ${wallet}`)
    await closing
    await page.getByRole('heading', { name: 'Waiting for the store to accept your order' }).waitFor()
  }
  const paid = backend.site.statement.payments.map(({ amount, by }) => `${by}: ${amount}`)
  // The newest payment comes first, so the order is the reverse of the rounds. 3000 pence are the
  // £30.00 on the page, and the refusals left no entry.
  expect(paid).toEqual(['Google Pay: 3000', 'Apple Pay: 3000'])
})
