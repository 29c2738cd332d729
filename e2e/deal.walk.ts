/*
 * Builds a meal deal out of one sandwich: the bread is chosen first, the deal is opened from the
 * dish, and the missing parts are added after a warning. An allergy question has to be answered
 * before the deal reaches the basket. The walk ends by checking the price and that there is one
 * deal only.
 */
import { expect, test } from 'vitest'
import { checkAccess, openApp } from './app'

test('people turn a sandwich into a deal, are warned of what harms them, and find it in the basket', async () => {
  const { page, address } = await openApp()
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true })

  await page.goto(`${address}/login?t=session-of-maya`)
  await page.waitForURL('**/app/before-home')
  // Each tap opens the screen on which the next name appears, so the three can't run side by side.
  for (const name of ['Order', 'Green Kitchen', 'Turkey club']) await button(name).first().tap()
  await page.getByRole('radio', { name: 'Seeded rye' }).tap()
  await button('Add to Meal Deal').tap()

  await page.getByRole('heading', { name: 'Lunch for 7.50' }).waitFor()
  await page.getByRole('group', { name: 'Turkey club' }).waitFor()
  // The bread that was chosen brings the sesame.
  await page.getByRole('listitem').filter({ hasText: 'Turkey club' }).getByAltText('Sesame').waitFor()
  await checkAccess(page)
  // A window ignores taps at first. This waits for it, which the forced tap below doesn't.
  await button('Add Almond brownie').last().tap({ trial: true })
  await button(/^Add to cart/).tap({ force: true })
  await page.getByText('You must select all required items').waitFor()
  await button('Add Apple and ginger juice').last().tap()
  await button('Add Almond brownie').last().tap()
  // The price in the button's name makes the tap wait until both additions have been counted.
  await button('Add to cart £8.10').dblclick()
  await page.getByText('You are allergic to ingredients').waitFor()
  await button('Yes').tap()

  await button(/3 items in cart/).tap()
  await page.getByText('Meal Deal: Lunch for 7.50').waitFor()
  expect(await page.getByText('£8.10').count()).toBeGreaterThan(0)
  // The bread appears once for each deal, so a second one from the double click would give 2.
  expect(await page.getByText(/Seeded rye/).count()).toBe(1)
})
