/*
 * Takes one customer through several orders while things go wrong around them: the bank refuses,
 * the network goes, an answer is lost and the app reloads. After the risky steps, the number of
 * orders in the backend is compared with the number at the start, which shows whether a press was
 * lost or doubled. Later steps work on the order placed before: its receipt, a change to it,
 * ordering it again and its delivery. They rely on the backend listing the newest order first.
 */
import { expect, test } from 'vitest'
import { ORDER_STATE } from '../src/orders/records/orderStates'
import { checkAccess, openApp } from './app'
import { personAt } from '../testing/people'

test('one press makes one order, whatever the bank, the network and the phone do', async () => {
  const { page, address, backend, loseNetwork } = await openApp()
  const maya = personAt(backend.site, 'Maya')
  maya.credit = 5_000
  const orders = () => backend.site.trades.of(101).length
  // The customer already has orders, so the checks below count from here.
  const before = orders()
  const button = (name: string) => page.getByRole('button', { name, exact: true })
  const order = button('Order')
  // The button says that it's unavailable by aria-disabled. A missing attribute counts as ready
  // too.
  const isReady = () => expect.poll(() => order.getAttribute('aria-disabled')).not.toBe('true')
  const checkOut = async () => {
    await page.goto(`${address}/partner/_demo/basket?with=desk`)
    await button('Proceed to Checkout').tap()
    await page.getByRole('heading', { name: 'Checkout' }).waitFor()
    await isReady()
  }
  await page.goto(`${address}/login?t=session-of-maya`)
  await page.waitForURL('**/app/before-home')

  await checkOut()
  // Applies to the payment that follows, so it's set right before the press.
  backend.site.mishap.next = 'refused'
  await order.tap()
  await page.getByText('Your bank has refused the payment').waitFor()
  await button('OK').tap()
  await isReady()

  // The network goes at the press, and comes back later.
  await loseNetwork()
  await order.tap()
  await page.getByText('It’s kept on this phone').waitFor()
  await button('OK').tap()
  // So far neither the refused press nor the one without a network has made an order.
  expect(orders()).toBe(before)
  await page.context().setOffline(false)
  // Nobody presses again: the kept order has to go out by itself once the network is back.
  await expect.poll(orders).toBe(before + 1)

  // The next one is placed, but nobody hears of it before the app is closed.
  await checkOut()
  await button('Add Voucher Code').tap()
  await page.getByRole('textbox', { name: 'Enter code' }).fill('HARBOUR-TREAT')
  await checkAccess(page)
  await button('Validate').tap()
  await page.getByRole('switch', { name: 'A treat from Harbour House', checked: true }).waitFor()
  await isReady()
  backend.site.mishap.next = 'lost'
  // With both of these failing, the app can't find out that the order was placed, and has to keep
  // checking even after the reload.
  backend.faults.set('/trade/latest', { kind: 'offline' })
  backend.faults.set('/trade/fullListBreakdown', { kind: 'offline' })
  await order.tap()
  await page.getByText('We’re checking whether your order was placed').waitFor()
  await page.reload()
  // People who come back hear what became of it before they can pay again.
  await page.getByText('We’re checking whether your order was placed').waitFor()
  backend.faults.clear()
  await page.getByRole('heading', { name: 'Waiting for the store to accept your order' }).waitFor()
  // One is the order kept on the phone, the other the one whose answer was lost. A third would
  // mean that the reload had sent it again.
  expect(orders()).toBe(before + 2)
  const [placed] = backend.site.trades.of(101)
  expect(placed).toMatchObject({ amountChargedToAllowance: 300 })

  await button('Receipt').tap()
  await page.locator('ion-modal').getByText('A treat from Harbour House').waitFor()
  await checkAccess(page)
  // Starts waiting before the tap, since the download could begin before the tap returns.
  const receipt = page.waitForEvent('download')
  await button('Download PDF').tap()
  expect((await receipt).suggestedFilename()).toBe(`receipt_${placed!.id}.pdf`)
  await button('Close').last().tap()

  // People want more, and tap twice: the kitchen makes one order of it.
  await button('Edit').dblclick()
  await button('Increase Garden bowl').tap()
  await button('Proceed to Checkout').tap()
  await isReady()
  await order.tap()
  await page.getByRole('heading', { name: 'Waiting for the store to accept your order' }).waitFor()
  // The change makes a new order, which comes first, and the one it replaces stands behind it.
  const [changed, replaced] = backend.site.trades.of(101)
  // One dish went from 1 to 2, and the other stayed at 1. A second order from the double tap would
  // upset these places.
  expect(changed!.tradeItems.map(({ quantity }) => quantity)).toEqual([2, 1])
  expect(replaced!.state).toBe(ORDER_STATE.altered)
  await checkAccess(page)

  // People order the same again.
  await button('Close').tap()
  await page.getByText('Completed').tap()
  await button('Reorder').first().tap()
  await page.getByRole('group', { name: 'Garden bowl' }).waitFor()

  // A robot brings it, and goes once its door was opened.
  const hasOrder = button('Yes, Kiwibot can leave')
  const deliveryJob = { provider: 'Kiwi', delivery: { state: 6 } }
  // The backend reports the robot's arrival, so the order page opened next has a door to show.
  backend.site.trades.change(changed!.id, { type: 2, state: 6, deliveryJob, ride: 'arrived' })
  await page.goto(`${address}/app/latest-order?orderId=${changed!.id}`)
  await page.getByRole('heading', { name: 'Your order has arrived' }).waitFor()
  const door = button('Slide to Open Door')
  const { x, y, width } = (await door.boundingBox())!
  await page.mouse.move(x + 10, y + 10)
  await page.mouse.down()
  // Half the width isn't far enough: letting go here must not count as opening the door.
  await page.mouse.move(x + width / 2, y + 10)
  await page.mouse.up()
  expect(await hasOrder.isVisible()).toBe(false)
  await page.mouse.down()
  // The pointer still rests at half the width, where the first try ended. From there it's drawn
  // well past the button's end.
  await page.mouse.move(x + 2 * width, y + 10)
  await page.mouse.up()
  await hasOrder.tap()
  await door.waitFor({ state: 'detached' })
})
