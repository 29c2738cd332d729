/*
 * Leads one customer through her profile, a change of password and a new delivery address, and
 * compares what the page shows with what the backend holds. The steps share one page, one session
 * and one account record, so each relies on those before it. Many fields are filled through the
 * keyboard alone, which also tests where the focus goes.
 */
import type { Locator } from 'playwright-core'
import { expect, test } from 'vitest'
import { demonstrationPassword } from '../backend/site/accounts'
import { checkAccess, expectFocus, openApp } from './app'

/**
 * A box that ends at 640 + 60 = 700 is above one that starts at 700, but not above one at 699. An
 * element that isn't visible has no box and counts as not above, so callers poll.
 */
async function isAbove(upper: Locator, lower: Locator): Promise<boolean> {
  const [above, below] = await Promise.all([upper.boundingBox(), lower.boundingBox()])
  return !!above && !!below && above.y + above.height <= below.y
}

test('a customer changes name, e-mail address and password, and adds a delivery address', async () => {
  const { page, address, backend } = await openApp()
  // This is the record that the backend itself changes: the expectations below read the new values
  // from it.
  const [maya] = backend.site.accounts
  const sheet = page.locator('ion-modal')
  const openFromMenu = async (entry: string) => {
    await page.getByRole('button', { name: 'More' }).click()
    await page.getByRole('button', { name: entry }).click()
  }
  await page.goto(`${address}/login?t=session-of-maya`)
  await page.getByRole('heading', { name: /^Good / }).waitFor()

  await openFromMenu('View account')
  await page.getByLabel('First name').fill('Maja')
  await checkAccess(page)
  await page.getByRole('button', { name: 'show email' }).click()
  // Without `exact`, labels that merely contain the word would match as well.
  await page.getByLabel('Email', { exact: true }).fill('maja@harbour.test')
  await page.keyboard.press('Enter')
  await sheet.getByLabel('Pin Code').click()
  // The newest mail is the last one. It is read only after the field for its code has appeared.
  await page.keyboard.type(backend.site.mailedCodes.sent.at(-1)!.code)
  await page.keyboard.press('Enter')
  await page.getByText('Changes have been saved').waitFor()
  // The sheet that asked for the code is just closing.
  const notice = page.locator('ion-toast .toast-wrapper')
  const save = page.getByRole('button', { name: 'Save', exact: true })
  await expect.poll(() => isAbove(notice, save)).toBe(true)
  expect(maya).toMatchObject({ username: 'maja@harbour.test', customer: { firstName: 'Maja' } })

  await page.getByRole('button', { name: 'Change Password' }).click()
  await sheet.getByLabel('Old Password', { exact: true }).fill(demonstrationPassword)
  await checkAccess(page)
  await page.keyboard.press('Enter')
  // No field is named here: Enter has to move the focus from the old password to the new one, then
  // to its repetition, and at last send the form.
  await page.keyboard.type('Tr7!hedge-wk')
  await page.keyboard.press('Enter')
  await page.keyboard.type('Tr7!hedge-wk')
  await page.keyboard.press('Enter')
  await page.getByText('Your password has been changed').waitFor()
  // The phone's back button closes the message, and stays on the screen.
  await page.evaluate(() => document.dispatchEvent(new Event('backbutton')))
  await page.getByText('Your password has been changed').waitFor({ state: 'detached' })
  expect(new URL(page.url()).pathname).toBe('/app/profile')
  expect(maya!.password).toBe('Tr7!hedge-wk')

  await page.getByRole('button', { name: 'Back' }).click()
  await openFromMenu('Saved Addresses')
  await page.getByRole('button', { name: /^Edit/ }).first().waitFor()
  await checkAccess(page)
  await page.getByRole('button', { name: 'Add New Address' }).click()
  await page.getByLabel('Search').click()
  await page.keyboard.type('mill')
  await page.getByRole('button', { name: /Mill Lane/ }).waitFor()
  await checkAccess(page)
  await page.getByRole('button', { name: /Mill Lane/ }).click()
  // The second click of a hurried customer must not disturb the form that comes next.
  await page.getByRole('button', { name: 'Confirm Location' }).dblclick()
  await page.getByLabel('Address Name').fill('Studio at the mill')
  await checkAccess(page)
  // The keyboard leads on: what follows is filled in before the address is saved.
  await page.keyboard.press('Enter')
  await expectFocus(page.getByLabel('Description'))
  // A tap beside the field closes the keyboard, and the button comes back.
  await page.getByRole('heading', { name: 'Confirm Address' }).click()
  // Playwright looks a locator up anew at each use, so this finds the button of the address form,
  // not the profile's.
  await save.click()
  await page.getByRole('heading', { name: 'Studio at the mill' }).waitFor()
  // An address saved twice would show up here as one too many.
  expect(maya!.addresses).toHaveLength(3)
})
