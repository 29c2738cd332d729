import { expect, test } from 'vitest'
import { checkAccess, openApp } from './app'

test('a site offers its campus card, which is linked in the issuer’s widget', async () => {
  const { page, address, backend } = await openApp()
  const maya = backend.site.accounts[0]!
  maya.buildings = [1]
  await page.goto(`${address}/login?t=session-of-maya`)
  await page.getByText('Harbour House').waitFor()
  await page.goto(`${address}/app/home/building-check-in`)
  await page.getByRole('combobox').fill('mill')
  await page.getByRole('option', { name: /Mill Lane/ }).tap()

  const sheet = page.locator('ion-modal').first()
  await sheet.getByRole('heading', { name: 'Add your Campus Card' }).waitFor()
  await checkAccess(page)
  await sheet.getByRole('button', { name: 'Add Campus Card' }).click()
  await page.getByRole('radio', { name: 'Students’ Union' }).click()
  await sheet.getByLabel('Email').waitFor()
  await checkAccess(page)
  const opening = page.context().waitForEvent('page')
  await sheet.getByRole('button', { name: 'Continue' }).click()
  const widget = await opening
  await widget.getByRole('button', { name: 'Sign in as Maya' }).click()
  await page.getByText('Your account was successfully linked').waitFor()
  expect([widget.isClosed(), maya.customer.tesselRealId]).toEqual([
    true,
    expect.stringMatching(/^[\da-f-]{36}$/),
  ])
  await page.getByRole('button', { name: 'OK' }).click()
  await sheet.waitFor({ state: 'detached' })
  await page.getByRole('heading', { name: /^Good / }).waitFor()
})
