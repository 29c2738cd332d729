/*
 * Buys lunch at five sites in turn, each with another way to pay: a page that opens, a stored
 * card, or a plugin's dialog. After most of them the whole statement is compared, so a payment too
 * many at an earlier site would show up later too. Since newer payments stand first, every
 * expected list grows at its front.
 */
import { expect, test } from 'vitest'
import { checkAccess, openApp } from './app'

test('lunch is paid on a provider’s page, with its plugin, and by a card that its page has taken', async () => {
  const { address, backend, page } = await openApp()
  const button = (name: string | RegExp) => page.getByRole('button', { name })
  // Top-ups of credit are left out, so that only payments for lunch are compared.
  const lunches = () => backend.site.statement.payments.filter(({ what }) => what !== 'Credit')
  const statement = () => lunches().map(({ by }) => by)
  const ordered = async () => {
    await page.waitForURL('**/app/latest-order**')
    await page.getByRole('alertdialog', { name: 'Order Created' }).getByRole('button').tap()
  }
  const checkOut = async (site: number, basket: string) => {
    await page.goto(`${address}/building/${site}`)
    await page.waitForURL('**/app/before-home')
    await page.goto(`${address}/partner/_demo/basket?with=${basket}`)
    await button('Proceed to Checkout').tap()
    await page.getByRole('heading', { name: 'Checkout' }).waitFor()
  }
  /** Decides on the page that opens with the tap. */
  const onPage = async (tap: () => Promise<void>, decide: string) => {
    // The wait is listed before the tap, and so begins first; a page that opened at once would
    // otherwise be missed.
    const [opened] = await Promise.all([page.context().waitForEvent('page'), tap()])
    // The app closes it once it has heard.
    const closed = opened.waitForEvent('close')
    await opened.getByRole('button', { name: decide }).tap()
    await closed
  }
  /** The providers whose module has come. */
  const loaded = new Set<string>()
  page.on('request', (request) => {
    // A request for /assets/worldlineblue-1a2b.js, for example, adds 'worldlineblue'. Other
    // requests don't match, and the empty list leaves name undefined.
    const [, name] = /\/assets\/(adyen|multisafepay|nets|razorpay|worldline\w*)-/.exec(request.url()) ?? []
    if (name) loaded.add(name)
  })
  await page.goto(`${address}/login?t=session-of-maya&phone=ios`)
  await page.waitForURL('**/app/before-home')

  await checkOut(20, 'brussels')
  await onPage(() => button(/^Pay with worldline blue/).tap(), 'Decline')
  await page.getByText('The payment was refused').waitFor()
  await button('OK').tap()
  await checkAccess(page)
  await onPage(() => button(/^Pay with worldline blue/).tap(), 'Pay')
  await ordered()
  // The declined attempt has left no payment. Only this provider's module was loaded, so people
  // don't download those of the others.
  expect([statement(), [...loaded]]).toEqual([['Worldline'], ['worldlineblue']])

  await checkOut(21, 'stockholm')
  await button(/Apple Pay/)
    .first()
    .tap()
  // Here the page that opens takes a card instead of a payment. The card then appears in the pay
  // button, which is tapped next.
  await onPage(() => button('Add bank card').tap(), 'Pay')
  await button(/^Pay with Card .*1881/).tap()
  await ordered()
  expect(statement()).toEqual(['visa 1881', 'Worldline'])

  await checkOut(8, 'utrecht')
  await button(/^Pay with Card .*8210/).tap()
  await button('Pending').tap()
  await ordered()
  expect(statement()).toEqual(['Adyen', 'visa 1881', 'Worldline'])

  await checkOut(23, 'pune')
  await button(/^Pay with Razorpay/).tap()
  const plugin = page.getByRole('alertdialog', { name: 'Razorpay' })
  // The dialog must be open before the reload, so that a payment has really begun when the app
  // goes away.
  await plugin.waitFor()
  // The app is closed while somebody pays.
  await page.reload()
  // The app can't know how the first attempt ended, so it has to ask before it starts another. The
  // statement at the end holds a single Razorpay payment.
  await button(/^Pay with Razorpay/).tap()
  await page.getByText('You may have paid here already').waitFor()
  await button('Pay again').tap()
  await plugin.getByRole('button', { name: 'Pay' }).tap()
  await page.waitForURL('**/app/latest-order**')

  await checkOut(24, 'zurich')
  await onPage(() => button('Order with Apple Pay').tap(), 'Pay')
  await page.waitForURL('**/app/latest-order**')
  expect(statement()).toEqual(['Worldline', 'Razorpay', 'Adyen', 'visa 1881', 'Worldline'])
})
