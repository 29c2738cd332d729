/*
 * Walks through the receipts screen: finding old orders, mailing, rating, reordering, cancelling
 * and editing, then the same list without a network and on a line that doesn't answer. The first
 * test is one long path, and later steps rely on earlier ones: the edited order, for example, is
 * the one looked for again offline. The functions at the end run inside the page, so they can't
 * use variables of this file.
 */
import { expect, test } from 'vitest'
import { addPastYear } from '../backend/orders/pastYear'
import { ORDER_STATE } from '../src/orders/records/orderStates'
import { checkAccess, expectFocus, openApp } from './app'

const DAY = 86_400_000

test('people find an old order, have its receipt sent, rate it and order it again, and change what is to come', async () => {
  const { page, address, backend, loseNetwork } = await openApp()
  const { site } = backend
  addPastYear(site)
  // A quarter of a day is 21,600,000 ms, so this order is six hours ahead and can still be
  // cancelled.
  const inSixHours = { storeId: 16, type: 4, requestedCompletionTime: Date.now() + DAY / 4 }
  const called = site.trades.place(Date.now(), ['Fruit platter'], inSixHours)
  const card = (id: number) => page.getByRole('article').filter({ hasText: `#${id}` })
  const button = (name: string) => page.getByRole('button', { name, exact: true })
  // Answers an alert and waits until its text is gone, so that the next step doesn't tap on a
  // window that is still closing.
  const confirm = async (text: string, answer = 'OK') => {
    const words = page.locator('ion-alert').getByText(text)
    await words.waitFor()
    await checkAccess(page)
    await page.locator('ion-alert').getByRole('button', { name: answer, exact: true }).tap()
    await words.waitFor({ state: 'detached' })
  }
  await page.goto(`${address}/login?t=session-of-maya`)
  await button('Receipts').tap()
  await card(called.id).waitFor()
  await checkAccess(page)

  // Whoever has come to older orders finds them again at once.
  const old = card(site.trades.of(101)[20]!.id)
  // More receipts load as the end of the list comes into view, so each try scrolls to the last one
  // until the order at index 20 is there.
  await expect
    .poll(async () => {
      await page.getByRole('article').last().scrollIntoViewIfNeeded()
      return old.count()
    })
    .toBe(1)
  const place = await old.boundingBox()
  await button('Edited orders').tap()
  await page.waitForURL('**/order-history')
  // Not awaited yet: the page has to be watching its frames before Back is tapped, or the first
  // frame with receipts would be missed.
  const drawn = page.evaluate(firstDrawn)
  await button('Back').tap()
  // Twenty orders come before the old one, so the first frame needs more than 20 to hold it. The
  // equal box below shows that the scroll position is back as well.
  expect(await drawn).toBeGreaterThan(20)
  expect(await old.boundingBox()).toEqual(place)

  // People find last month's dinner by its day, and by what it came to.
  const dinner = site.trades.of(101).find(({ tradeItems }) => tradeItems[0]?.description.startsWith('3 '))!
  // The Swedish form of a date is year-month-day, which is what a date field takes. Unlike
  // `toISOString`, it stays in local time.
  const day = new Date(dinner.requestedCompletionTime).toLocaleDateString('sv')
  await button('Date').tap()
  await page.getByLabel('Date From').fill(day)
  await page.getByLabel('Date To').fill(new Date().toLocaleDateString('sv'))
  await checkAccess(page)
  await button('View Results').tap()
  await page.getByRole('button', { name: day }).waitFor()
  await button('Amount').tap()
  await page.getByRole('slider').first().fill('30')
  await button('View Results').tap()
  await expect.poll(() => page.getByRole('article').count()).toBe(1)

  // The double click must lead to a single receipt, which the length of `mailedReceipts` checks.
  await card(dinner.id).getByRole('button', { name: 'Email receipt' }).dblclick()
  await confirm('Your receipt has been sent to your email address')
  expect(site.mailedReceipts).toHaveLength(1)
  await expectFocus(card(dinner.id).getByRole('button', { name: 'Email receipt' }))
  await card(dinner.id).getByRole('button', { name: 'Rate order' }).press('Enter')
  await page.getByRole('radio', { name: 'Rate 4' }).locator('..').tap()
  await button('Submit').tap()
  await card(dinner.id).getByText('Rated 4').waitFor()
  // After the rating, the focus is expected on the receipt's first action and not on the button
  // that opened the window.
  await expectFocus(card(dinner.id).getByRole('button', { name: 'Email receipt' }))
  await card(dinner.id).getByRole('button', { name: 'Reorder' }).tap()
  await page.getByRole('group', { name: 'Miso salmon bowl' }).waitFor()
  await page.locator('ion-modal').getByRole('button', { name: 'Close' }).tap()
  await expectFocus(card(dinner.id).getByRole('button', { name: 'Reorder' }))
  await page.reload()

  // Cancelling and editing are done on a small screen, until the size is set to 390 by 844 further
  // down.
  await page.setViewportSize({ width: 320, height: 568 })
  await card(called.id).getByRole('button', { name: 'Cancel order' }).tap()
  await confirm('Do you wish to proceed', 'Continue')
  await confirm('Order cancelled successfully')
  await card(called.id).getByText('Cancelled - you have not been charged').waitFor()
  expect(site.trades.find(101, called.id)?.state).toBe(ORDER_STATE.cancelled)
  await checkAccess(page)

  // A tap fails if several elements match, so this also shows that one receipt alone can be edited
  // now.
  await page.getByRole('button', { name: 'Edit order' }).tap()
  await button('Increase Fruit platter').tap()
  await button('Proceed to Checkout').tap()
  await page.getByRole('heading', { name: 'Checkout' }).waitFor()
  await button('Order').tap()
  await confirm('Hospitality order updated successfully')
  // The list has its newest order first, so the one just changed is at index 0.
  const [changed] = site.trades.of(101)
  await card(changed!.id).getByText('Fruit platter').waitFor()
  await button('Edited orders').tap()
  await page.getByText('+ Fruit platter x1').waitFor()
  await checkAccess(page)
  await page.setViewportSize({ width: 390, height: 844 })

  // Without a network, what the phone keeps still shows, and the rest says why it doesn't.
  await loseNetwork()
  await button('Back').tap()
  await card(changed!.id).waitFor()
  const list = page.getByRole('list', { name: 'Receipts' })
  const again = button('Please try again')
  // Scrolling to the end asks for older receipts that can't be loaded now, until a single button
  // to try again stands there.
  await expect
    .poll(async () => {
      await list.locator(':scope > li').last().scrollIntoViewIfNeeded()
      return again.count()
    })
    .toBe(1)
  await checkAccess(page)
  await page.context().setOffline(false)
  // Nobody taps the button: the app has to notice the network by itself and load the rest.
  await again.waitFor({ state: 'detached' })

  // That is so an hour later, too, also on a line on which nobody answers. The app begins anew as soon as it can.
  await page.route(`${address}/`, (route) => route.abort('connectionfailed'))
  await page.evaluate(comeBackLater)
  // The receipts are on the screen already, so the check below would pass at once. The second
  // gives the app time to fail on its start page, which can't be reached.
  await page.waitForTimeout(1_000)
  await card(changed!.id).waitFor()
  // The second return is without any network and brings up an alert. Once the page can be reached
  // again, the app starts anew without a tap.
  await page.context().setOffline(true)
  await page.evaluate(comeBackLater)
  await button('OK').tap()
  await card(changed!.id).waitFor()
  await page.unroute(`${address}/`)
  await page.context().setOffline(false)
  await page.waitForURL('**/app/before-home')
})

// Each pair is a screen and the backend path that it waits for.
test.each([
  ['receipts', '/trade/paginatedList'],
  ['latest-order', '/trade/fullListBreakdown'],
  ['payment/walletHistory', '/customer/creditHistory'],
  ['address', '/customer/getCustomerAddresses'],
])(
  'on a weak line, people who open %s read why it takes so long, and can ask again',
  async (screen, path) => {
    const { page, address, backend } = await openApp()
    await page.goto(`${address}/login?t=session-of-maya`)
    await page.waitForURL('**/app/before-home')
    // Set after the sign-in has come to its end, so the silence meets the screen's own request and
    // not the way there.
    backend.faults.set(path, { kind: 'silent' })
    await page.goto(`${address}/app/${screen}`)
    await page.getByText('Your internet connection is slow').waitFor()
    backend.faults.clear()
    const again = page.getByRole('button', { name: 'Please try again' })
    await again.tap()
    await again.waitFor({ state: 'detached' })
    await page.locator('main li').first().waitFor()
  },
)

/** Runs in the page: people look at something else for an hour. */
function comeBackLater(): void {
  const show = (visibilityState: DocumentVisibilityState) => {
    // The browser's own property can't be assigned, so one on the document hides it. It has to be
    // configurable, because the second `show` defines it again with another value.
    Object.defineProperty(document, 'visibilityState', { value: visibilityState, configurable: true })
    document.dispatchEvent(new Event('visibilitychange'))
  }
  show('hidden')
  // The clock moves while the page is hidden and then stands still at the new time. A second call
  // in the same page adds another hour to that.
  const later = Date.now() + 3_600_000
  Date.now = () => later
  show('visible')
}

/** Runs in the page: the number of receipts in the first frame that shows any. */
const firstDrawn = () =>
  new Promise<number>((resolve) => {
    // Looks once per frame and gives the first count above zero. Without any receipt the promise
    // stays open, and the test runs into its time limit.
    const look = () => {
      const { length } = document.querySelectorAll('article')
      if (length) resolve(length)
      else requestAnimationFrame(look)
    }
    look()
  })
