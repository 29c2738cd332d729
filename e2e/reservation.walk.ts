/*
 * Two walks: one reserves a table, uses it and gives it back, the other redeems a code and follows
 * stamps to an order. The first depends on the time of day, so it sets the page's clock and moves
 * it by hand. Both look at the screens, and the first also at the reservation that the site keeps.
 */
import { expect, test } from 'vitest'
import { checkAccess, openApp } from './app'
import { personAt } from '../testing/people'

test('a table is reserved for half past ten, opens scan and go then, and is given back', async () => {
  const { page, address, backend } = await openApp()
  // Has to come before the first page loads, so that the app starts at 10:25, five minutes before
  // the slot. Scan & Go must still refuse then.
  await page.clock.install({ time: new Date().setHours(10, 25, 0, 0) })
  await page.goto(`${address}/login?t=session-of-lena`)
  await page.waitForURL('**/before-home')
  await page.goto(`${address}/app/reserve-slots/41`)
  await page.getByText('10:30', { exact: true }).click()
  await checkAccess(page)
  await page.getByRole('button', { name: /^Choose table/ }).click()
  await page.getByRole('radio', { name: 'Corner' }).click()
  await page.getByRole('button', { name: 'Reserve Corner: 10:30' }).click()
  await page.getByText('you have 15 minutes').waitFor()
  await checkAccess(page)
  await page.getByRole('button', { name: 'Scan & Go' }).click()
  await page.getByText('outside of your appointed time').waitFor()
  await page.getByRole('button', { name: 'OK' }).click()

  // Minutes and seconds: seven minutes on from 10:25 it is just past 10:32, within the 15 minutes
  // that the slot allows.
  await page.clock.fastForward('07:00')
  await page.getByRole('button', { name: 'Scan & Go' }).click()
  await page.waitForURL('**/app/home')
  await page.getByText('The Long Bench').waitFor()

  await page.goto(`${address}/app/reserve-slots/confirm-reserve/41`)
  await page.getByRole('button', { name: 'Delete Slot' }).click()
  await page.getByRole('button', { name: 'Yes' }).click()
  await page.waitForURL('**/before-home')
  const account = personAt(backend.site, 'Lena')
  // A reservation given back stays in the list and is marked as cancelled.
  expect(account.reservations).toMatchObject([{ tableId: 414, cancelled: true }])
  await page.goto(`${address}/app/reservation-slots`)
  await page.getByText('(Cancelled)').waitFor()
  await checkAccess(page)
})

test('a code of the site brings credit once, and stamps lead to the orders that brought them', async () => {
  const { page, address } = await openApp()
  await page.goto(`${address}/login?t=session-of-maya`)
  await page.getByRole('heading', { name: /^Good .*, Maya/ }).waitFor()
  await page.goto(`${address}/app/redeem`)
  await page.getByText('£12.50').waitFor()
  // The same code twice: the first time £12.50 becomes £17.50, the second time the app says that
  // it was used, and the credit stays at £17.50.
  for (const title of ['Thank you', 'Already used']) {
    await page.getByRole('button', { name: 'Enter code' }).click()
    const code = page.getByRole('textbox')
    // Phones would turn codes into words.
    await expect.poll(() => code.getAttribute('autocorrect')).toBe('off')
    await code.fill('harbour-5')
    await page.getByRole('button', { name: 'OK' }).click()
    await page.getByText(title).waitFor()
    await page.getByRole('button', { name: 'OK' }).click()
    await page.getByText('£17.50').waitFor()
  }
  await checkAccess(page)
  // `loyalty` has to stay last, because the stamps are looked for on the screen that the loop
  // leaves open.
  for (const name of ['about', 'share', 'socialfeed', 'loyalty']) {
    await page.goto(`${address}/app/${name}`)
    await page.locator('.content').waitFor()
    await checkAccess(page)
  }
  await page.getByText('7 of 10 collected').waitFor()
  await page.locator('.content .list-row').first().click()
  await page.waitForURL('**/latest-order?orderId=*')
})
