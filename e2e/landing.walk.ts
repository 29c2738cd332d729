/*
 * Checks what people meet on the landing screen and how far one or two taps take them from there.
 * The first test delays the backend's answers one after another and measures whether the screen
 * moves as they come in, then cuts the network and rearranges the sections. The other two change a
 * person's record in the backend before signing in, so that the app loads it that way, and then
 * follow a role's price and the way into a shop. In the last one, the backend also plays the door.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { checkAccess, openApp } from './app'
import { personAt } from '../testing/people'

/** Counts how far things move by themselves while people look at them, as the browser measures it. */
async function countShifts(page: Page): Promise<() => Promise<number>> {
  // An init script runs in every new document before the page's own scripts. The sum therefore
  // starts at 0 with each load, and a reading covers just the latest one.
  await page.addInitScript(() => {
    const counted = window as unknown as { shifted: number }
    counted.shifted = 0
    const count = (list: PerformanceObserverEntryList) => {
      for (const entry of list.getEntries() as (PerformanceEntry & { value: number })[])
        counted.shifted += entry.value
    }
    // With buffered, the observer also gets shifts that happened before it was set up.
    new PerformanceObserver(count).observe({ type: 'layout-shift', buffered: true })
  })
  // The caller gets a function, not a number, so that it can read the sum once the screen has
  // settled.
  return () => page.evaluate(() => (window as unknown as { shifted: number }).shifted)
}

/**
 * The order matters: a path's place in this list sets how late its answer comes.
 */
const late = [
  '/customer/creditAmount',
  '/customer/listAllowances',
  '/announcements/list',
  '/subscriptions/list',
  '/card/listPaymentMethods',
  '/trade/tradesMenuItemLevels',
  '/menu/listV4',
  '/store/getModifierClasses',
]

test('the usual is one tap away, and nothing moves while the rest of the landing screen comes', async () => {
  const { address, backend, loseNetwork, page } = await openApp()
  const shifted = await countShifts(page)
  const usual = page.getByRole('button', { name: /^Garden bowl/ })
  const sections = () => page.getByRole('heading', { level: 2 }).allTextContents()
  late.forEach((path, place) => {
    // The delays rise in steps, from 300 ms for the first path to 300 * 8 = 2,400 ms for the last,
    // so the parts of the screen arrive one by one.
    backend.faults.set(path, { kind: 'late', milliseconds: 300 * (place + 1) })
  })
  await page.goto(`${address}/login?t=session-of-maya`)
  await usual.waitFor()
  await page.getByRole('heading', { name: 'Concierge' }).waitFor()
  // At the next start, the phone knows all of it.
  await page.goto(address)
  await usual.waitFor()
  await page.getByRole('heading', { name: 'Concierge' }).waitFor()
  // Outlasts the longest delay of 2,400 ms, so that late answers can still move something before
  // the sum is read.
  await page.waitForTimeout(3_000)
  // Leaves room for rounding, but not for a shift that people would notice.
  expect(await shifted()).toBeLessThan(0.001)
  await checkAccess(page)
  backend.faults.clear()

  // Without a network, people read why nothing happens.
  await loseNetwork()
  await page.getByRole('button', { name: /Harbour House$/ }).click()
  await page.getByText('check your network connection').waitFor()
  await page.getByRole('button', { name: 'OK' }).click()
  await page.context().setOffline(false)

  await page.getByRole('button', { name: 'More' }).click()
  await page.getByRole('button', { name: 'Arrange home page' }).click()
  await page.getByRole('button', { name: 'News & Promos: Move up' }).click()
  await page.getByRole('button', { name: 'News & Promos: Move up' }).click()
  await checkAccess(page)
  await page.getByRole('button', { name: 'Save' }).click()
  await page.getByText('Your home page has been saved').first().waitFor()
  await page.getByRole('button', { name: 'Back', exact: true }).click()
  await page.getByRole('heading', { name: 'Concierge' }).waitFor()
  // Two moves up have brought the news to third place. Sections further down aren't compared.
  expect((await sections()).slice(0, 3)).toEqual(['Order', 'Wallet', 'News & Promos'])

  await usual.click()
  await page.locator('ion-modal').getByRole('heading', { name: 'Garden bowl' }).waitFor()
})

test('a role decides what lunch costs', async () => {
  const { address, backend, page } = await openApp()
  const { customer } = personAt(backend.site, 'Noor')
  customer.allergies = [{ allergenId: 10, allergic: false }]
  await page.goto(`${address}/login?t=session-of-noor`)
  await page.getByRole('button', { name: /^Spinach and chickpea curry/ }).click()
  await page.locator('ion-modal').getByText('£4.90').first().waitFor()
})

test('two taps open the door of a shop without tills', async () => {
  const { address, backend, page } = await openApp()
  const { customer, filters } = personAt(backend.site, 'Ada')
  customer.allergies = [{ allergenId: 10, allergic: false }]
  filters.dietary = {}
  await page.goto(`${address}/login?t=session-of-ada`)
  // Looks inside the navigation only, as other buttons on the screen may have 'Order' in their
  // names.
  const order = page.getByRole('navigation').getByRole('button', { name: 'Order' })
  await order.waitFor()
  // Outlets are drawn as people come near.
  await page.setViewportSize({ width: 390, height: 2_400 })
  await order.click()
  await page.getByText('Walk-in Pantry').click()
  await page.getByRole('radio', { name: /4242/ }).waitFor()
  await checkAccess(page)
  // The second tap comes at once, before the first can have finished its work.
  await page.getByRole('button', { name: 'Enter Store' }).dblclick()
  await page.getByText('Scan the above code at the door').waitFor()
  await checkAccess(page)
  // The backend files visits under their ids, and the first key is the visit just begun.
  const [visit] = backend.site.doors.keys()
  // Plays the door's part: the backend notes that the person went in, and the code has to leave
  // the screen without another tap.
  await backend.site.cloud.set(`aifi/${visit}`, { entered: true })
  await page.getByText('Scan the above code at the door').waitFor({ state: 'detached' })
})
