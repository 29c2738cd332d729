import { expect, test } from 'vitest'
import { demonstrationPassword } from '../backend/site/accounts'
import { checkAccess, openApp } from './app'

test('a customer changes name, e-mail address and password, and adds a delivery address', async () => {
  const { page, address, backend } = await openApp()
  const [maya] = backend.site.accounts
  const sheet = page.locator('ion-modal')
  const openFromMenu = async (entry: string) => {
    await page.getByRole('button', { name: 'Menu' }).first().click()
    await page.getByRole('button', { name: entry }).click()
  }
  await page.goto(`${address}/login?t=session-of-maya`)
  await page.getByRole('heading', { name: /^Good / }).waitFor()

  await openFromMenu('View account')
  await page.getByLabel('First name').fill('Maja')
  await checkAccess(page)
  await page.getByRole('button', { name: 'show email' }).click()
  await page.getByLabel('Email', { exact: true }).fill('maja@harbour.test')
  await page.keyboard.press('Enter')
  await sheet.getByLabel('Pin Code').click()
  await page.keyboard.type(backend.site.codes.sent.at(-1)!.code)
  await page.keyboard.press('Enter')
  await page.getByText('Changes have been saved').waitFor()
  expect(maya).toMatchObject({ username: 'maja@harbour.test', customer: { firstName: 'Maja' } })

  await page.getByRole('button', { name: 'Change Password' }).click()
  await sheet.getByLabel('Old Password', { exact: true }).fill(demonstrationPassword)
  await checkAccess(page)
  await page.keyboard.press('Enter')
  await page.keyboard.type('Tr7!hedge-wk')
  await page.keyboard.press('Enter')
  await page.keyboard.type('Tr7!hedge-wk')
  await page.keyboard.press('Enter')
  await page.getByText('Your password has been changed').waitFor()
  await page.getByRole('button', { name: 'OK' }).click()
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
  await page.getByRole('button', { name: 'Confirm Location' }).dblclick()
  await page.getByLabel('Address Name').fill('Studio at the mill')
  await checkAccess(page)
  await page.keyboard.press('Enter')
  await page.getByRole('heading', { name: 'Studio at the mill' }).waitFor()
  expect(maya!.addresses).toHaveLength(3)
})
