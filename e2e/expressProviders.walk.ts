/*
 * Reorders at one site after another, each with its own way of paying, and hammers the pay button
 * every time. Depending on the site, the payment is confirmed on a page that opens, in a dialog
 * within the app, or not at all. The table of sites serves both as the list of steps and as the
 * expected statement, so its order matters.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { addPastYear } from '../backend/orders/pastYear'
import { openApp } from './app'
import { personAt } from '../testing/people'

/**
 * Receives the page that may open as a promise, because at some sites none does. Only a step that
 * awaits it depends on it.
 */
type Then = (page: Page, outside: Promise<Page>) => Promise<void>

const onPage: Then = async (_page, outside) => (await outside).getByRole('button', { name: 'Pay' }).tap()
const inKit: Then = (page) => page.getByRole('button', { name: 'Pay', exact: true }).tap()

/** What pays at each site, and what people do once they have pressed pay. */
const sites: [site: number, phone: string, by: string, then?: Then][] = [
  [3, 'ios', 'MultiSafepay', onPage],
  [8, 'android', 'Adyen', inKit],
  [20, 'android', 'Worldline', onPage],
  [21, 'ios', 'visa 1881'],
  [23, 'ios', 'Razorpay', inKit],
  [24, 'android', 'visa 1881'],
]

test('at every provider’s site the usual is ordered and paid once, however often people tap', async () => {
  const { address, backend, page } = await openApp()
  const { statement, trades } = backend.site
  addPastYear(backend.site)
  const card = { id: 41, brand: 'visa', last4: '1881', endDate: '0439' }
  const maya = personAt(backend.site, 'Maya')
  Object.assign(maya, { credit: 0, allowances: [] })
  // The same card is filed under two providers, and is what pays at the sites that expect 'visa
  // 1881'.
  Object.assign(maya.cards, { nets: [card], worldlineswiss: [card] })
  // Counted after the past orders were added, so that these don't pass for new ones.
  const before = trades.of(101).length
  const orderAgain = async (site: number, phone: string) => {
    await page.goto(`${address}/building/${site}?phone=${phone}`)
    await page.waitForURL('**/app/before-home')
    await page
      .getByRole('button', { name: /Reorder$/ })
      .first()
      .tap()
  }
  await page.goto(`${address}/login?t=session-of-maya`)
  await page.waitForURL('**/app/before-home')

  for (const [site, phone, , then] of sites) {
    await orderAgain(site, phone)
    const pay = page.locator('ion-modal').getByRole('button', { name: /^Pay/ })
    await expect.poll(() => pay.getAttribute('aria-disabled')).toBe('false')
    // The button has to stand still first.
    await pay.tap({ trial: true })
    const { height, width, x, y } = (await pay.boundingBox())!
    // Listening starts before the taps; a page that opened during them would be missed otherwise.
    const outside = page.context().waitForEvent('page')
    // Where no page opens, the wait ends in an error that nobody awaits, and this keeps it from
    // failing the run. A step that awaits the promise itself still gets the error.
    outside.catch(() => {})
    // Ten taps at one point, without the checks that a tap on a button makes, so they also hit
    // whatever takes the button's place.
    for (let taps = 0; taps < 10; taps += 1) await page.touchscreen.tap(x + width / 2, y + height / 2)
    await then?.(page, outside)
    await page.bringToFront()
    await page.waitForURL('**/app/latest-order**')
  }
  // The statement lists the newest payment first and is turned round to match the table. A payment
  // made twice would make it longer than the table.
  expect(statement.payments.map(({ by }) => by).toReversed()).toEqual(sites.map(([, , by]) => by))
  expect(trades.of(101).length - before).toBe(sites.length)

  // A provider with a form of its own takes money only at the checkout.
  await orderAgain(22, 'ios')
  await page.getByRole('button', { name: 'Select payment method' }).last().tap()
  await page.getByRole('button', { name: /^Pay with Worldline/ }).waitFor()
})
