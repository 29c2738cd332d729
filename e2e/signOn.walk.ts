/*
 * Walks an employee from the splash screen to a company's sign-on page and back into the app. The
 * sign-on is started twice, which leaves two company pages open at once. Finishing the first as
 * Élodie must not count, and finishing the second as Maya must sign her in.
 */
import { expect, test } from 'vitest'
import { checkAccess, openApp } from './app'

test('an employee signs on through the company, and a second tap starts afresh', async () => {
  const { page, address } = await openApp()
  await page.goto(`${address}/app/splash`)
  await page.getByRole('button', { name: 'Continue with email' }).waitFor()
  await checkAccess(page)
  await page.getByRole('button', { name: 'Continue with email' }).click()
  await page.getByRole('button', { name: 'Log in' }).waitFor()
  await checkAccess(page)
  await page.getByRole('button', { name: 'Log in' }).click()

  const password = page.getByLabel('Password', { exact: true })
  await password.waitFor()
  // Typed key by key, as people do. The password field has to go once the address turns out to
  // belong to a company.
  await page.getByLabel('Email').pressSequentially('maya@fairlyn.example')
  await password.waitFor({ state: 'detached' })

  const signOn = page.getByRole('button', { name: 'Tap for Single Sign-On' })
  const openCompanyPage = async () => {
    // The wait for the popup starts before the click, or a window that opens quickly would be
    // missed.
    const [company] = await Promise.all([page.waitForEvent('popup'), signOn.click()])
    await company.getByText('Who is signing in?').waitFor()
    return company
  }
  const abandoned = await openCompanyPage()
  const present = await openCompanyPage()
  // Without an opener, the company's page has no handle on the app's window.
  expect(await present.evaluate(() => window.opener as unknown)).toBeNull()

  await abandoned.getByRole('button', { name: /Élodie/ }).click()
  await abandoned.getByText('You are signed in').waitFor()
  await present.getByRole('button', { name: /Maya/ }).click()
  await page.getByRole('heading', { name: /^Good .*, Maya/ }).waitFor()
  expect(present.isClosed()).toBe(true)
})
