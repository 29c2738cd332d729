/*
 * Serves two customers in a row at a kiosk, with a different printer for each. choosePrinter
 * connects a printer through the menu, and order takes one dish from the menu to the printed slip.
 * What is printed arrives in the backend's list, where the test compares the two layouts. Each
 * order has to reach that list before the next step, because the place in the list tells which
 * slip is which.
 */
import { expect, test } from 'vitest'
import { visibly } from '../backend/site/printouts'
import { checkAccess, openApp } from './app'

test('people order at a kiosk, which prints a receipt, and a label once it has another printer', async () => {
  const { address, backend, page } = await openApp()
  const button = (name: string | RegExp) => page.getByRole('button', { name })
  const { accounts, printouts } = backend.site
  accounts.find(({ customer }) => customer.id === 108)!.credit = 5000
  await page.goto(`${address}/login?t=session-of-kiosk&phone=android`)

  /** Goes by the menu, to which only the phone's own button leads. */
  const choosePrinter = async (name: string) => {
    await page.getByText('You can also use the scanner').waitFor()
    // The Backspace key takes the part of the phone's button: once to the outlets, and once more
    // to the screen with 'More'.
    await page.keyboard.press('Backspace')
    await page.getByRole('heading', { name: 'Nearby outlets' }).waitFor()
    await page.keyboard.press('Backspace')
    await button('More').tap()
    await button('Printer Settings').tap()
    await button(`Connect ${name}`).tap()
    await page.getByText('Selected Printer').waitFor()
    await checkAccess(page)
    await button('Back').tap()
  }
  const order = async (name: string) => {
    await button('Add Baked lemon chicken').tap()
    await button(/^Add to cart/).tap()
    await button('View cart').tap()
    await button('Proceed to Checkout').tap()
    await button(/^Customer Information/)
      .first()
      .tap()
    await page.getByLabel('Name').fill(name)
    await button('Save').tap()
    await button('Order').tap()
    await button('Print receipt').tap()
  }

  await choosePrinter('TM-m30II_093170')
  await order('Sam')
  // Printing goes on after the tap returns, so the count is polled before the next customer
  // begins.
  await expect.poll(() => printouts.length).toBe(1)
  await button('Next Customer').tap()
  await choosePrinter('QL-820NWB4521')
  await order('Ines')
  await expect.poll(() => printouts.length).toBe(2)
  // The newest printout comes first, so the label for Ines stands before the receipt for Sam.
  // Control bytes are turned into visible signs such as ␛, which the patterns can then spell out.
  const [label, receipt] = printouts.map(({ bytes }) => visibly(bytes))
  expect(receipt).toMatch(/^␛@␛E␁ #\d+␛E␀\n\nCustomer name: Sam /)
  // [^]* also runs across line breaks, which a dot wouldn't, so other lines may stand between the
  // parts named here.
  expect(label).toMatch(/PAID[^]*Customer name: Ines [^]*\n1x Baked lemon chicken\n {2}Garlic greens\n/)
  await page.goto(`${address}/partner/pages/printer`)
  await page.getByText('QL-820NWB4521').waitFor()
})
