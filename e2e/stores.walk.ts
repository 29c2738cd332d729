import { expect, test } from 'vitest'
import { checkAccess, expectFocus, openApp } from './app'

test('people find a store by filter, finger and word', async () => {
  const { page, address, backend } = await openApp()
  const tap = (name: string | RegExp) => page.getByRole('button', { name, exact: true }).tap()
  const heading = (name: string) => page.getByRole('heading', { name, exact: true }).waitFor()
  const names = () => page.locator('article h2 button').allTextContents()

  // The cuisines come after the list, which mustn't move for them, not even once people are back from an outlet.
  backend.faults.set('/nutrition/cuisines', { kind: 'held' })
  await page.goto(`${address}/login?t=session-of-maya`)
  await page.waitForURL('**/app/before-home')
  await tap('Order')
  await heading('Nearby outlets')
  await expect.poll(names).toContain('Green Kitchen')
  backend.faults.clear()
  await checkAccess(page)
  // Screen readers say which list has come.
  expect(await page.locator(':focus').textContent()).toBe('Nearby outlets')

  await tap('Ratings')
  await page.getByRole('slider').fill('4.7')
  await checkAccess(page)
  await tap('View Results')
  await expect.poll(names).toEqual(['Green Kitchen', 'The Pantry', 'Fourth-floor fridge', 'Noodle Bar'])
  await tap('Open Now')
  await heading('Outlets currently open')
  await expect.poll(names).toEqual(['Green Kitchen', 'The Pantry', 'Fourth-floor fridge'])
  await tap('Open Now')
  await tap('Over 4.7')
  await tap('Clear')
  await page.getByRole('slider').waitFor({ state: 'detached' })
  // The list takes no finger in the first moment after a window has gone.
  await page.getByText('Green Kitchen').first().tap({ trial: true })

  // A finger that moves the list opens nothing.
  const browser = await page.context().newCDPSession(page)
  await browser.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: 200, y: 600 }] })
  for (let y = 580; y > 100; y -= 20) {
    await browser.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: [{ x: 200, y }] })
    await page.waitForTimeout(12)
  }
  await browser.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  await page.getByText('Back to top').waitFor()
  await tap('Noodle Bar')
  await page.getByText('Noodle Bar is currently closed').waitFor()
  await checkAccess(page)
  // The second tap doesn't reach the store below the window.
  await page.getByRole('button', { name: 'Cancel' }).dblclick()
  // Whoever has looked at an outlet goes on in the list where they were.
  await tap('Information: Noodle Bar')
  await page.waitForURL('**/store-info/**')
  await page.goBack()
  await expectFocus(page.getByRole('button', { name: 'Information: Noodle Bar' }))
  await tap('Back to top')

  await tap('Search')
  const field = page.getByRole('searchbox')
  await expect.poll(() => field.evaluate((input) => input === document.activeElement)).toBe(true)
  await page.keyboard.type('Ramen')
  await checkAccess(page)
  await tap('Cancel')
  await field.waitFor({ state: 'detached' })
  await expectFocus(page.getByRole('button', { name: 'Search' }))
  await page.waitForURL(`${address}/app/home`)
  await tap('Search')
  await expect.poll(() => field.inputValue()).toBe('')
  await field.fill('Ramen')
  await page.getByRole('heading', { name: 'Cuisines' }).tap()
  await page.waitForURL('**/app/favourites')
})
