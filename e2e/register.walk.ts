/*
 * Walks a guest under 16 from a guest session to an account of their own. A guardian's consent is
 * asked twice, on the page and again in the preferences window, each time with a code taken from
 * the site's sent mails. The guest has to be added to the site before the first page loads,
 * because the address carries the session. At the end the site's records show what the clicks led
 * to.
 */
import type { Locator } from 'playwright-core'
import { expect, test } from 'vitest'
import { newAccount } from '../backend/site/accounts'
import type { Site } from '../backend/site/site'
import { checkAccess, openApp } from './app'

test('a guest under 16 registers with a guardian’s codes, and is signed in without a tap', async () => {
  const { page, address, backend } = await openApp()
  const { site } = backend
  await page.goto(`${address}/login?t=${guestOfMillLane(site)}`)
  await page.getByRole('radio', { name: 'Student' }).click()
  await checkAccess(page)
  await page.getByRole('button', { name: 'Submit' }).click()
  await page.getByRole('heading', { name: 'Dietary tracking' }).waitFor()
  await checkAccess(page)
  await page.getByRole('button', { name: 'Save' }).click()
  await page.getByRole('button', { name: 'Yes' }).click()
  await page.getByRole('button', { name: 'More' }).click()
  await page.getByRole('button', { name: 'Register' }).waitFor()
  await checkAccess(page)
  await page.getByRole('button', { name: 'Register' }).click()
  await askGuardian(page.locator('main'), site)
  await page.getByRole('button', { name: 'Continue with email' }).click()
  await page.getByRole('button', { name: 'Sign up' }).click()

  await page.getByLabel('Email').fill('pat.k@corp.test')
  await page.keyboard.press('Enter')
  // The words go to whichever field has the focus, so Enter has to lead from email to first name,
  // last name and password. If it didn't, they would land in the wrong field.
  await page.keyboard.type('Jo')
  await page.keyboard.press('Enter')
  await page.keyboard.type('Marsh')
  await page.keyboard.press('Enter')
  await page.keyboard.type('Tr7!hedkojwx')
  await page.getByText('Should not contain any of your personal information').waitFor()
  await checkAccess(page)
  // Enter with a refused password must bring up an alert and not the next step. Once that is
  // closed, the focus has to return to the password, which may take a moment and is therefore
  // polled.
  await page.keyboard.press('Enter')
  await page.getByRole('button', { name: 'OK' }).click()
  const password = page.getByLabel('Password', { exact: true })
  await expect.poll(() => password.evaluate((field) => field === document.activeElement)).toBe(true)
  await password.fill('Tr7!hedge-wk')
  // A double click here, as on Register below, must not take the step twice.
  await page.getByRole('button', { name: 'Next' }).dblclick()

  const preferences = page.locator('ion-modal')
  await askGuardian(preferences, site)
  await preferences.getByRole('switch', { name: 'Notify me about free items' }).click()
  await preferences.getByRole('switch', { name: 'Terms & Conditions' }).click()
  await checkAccess(page)
  await preferences.getByRole('button', { name: 'Register' }).dblclick()
  await page.getByRole('radio', { name: 'Student' }).click()
  await page.getByRole('button', { name: 'Submit' }).click()
  await page.getByRole('switch', { name: 'Milk' }).click()
  await page.getByRole('button', { name: 'Save' }).click()
  await page.getByRole('heading', { name: /^Good .*, Jo/ }).waitFor()
  await page.getByText('Mill Lane Campus').first().waitFor()
  // One consent is expected, although the guardian was asked twice and Register was clicked twice.
  expect(site.ageConsents).toMatchObject([{ username: 'pat.k@corp.test' }])
})

/**
 * Searches within `place` only, since the same questions are asked on the page and in a window.
 * The field for the code has to be there before the mail is read, as the code is sent by then. The
 * last mail counts, so the second call doesn't take the first one's code. It returns once the
 * field is gone, and the caller can go on.
 */
async function askGuardian(place: Locator, site: Site): Promise<void> {
  await place.getByRole('checkbox', { name: "No, I'm under 16" }).click()
  await place.getByLabel('Email address of your parent').fill('lee@corp.test')
  await place.getByLabel('Email address of your parent').press('Enter')
  const code = place.getByLabel('Code from the email')
  await code.waitFor()
  await code.fill(site.mailedCodes.sent.at(-1)!.code)
  await place.getByRole('button', { name: 'Continue', exact: true }).click()
  await code.waitFor({ state: 'detached' })
}

/**
 * Adds a guest account to the site and returns its new session for the address. The id is fixed at
 * 900, so call it once per site.
 */
function guestOfMillLane(site: Site): string {
  const customer = { id: 900, firstName: 'Guest', lastName: '', email: '', building: 2 }
  site.accounts.push(
    newAccount(
      { ...customer, customerGroups: [], allergies: [] },
      { username: 'guest-900', roles: { roles: ['GUEST'] } },
    ),
  )
  return site.sessions.start(900)
}
