/*
 * Follows the news from a failed load to a survey, a sponsor's offer and back again. The backend
 * first fails the list, so that the button for another try can be used, and later shows which
 * answer to the survey arrived. The survey runs in a frame, and closing it has to bring the focus
 * back to the news it came from.
 */
import { expect, test } from 'vitest'
import { checkAccess, expectFocus, openApp } from './app'

test('the news lead to a survey, whose answer arrives, and to what sponsors offer', async () => {
  const { page, address, backend } = await openApp()
  await page.goto(`${address}/login?t=session-of-maya`)
  await page.getByRole('heading', { name: /^Good .*, Maya/ }).waitFor()
  backend.faults.set('/announcements/list', { kind: 'offline' })
  await page.goto(`${address}/app/announcements`)
  const again = page.getByRole('button', { name: 'Please try again' })
  await again.waitFor()
  await checkAccess(page)
  // Must come before the click, or the second try would fail like the first.
  backend.faults.clear()
  await again.click()
  await page.getByRole('button', { name: 'The building' }).click()
  await checkAccess(page)

  const survey = page.getByRole('button', { name: /Soup or salad/ })
  await survey.click()
  await page.frameLocator('iframe').getByRole('button', { name: 'More soup' }).click()
  // The click on the answer left the focus inside the frame. Keys pressed there go to the frame's
  // document, so Escape wouldn't reach the app's window.
  await page.getByRole('button', { name: 'Close' }).focus()
  await page.keyboard.press('Escape')
  await page.locator('iframe').waitFor({ state: 'detached' })
  await expectFocus(survey)
  const status = { type: 'SURVEY_STATUS', payload: { status: 'done' } }
  // Looks at the latest survey, and compares just the fields named here.
  expect(backend.site.surveys.at(-1)).toMatchObject({ buildingId: 1, inbound: status })

  await page.getByRole('button', { name: 'What your badge gets you' }).click()
  await page.getByRole('button', { name: 'After work' }).click()
  await page.getByRole('button', { name: /Orchard Lane/ }).click()
  await page.getByRole('button', { name: 'Get this perk' }).click()
  await page.getByText('This feature will be coming soon').waitFor()
  await checkAccess(page)
  await page.getByRole('button', { name: 'OK' }).click()
  await page.getByRole('button', { name: 'Close' }).click()
  await page.getByRole('button', { name: 'Menu' }).click()
  await page.getByRole('button', { name: 'Announcements' }).click()
  await page.getByRole('button', { name: /A new roast/ }).waitFor()
})
