/*
 * Links a campus card in two walks: once when a customer checks in at another building, and once
 * from her wallet, with one issuer after the other. Some issuers open a page of their own, while
 * another has a form inside the app. Both walks change the account record before the login, and
 * find the linked card's id in it at the end.
 */
import { expect, test } from 'vitest'
import { checkAccess, openApp } from './app'

test('a site offers its campus card, which is linked in the issuer’s widget', async () => {
  const { page, address, backend } = await openApp()
  const maya = backend.site.accounts[0]!
  // Set before the login, so that Mill Lane, building 2, is still new to her when she picks it
  // below.
  Object.assign(maya, { buildings: [1], buildingRoles: { 2: 21 } })
  await page.goto(`${address}/login?t=session-of-maya`)
  await page.getByRole('button', { name: 'Checked-in at Harbour House' }).waitFor()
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
  // The widget has to close by itself, and the id has the 36 characters of a UUID. Compared
  // together, a failure shows both.
  expect([widget.isClosed(), maya.customer.tesselRealId]).toEqual([
    true,
    expect.stringMatching(/^[\da-f-]{36}$/),
  ])
  await page.getByRole('button', { name: 'OK' }).click()
  await sheet.waitFor({ state: 'detached' })
  await page.getByRole('heading', { name: /^Good / }).waitFor()
})

test('a customer links her campus card in her wallet on each issuer’s own way, and shows its code', async () => {
  const { page, address, backend } = await openApp()
  const maya = backend.site.accounts[0]!
  maya.customer.building = 2
  await page.goto(`${address}/login?t=session-of-maya`)
  await page.getByText('Mill Lane Campus').waitFor()
  await page.goto(`${address}/app/payment`)
  const row = page.getByRole('button', { name: 'Add/Edit Campus Card' })
  // Waits until the message is gone, as it would otherwise lie over whatever is clicked next.
  const read = async (words: string) => {
    await page.getByText(words).waitFor()
    await page.getByRole('button', { name: 'OK' }).click()
    await page.locator('ion-alert').waitFor({ state: 'detached' })
  }
  // The code is offered only while a card is linked, so its coming and going confirms each step.
  const purse = page.getByRole('button', { name: 'QR code: Campus purse' })

  // Each round ends unlinked. Otherwise, the row would ask the next one about unlinking instead of
  // listing the issuers.
  for (const issuer of ['Weavers’ College', 'Mill Lane Institute']) {
    await row.click()
    await page.getByRole('radio', { name: issuer }).waitFor()
    await checkAccess(page)
    const opening = page.context().waitForEvent('page')
    await page.getByRole('radio', { name: issuer }).click()
    await (await opening).getByRole('button', { name: 'Sign in' }).click()
    await read('Your account was successfully linked')
    await purse.waitFor()
    // With a card linked, the same row asks whether to unlink it.
    await row.click()
    await page.getByRole('button', { name: 'Yes' }).click()
    await read('Your account was successfully unlinked')
    await purse.waitFor({ state: 'detached' })
  }

  await row.click()
  // This issuer opens no page: its number and code are typed into the app.
  await page.getByRole('radio', { name: 'Town Library' }).click()
  await page.getByRole('button', { name: 'Continue' }).click()
  await page.getByLabel('Reader number').fill('reader-7')
  await checkAccess(page)
  await page.keyboard.press('Tab')
  // Typed without naming a field, so Tab must have led from the reader number to the next one.
  await page.keyboard.type('1234')
  await page.keyboard.press('Enter')
  await read('Your account was successfully linked')
  await purse.click()
  await page.getByRole('img', { name: 'QR code' }).waitFor()
  // The last card stays linked, so that its code can be shown and its id compared.
  expect(maya.customer.tesselRealId).toBe('TESSEL-101')
})
