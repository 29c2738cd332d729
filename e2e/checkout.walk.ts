/*
 * Covers the checkout from several sides: who pays, when and where the order is wanted, which
 * fields the store insists on, and what a double press does. Each walk logs in, opens a prepared
 * basket by address and proceeds to the checkout. What the page shows is then compared with the
 * trades and payments that the backend holds. Changes to the backend's site are made before the
 * login, so that the app starts with them.
 */
import { expect, test } from 'vitest'
import { checkAccess, expectFocus, openApp } from './app'
import { personAt } from '../testing/people'

test('people order without a card, by a voucher, for another time', async () => {
  const { page, address, backend } = await openApp()
  const button = (name: string | RegExp) => page.getByRole('button', { name })
  const due = page.getByRole('status').filter({ hasText: 'Amount to Pay' })
  // Prices change a while after a tap, so the amount is polled and not read once.
  const costs = (amount: string) => expect.poll(() => due.textContent()).toContain(amount)
  const order = page.getByRole('button', { name: 'Order', exact: true })
  // Counts only this customer's orders at store 11, so that the difference before and after the
  // press shows how many were placed.
  const placed = () => backend.site.trades.of(101).filter(({ storeId }) => storeId === 11).length
  const checkOut = async (basket: string) => {
    await page.goto(`${address}/partner/_demo/basket?with=${basket}`)
    await button('Proceed to Checkout').tap()
    await page.getByRole('heading', { name: 'Checkout' }).waitFor()
  }

  await page.goto(`${address}/login?t=session-of-maya`)
  await page.waitForURL('**/app/before-home')
  await checkOut('desk')
  await costs('£0.00')
  await checkAccess(page)

  // The company no longer pays: credit takes over.
  await page.getByRole('switch', { name: 'Company allowance' }).tap()
  await costs('£0.00')
  await button('Decrease Pay with Credit').tap()
  await costs('£1.00')
  await page.getByRole('switch', { name: 'Company allowance' }).tap()
  await costs('£0.00')
  // Tapping the row opens a message about the limit, while its switch turns the allowance on and
  // off. Once the message is closed, focus has to return to the row that opened it.
  await button(/^Company allowance/).tap()
  await page.getByText('You can only use £8.00').waitFor()
  await checkAccess(page)
  await button('OK').tap()
  await expectFocus(button(/^Company allowance/))

  await button('Add Voucher Code').tap()
  await page.getByRole('textbox').fill('HARBOUR-TREAT')
  await button('Validate').tap()
  await page.getByRole('switch', { name: 'A treat from Harbour House', checked: true }).waitFor()

  await button(/Order ready for/).tap()
  // Chooses the second time. At the end of an hour, there may be only one.
  const times = page.getByRole('radio')
  await times.first().waitFor()
  // With five times, min(1, 4) picks the second; with a single one, min(1, 0) picks the first.
  // Counting doesn't wait for anything, so the first radio has to be there before.
  await times.nth(Math.min(1, (await times.count()) - 1)).tap()
  await button(/^Done/).tap()
  // The order has its new time, and is priced again, only once the window has gone.
  await page.locator('ion-modal').waitFor({ state: 'detached' })
  await expectFocus(button(/Order ready for/))

  const before = placed()
  // Two quick presses must make one order, which the count below proves. The count before is taken
  // directly ahead of the press.
  await order.dblclick()
  await page.waitForURL('**/app/latest-order**')
  expect(placed()).toBe(before + 1)
  await page.getByRole('heading', { name: 'Waiting for the store to accept your order' }).waitFor()
  // The list starts with the newest order, so the first entry is the one just placed.
  const [latest] = backend.site.trades.of(101)
  // Changes the order in the backend, as nobody touches the page: it has to pick up the new state
  // by itself and show when the order will be ready.
  backend.site.trades.change(latest!.id, { state: 3 })
  await page.getByRole('status').filter({ hasText: 'Your order will be ready at' }).waitFor()
  await checkAccess(page)
  await button('Directions to the pickup point').tap()
  await page.locator('ion-modal').getByRole('button', { name: 'Close' }).tap()
  await expectFocus(button('Directions to the pickup point'))
  // Looks in the main part only, because the sheet that was closed just before has a button of the
  // same name.
  await page.locator('main').getByRole('button', { name: 'Close' }).tap()
  await button(`#${latest!.id}`).waitFor()
  await button('Back').tap()
  await button('Your order is being prepared').waitFor()
})

test('people say where they want an order, and the foot says what is missing', async () => {
  const { page, address } = await openApp()
  const button = (name: string | RegExp) => page.getByRole('button', { name })
  await page.goto(`${address}/login?t=session-of-kai`)
  await page.waitForURL('**/app/before-home')

  await page.goto(`${address}/partner/_demo/basket?with=66`)
  await button('Proceed to Checkout').tap()
  // More than one button may carry this name. The last in the document is the one meant here, and
  // after the choice a button to pay has to appear.
  await button('Choose table').last().tap()
  await page.getByRole('radio').first().tap()
  await button(/^Pay with Card/).waitFor()
  await checkAccess(page)
})

test('lunch for tomorrow at another place, by another card, stays as it was chosen; the next one is as usual', async () => {
  const { page, address, backend } = await openApp()
  const maya = personAt(backend.site, 'Maya')
  // Without credit or allowances the whole price falls to a card, so the payment at the end shows
  // which card was used.
  Object.assign(maya, { credit: 0, allowances: [] })
  const kitchen = backend.site.stores.find(({ id }) => id === 11)!
  // The id is what the order must carry in the end; the name is what people tap and see.
  kitchen.meetingRooms = [{ id: 2, name: 'Floor 2', roomType: 'meeting_room' }]
  const sheet = page.locator('ion-modal')
  const button = (name: string | RegExp) => page.getByRole('button', { name })
  const change = async (row: RegExp, ...taps: (string | RegExp)[]) => {
    await button(row).tap()
    // A string has to match the whole text, so '12' finds the hour and not '12:30'. For a regular
    // expression, exact has no effect. The taps run one after another, since each may bring up the
    // next choice.
    for (const name of taps) await sheet.getByText(name, { exact: typeof name === 'string' }).tap()
    // The next row can be tapped only once the sheet has left the page.
    await sheet.waitFor({ state: 'detached' })
  }
  const shows = (...texts: string[]) =>
    Promise.all(texts.map((text) => page.getByText(text).first().waitFor()))
  const chosen = ['12:30', 'Floor 2', '8210']

  await page.goto(`${address}/login?t=session-of-maya`)
  await page.waitForURL('**/app/before-home')
  await page.goto(`${address}/partner/_demo/basket?with=desk`)
  await button('Proceed to Checkout').tap()
  await change(/Your order will arrive at/, 'Floor 2')
  await change(/Order ready for/, 'Tomorrow', '12', '12:30', /^Done/)
  await change(/^Payment method/, /8210/)
  await shows(...chosen)

  await button('Back').tap()
  await button('Add more items').tap()
  await button('Something sweet').tap()
  await button('Add Orchard apple').tap()
  await button(/^3 items in cart/).tap()
  await button('Proceed to Checkout').tap()
  await shows(...chosen)
  // A reload empties the page's memory, so the time, the room and the card must have been kept
  // elsewhere to be shown again.
  await page.reload()
  await shows(...chosen)
  await button(/^Pay with Card .*8210/).dblclick()
  await page.getByRole('button', { name: 'Yes', exact: true }).tap()
  await page.waitForURL('**/app/latest-order**')
  const [order] = backend.site.trades.of(101)
  // The hours are read in the time zone of the process that runs the test. They give 12 and 30
  // only if the page chose its times in the same zone.
  const time = new Date(order!.requestedCompletionTime)
  expect([order!.meetingRoomId, order!.tradeItems.length, time.getHours(), time.getMinutes()]).toEqual([
    2, 3, 12, 30,
  ])
  // One entry proves both that the chosen card paid and that the double press didn't charge it
  // twice.
  expect(backend.site.statement.payments.map(({ by }) => by)).toEqual(['mastercard 8210'])

  // The same basket opened anew must not inherit the choices: the time is ASAP again, and the card
  // is 4242 instead of 8210.
  await page.goto(`${address}/partner/_demo/basket?with=desk`)
  await button('Proceed to Checkout').tap()
  await shows('ASAP')
  await button(/^Pay with Card .*4242/).waitFor()
})

test('a host plans an event, and changes nothing of it while it is ordered', async () => {
  const { page, address, backend } = await openApp()
  const button = (name: string | RegExp) => page.getByRole('button', { name })
  const sheet = page.locator('ion-modal')
  await page.goto(`${address}/login?t=session-of-ada`)
  await page.waitForURL('**/app/before-home')
  await page.goto(`${address}/partner/_demo/basket?with=event`)
  await button('Proceed to Checkout').tap()
  await button('Choose delivery point').last().tap()
  await page.getByRole('radio').first().tap()
  await sheet.waitFor({ state: 'detached' })
  await button(/Delivery time/).tap()
  // Counting starts at 0, so this is the seventh date.
  await sheet.getByRole('group', { name: 'Date' }).getByRole('button').nth(6).tap()
  await page.getByRole('radio').first().tap()
  await sheet.getByRole('button').last().tap()
  await sheet.waitFor({ state: 'detached' })
  // The store has to know more. Its words and the field that they ask for can be read at once.
  await button(/^Pay with Card/).tap()
  const words = page.getByText('Please provide an event name')
  await words.waitFor()
  const name = page.getByRole('textbox', { name: 'Event Name' })
  await expect.poll(() => name.evaluate((field) => !!field.closest(':focus-within'))).toBe(true)
  // Both boxes are measured together, so that they belong to the same layout. A field at 300 that
  // is 48 high ends at 348, and the notice has to start below that to leave it uncovered.
  const [field, notice] = await Promise.all([name.boundingBox(), words.boundingBox()])
  expect(field!.y + field!.height).toBeLessThan(notice!.y)
  await name.fill('Launch')
  // The foot that comes back after typing takes no tap away.
  await button('Add Number of guests').tap()

  // Holding the answer keeps the order under way for as long as the form is examined. Otherwise
  // the page could move on before the check.
  backend.faults.set('/hospitality/saveOrder', { kind: 'held' })
  await button(/^Pay with Card/).tap()
  // The request must have left before the form is looked at, because the check on it is made once
  // and doesn't wait.
  await expect.poll(() => backend.requestsTo('/saveOrder')).not.toEqual([])
  // The form can't be changed any more, since the order is on its way.
  const form = page.locator('#event-notes-container')
  // Being inert passes down to everything inside, so the attribute may sit on the form or on any
  // element around it.
  expect(await form.evaluate((part) => !!part.closest('[inert]'))).toBe(true)
  backend.faults.clear()
  await page.waitForURL('**/app/latest-order**')
})
