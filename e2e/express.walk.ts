/*
 * Tries the quick reorder sheet from the home card, the favourites and a receipt, and then under
 * trouble: a closed store, code that can't be loaded, and an answer that is cut off. Most steps
 * wait for something on the page, while the number of trades in the backend tells whether an order
 * was really placed. That number is taken before the first tap and has to grow by exactly as many
 * orders as were meant.
 */
import { expect, test } from 'vitest'
import { checkAccess, expectFocus, openApp, tapImpatiently } from './app'

test('people order the usual with two taps: from its card, among favourites, and from a receipt', async () => {
  const { address, backend, page } = await openApp()
  const button = (name: string | RegExp) => page.getByRole('button', { name })
  const sheet = page.locator('ion-modal')
  const placed = () => backend.site.trades.of(101).length
  const before = placed()
  // Presses twice where one order is wanted, under either name that the button may have. It then
  // waits for the sheet to go, so that the caller can go on with the page below.
  const orderIt = async () => {
    await sheet.getByRole('heading', { name: 'Express Reorder' }).waitFor()
    await sheet.getByRole('button', { name: /^(Order|Pay with Card.*)$/ }).dblclick()
    await page.getByRole('heading', { name: 'Waiting for the store to accept your order' }).waitFor()
    await sheet.waitFor({ state: 'detached' })
  }
  await page.goto(`${address}/login?t=session-of-maya`)
  // On a small phone, the button that orders comes to lie below the finger.
  await page.setViewportSize({ width: 320, height: 568 })
  await button(/^Garden bowl/).waitFor()
  // The taps go to a point on the screen and not to a button, so the place is measured while the
  // card is still there. Whatever moves under that point receives the later taps.
  const tile = (await button(/^Garden bowl/).boundingBox())!
  await tapImpatiently(page, tile.x + 40, tile.y + 40)
  await sheet.getByRole('heading', { name: 'Express Reorder' }).waitFor()
  // Opening the sheet is all that the repeated taps may do. The button that has come to lie there
  // must not have ordered.
  expect(placed()).toBe(before)
  await page.setViewportSize({ width: 390, height: 844 })
  await sheet.getByText('£0.00').last().waitFor()
  await checkAccess(page)
  await orderIt()
  await page.goBack()

  await button('go to favourites').tap()
  await page.getByRole('button', { name: 'Baskets' }).tap()
  await button(/^Garden bowl/).tap()
  await orderIt()

  await page.goto(`${address}/app/receipts`)
  // The newest order comes first, so the last entry is the oldest and not one of the two placed
  // just now.
  const eaten = backend.site.trades.of(101).at(-1)!
  const receipt = page.getByRole('article').filter({ hasText: `#${eaten.id}` })
  await receipt.getByRole('button', { name: 'Reorder' }).tap()
  await orderIt()
  // The card, the favourite and the receipt give one order each, although every one was
  // double-clicked.
  expect(placed()).toBe(before + 3)
})

test('whoever comes too late hears so above the sheet, and can look for another time', async () => {
  const { address, backend, page } = await openApp()
  // Without opening periods the store has no time to offer. This is set before the login, so that
  // the app never sees the usual hours.
  backend.site.stores.find(({ id }) => id === 11)!.openingPeriods = []
  const sheet = page.locator('ion-modal')
  await page.goto(`${address}/login?t=session-of-maya`)
  await page.getByRole('button', { name: /^Garden bowl/ }).tap()
  await page.getByText('may have clashing time restrictions').waitFor()
  // Gives the sheet a second in which it could slide over the message. The tap on OK fails if
  // something covers the button, so it proves that the message is still on top.
  await page.waitForTimeout(1_000)
  await page.getByRole('button', { name: 'OK' }).tap()
  await sheet.getByRole('button', { name: 'Choose time' }).last().tap()
  await page.waitForURL('**/store-checkout/11')
})

test('whoever loses the network before the app can pay hears so, and orders with the next press', async () => {
  const { address, backend, page } = await openApp()
  const sheet = page.locator('ion-modal')
  const placed = () => backend.site.trades.of(101).length
  const before = placed()
  await page.goto(`${address}/login?t=session-of-maya`)
  // Breaks the loading of one script while all other requests work. The star at the end takes in
  // whatever follows the name, such as a hash and an extension.
  const code = '**/pressOfPay*'
  await page.route(code, (request) => request.abort())
  await page.getByRole('button', { name: /^Garden bowl/ }).tap()
  await sheet.getByText('£0.00').last().waitFor()
  await sheet.getByRole('button', { name: 'Order', exact: true }).tap()
  await page.getByText('check your network connection').waitFor()
  // The block is lifted before the message is closed, so the next press has to load the code anew.
  // A failure that was remembered would stop this order.
  await page.unroute(code)
  await page.getByRole('button', { name: 'OK' }).tap()
  await sheet.getByRole('button', { name: 'Order', exact: true }).tap()
  await page.getByRole('heading', { name: 'Waiting for the store to accept your order' }).waitFor()
  expect(placed()).toBe(before + 1)
})

test('with a keyboard on a small phone, somebody looks, changes the time, and orders although the line breaks', async () => {
  const { address, backend, page } = await openApp()
  await page.setViewportSize({ width: 320, height: 568 })
  const button = (name: string | RegExp) => page.getByRole('button', { name })
  const sheet = page.locator('ion-modal')
  const placed = () => backend.site.trades.of(101).length
  const before = placed()
  await page.goto(`${address}/login?t=session-of-maya`)
  await button(/^Miso salmon bowl/).press('Enter')
  await sheet.getByRole('heading', { name: 'Express Reorder' }).waitFor()
  await checkAccess(page)
  // Leaving the sheet must give focus back to the card that opened it, or somebody with a keyboard
  // would lose their place.
  await page.keyboard.press('Escape')
  await sheet.waitFor({ state: 'detached' })
  await expectFocus(button(/^Miso salmon bowl/))

  await button(/^Miso salmon bowl/).press('Enter')
  await sheet.getByRole('button', { name: /^ASAP/ }).press('Enter')
  await page.getByRole('heading', { name: 'Checkout' }).waitFor()
  await expectFocus(page.getByRole('heading', { name: 'Checkout' }))
  await page.goBack()

  await button(/^Miso salmon bowl/).press('Enter')
  // One bowl costs £8.60, so two make the £17.20 awaited below.
  await sheet.getByRole('button', { name: 'Increase Miso salmon bowl' }).press('Enter')
  // The phone may show the price of two before the total is there. Until then, the button is grey.
  await sheet.getByText('£17.20').waitFor()
  // Breaks the connection when the order is sent, so the app can't tell from an answer whether it
  // arrived. Still, the order page has to open and the count may grow by one only.
  backend.faults.set('/trade/add', { kind: 'cut', milliseconds: 1_000 })
  // A key press doesn't wait for a button to be enabled, as a tap does. Asking for one that isn't
  // disabled keeps the press from being lost.
  await sheet.getByRole('button', { name: 'Order', exact: true, disabled: false }).press('Enter')
  await page.getByRole('heading', { name: 'Waiting for the store to accept your order' }).waitFor()
  expect(placed()).toBe(before + 1)
})
