import { expect, test } from 'vitest'
import { checkAccess, openApp } from './app'

test('lunch is paid on a provider’s page, with its plugin, and by a card that its page has taken', async () => {
  const { address, backend, page } = await openApp()
  const button = (name: string | RegExp) => page.getByRole('button', { name })
  const statement = () => backend.site.statement.payments.map(({ by }) => by)
  const ordered = async () => {
    await page.waitForURL('**/app/latest-order**')
    await button('OK').tap()
  }
  const checkOut = async (site: number, basket: string) => {
    await page.goto(`${address}/building/${site}`)
    await page.waitForURL('**/app/before-home')
    await page.goto(`${address}/partner/_demo/basket?with=${basket}`)
    await button('Proceed to Checkout').tap()
    await page.getByRole('heading', { name: 'Checkout' }).waitFor()
  }
  /** On the page that opens with the tap. */
  const onPage = async (tap: () => Promise<void>, decide: string) => {
    const [opened] = await Promise.all([page.context().waitForEvent('page'), tap()])
    // The app closes it once it has heard.
    const closed = opened.waitForEvent('close')
    await opened.getByRole('button', { name: decide }).tap()
    await closed
  }
  await page.goto(`${address}/login?t=session-of-maya&phone=ios`)
  await page.waitForURL('**/app/before-home')

  await checkOut(20, 'brussels')
  await onPage(() => button(/^Pay with worldline blue/).tap(), 'Decline')
  await page.getByText('The payment was refused').waitFor()
  await button('OK').tap()
  await checkAccess(page)
  await onPage(() => button(/^Pay with worldline blue/).tap(), 'Pay')
  await ordered()
  expect(statement()).toEqual(['Worldline'])

  await checkOut(21, 'stockholm')
  await button(/Apple Pay/)
    .first()
    .tap()
  await onPage(() => button('Add bank card').tap(), 'Pay')
  await page.getByText('Card •••• 1881').waitFor()
  await checkAccess(page)
  await button('Back').tap()
  await button(/^Pay with Card •••• 1881/).tap()
  await ordered()
  expect(statement()).toEqual(['visa 1881', 'Worldline'])

  await checkOut(8, 'utrecht')
  await button(/^Pay with Card •••• 8210/).tap()
  await button('Pending').tap()
  await ordered()
  expect(statement()).toEqual(['Adyen', 'visa 1881', 'Worldline'])
})
