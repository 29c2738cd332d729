/*
 * Pays in several ways and compares the backend's statement with what people were asked for. The
 * first test uses a saved card and Apple Pay, the second a card whose code is asked for in its
 * provider's frame, and the third adds a card and splits a sum between a gift card and Apple Pay.
 * Each goes through refusals, slow answers or a bank's question on the way. The statement lists
 * the newest payment first, so the expected lists read backwards.
 */
import { expect, test } from 'vitest'
import { checkAccess, openApp } from './app'
import { personAt } from '../testing/people'

test('somebody pays lunch by a saved card and by Apple Pay, and each sum once', async () => {
  const { address, backend, page, loseNetwork } = await openApp()
  const button = (name: string | RegExp) => page.getByRole('button', { name })
  const paid = () => backend.site.statement.payments.map(({ amount, by }) => [by, amount])
  // Only her card pays.
  const maya = personAt(backend.site, 'Maya')
  Object.assign(maya, { credit: 0, allowances: [] })
  const checkOut = async () => {
    await page.goto(`${address}/partner/_demo/basket?with=desk`)
    await button('Proceed to Checkout').tap()
    await page.getByRole('heading', { name: 'Checkout' }).waitFor()
  }
  await page.goto(`${address}/login?t=session-of-maya&phone=ios`)
  await page.waitForURL('**/app/before-home')

  await checkOut()
  await button(/^Pay with Card .*4242/).waitFor()
  await checkAccess(page)
  // The request arrives but gets no answer until the faults are cleared, which keeps the order on
  // its way while the screen is checked.
  backend.faults.set('/trade/add', { kind: 'held' })
  await button(/^Pay with Card/).dblclick()
  // Waits until the order has left the phone. Cutting the network any earlier would test something
  // else.
  await expect.poll(() => backend.requestsTo('/trade/add')).not.toEqual([])
  // Nothing can be changed any more, since the order is on its way.
  const choices = [page.locator('.choices'), button(/^Payment Method/i)]
  // closest begins with the element itself, so it doesn't matter whether the part or something
  // around it is inert.
  for (const one of choices) expect(await one.evaluate((part) => !!part.closest('[inert]'))).toBe(true)
  // The order shows although the network goes as soon as it is placed.
  await loseNetwork()
  // Lets the held request go on while the phone is already offline.
  backend.faults.clear()
  await page.waitForURL('**/app/latest-order**')
  await page.context().setOffline(false)
  // Two taps, one payment.
  expect(paid()).toEqual([['visa 4242', 900]])

  await checkOut()
  await button(/Personal/).tap()
  await page.getByRole('radio', { name: 'Apple Pay' }).tap()
  await button(/^Order with Apple Pay/).tap()
  // Cancelling and being refused lead to different messages, and after both the order button can
  // be used again.
  await button('Cancel').tap()
  await page.getByText('Payment authentication failed').waitFor()
  await button('OK').tap()
  await button(/^Order with Apple Pay/).tap()
  await button('Refuse').tap()
  await page.getByText('Your bank has refused the payment').waitFor()
  await button('OK').tap()
  await button(/^Order with Apple Pay/).tap()
  await checkAccess(page)
  // The helper above finds parts of names, so 'Pay' would also match 'Payment method'. Hence the
  // exact name.
  await page.getByRole('button', { name: 'Pay', exact: true }).tap()
  await page.waitForURL('**/app/latest-order**')
  // The cancelled and the refused try left nothing behind.
  expect(paid()).toEqual([
    ['Apple Pay', 900],
    ['visa 4242', 900],
  ])
})

test('a card pays lunch and a top-up in its provider’s frame: refused, cancelled, and after the bank’s question', async () => {
  const { address, backend, page } = await openApp()
  const button = (name: string | RegExp) => page.getByRole('button', { name })
  await page.goto(`${address}/login?t=session-of-iris`)
  await page.waitForURL('**/app/before-home')
  // The provider answers before a window can show its frame.
  const answered = page.waitForResponse('**/freedompay/load*')
  // Holds back the script that draws windows until the provider has answered, and for another 1.5
  // seconds. The frame is thus ready before there is a window to hold it.
  await page.route('**/assets/overlays-*.js', async (route) => {
    await answered
    await page.waitForTimeout(1500)
    await route.continue()
  })
  await page.goto(`${address}/partner/_demo/basket?with=weir`)
  await button('Proceed to Checkout').tap()

  const frame = page.frameLocator('#freedompay-payment-iframe iframe')
  const enter = async (code: string, pay = /^Pay with Card/) => {
    await button(pay).tap()
    // Who begins while the window still comes can go on once it stands.
    await frame.getByLabel('Security code').focus()
    // A trial tap waits until the button could be tapped, but doesn't tap it. It shows that the
    // window stands.
    await button('Cancel').tap({ trial: true })
    // Typed on the keyboard instead of filled in, so the code arrives only if the opening window
    // has left the focus in the field.
    await page.keyboard.type(code)
    await frame.getByRole('button', { name: 'Pay' }).tap()
  }
  // The code decides the outcome: 300 fails the bank's check, 500 finds too little money, and 200
  // brings up the bank's question.
  await enter('300')
  await page.getByText('3DS authentication attempt failed. Code - 07').waitFor()
  await button('OK').tap()
  await button(/^Pay with Card/).tap()
  await frame.getByLabel('Security code').waitFor()
  await checkAccess(page)
  await button('Cancel').tap()
  await enter('200')
  // The bank's question is a frame within the provider's frame.
  await frame.frameLocator('iframe').getByRole('button', { name: 'Yes' }).tap()
  await page.waitForURL('**/app/latest-order**')

  await page.goto(`${address}/app/payment/fp`)
  await button('Top up').tap()
  await enter('500', /^Charge/)
  await page.getByText('Your card has insufficient funds').waitFor()
  await button('OK').tap()
  await enter('200', /^Charge/)
  await frame.frameLocator('iframe').getByRole('button', { name: 'Yes' }).tap()
  await page.getByRole('heading', { name: 'Top up' }).waitFor({ state: 'detached' })
  await page.getByText('£15.00').first().waitFor()
  // The top-up of 1500 follows the lunch of 3000. The two refusals and the cancelled try are
  // missing, as they should be.
  expect(backend.site.statement.payments.map(({ amount, by }) => [by, amount])).toEqual([
    ['visa 4242', 1500],
    ['visa 4242', 3000],
  ])

  // The same frame lets people into a shop without tills.
  await page.goto(`${address}/app/home`)
  // A taller screen brings more outlets into view, as they're drawn only when people come near.
  await page.setViewportSize({ width: 390, height: 2_000 })
  await page.getByText('Mallard Shelf').tap()
  await button('Enter Store').tap()
  // With this code, no question from the bank follows.
  await frame.getByLabel('Security code').fill('100')
  await frame.getByRole('button', { name: 'Pay' }).tap()
  await page.getByText('Please scan the QR code below at the kiosk').waitFor()
})

test('somebody adds a card after their bank’s question, and pays half a lunch by gift card, the rest by Apple Pay', async () => {
  const { address, backend, page } = await openApp()
  const button = (name: string | RegExp) => page.getByRole('button', { name })
  await page.goto(`${address}/login?t=session-of-iris&phone=ios`)
  await page.waitForURL('**/app/before-home')
  await page.goto(`${address}/app/payment/fp`)
  await button(/^Add bank card/).tap()
  await page.getByLabel('Address line 1').fill('8 Weir Lane')
  await page.getByLabel('City').fill('Oxford')
  await page.getByLabel(/^Postcode/).fill('OX2 0LA')
  await checkAccess(page)
  await button('Next').tap()
  // Frame locators find nothing yet when they're made. They look the frame up at each use, so this
  // one also serves once the frame has opened.
  const card = page.frameLocator('#freedompay-payment-iframe iframe')
  await card.getByLabel('Card number').fill('5100 0000 0000 8210')
  await card.getByLabel('Expiry').fill('08 / 39')
  await card.getByLabel('Security code').fill('200')
  await card.getByRole('button', { name: 'Save' }).tap()
  await card.frameLocator('iframe').getByRole('button', { name: 'Yes' }).tap()
  await page.getByText('Card added successfully').waitFor()
  await button('OK').tap()
  await page.getByText(/Card .*8210/).waitFor()

  // People can tap before the price is there.
  backend.faults.set('/cart', { kind: 'late', milliseconds: 1500 })
  await page.goto(`${address}/partner/_demo/basket?with=weir`)
  await button('Proceed to Checkout').tap()
  await button(/^Add Gift Card/).tap()
  const gift = page.frameLocator('#freedompay-payment-giftcard-iframe iframe')
  await gift.getByLabel('Card number').fill('6000 0000 0000 1111')
  backend.faults.clear()
  await gift.getByLabel('Security code').fill('100')
  await gift.getByRole('button', { name: 'Use' }).tap()
  // The sum at the end of the name shows that nothing is paid by gift card yet. The tap opens the
  // field for it.
  await button(/^Gift Card .*£0.00$/).tap()
  await page.getByRole('textbox', { name: /^Gift Card/ }).fill('15')
  await page.keyboard.press('Enter')
  // A gift card is charged a tenth less than it pays.
  await page.getByText('£13.50 will be charged').waitFor()
  await checkAccess(page)
  await button(/^Payment method/).tap()
  await page.getByRole('radio', { name: 'Apple Pay' }).tap()
  await button(/^Order with Apple Pay/).tap()
  // The whole name is matched, because 'Payment method' begins the same way.
  await button(/^Pay$/).tap()
  await page.waitForURL('**/app/latest-order**')
  // The lunch costs £30.00. The gift card covers £15.00 of it but is charged a tenth less, 1500 -
  // 150 = 1350, and Apple Pay takes the other 1500.
  expect(backend.site.statement.payments.map(({ amount, by }) => [by, amount])).toEqual([
    ['Apple Pay', 1500],
    ['gift card 1111', 1350],
  ])
})
