/*
 * Covers two ways to sign in: by password and passcode, and by a link sent by e-mail. The first
 * test goes through wrong passwords, a question in a frame, the passcode and the terms, in that
 * order, before the landing screen opens. The passcode and the link come from the backend, which
 * stands for the person's authenticator and mailbox.
 */
import { expect, test } from 'vitest'
import { checkAccess, openApp } from './app'

test('a person with an authenticator gets in after three wrong guesses, and accepts the terms', async () => {
  const { page, address, backend } = await openApp()
  await page.goto(`${address}/app/login`)
  const password = page.getByLabel('Password', { exact: true })
  await page.getByLabel('Email').fill('priya@harbour.example')
  for (const guess of ['lunch', 'Lunch', 'Lunch-at-12']) {
    await password.fill(guess)
    await password.press('Enter')
    await page.getByRole('button', { name: 'OK' }).click()
    // The alert has to be gone before the next guess, or it could still cover the field.
    await page.locator('ion-alert').waitFor({ state: 'detached' })
  }
  await password.fill('Lunch-at-12-please')
  await password.press('Enter')

  await page.locator('iframe').waitFor()
  await page.frameLocator('iframe').getByRole('button', { name: 'Yes, I am a person' }).click()
  const passcode = page.getByLabel('One-Time Passcode')
  await passcode.waitFor()
  // Makes phones show their number keys.
  expect(await passcode.getAttribute('inputmode')).toBe('numeric')
  // The code below is typed on the keyboard without naming a field, so it would be lost if the
  // focus were elsewhere.
  await expect.poll(() => passcode.evaluate((field) => field === document.activeElement)).toBe(true)
  // While the passcode is asked for, the address and password it belongs to can't be changed.
  expect([await page.getByLabel('Email').isDisabled(), await password.isDisabled()]).toEqual([true, true])
  await checkAccess(page)
  await page.keyboard.type(backend.site.signIn.authenticatorCode('priya@harbour.example'))
  await page.keyboard.press('Enter')

  await page.getByRole('switch', { name: 'Terms & Conditions' }).click()
  await checkAccess(page)
  await page.getByRole('button', { name: 'Accept' }).click()
  await page.getByRole('heading', { name: /^Good .*, Priya/ }).waitFor()
  await page.waitForURL(`${address}/app/before-home`)
})

test('the link of an e-mail opens the app signed in', async () => {
  const { page, address, backend } = await openApp()
  await page.goto(`${address}/app/login`)
  await page.getByLabel('Email').fill('maya@harbour.example')
  await page.getByRole('button', { name: 'magic link' }).click()
  await checkAccess(page)
  await page.getByRole('button', { name: 'Submit' }).click()
  await page.getByText('A link is on its way to you').waitFor()
  await checkAccess(page)
  // The link's own host is dropped. Its path and query are opened at the address where this test's
  // app runs.
  const { pathname, search } = new URL(backend.site.mailedCodes.sent[0]!.link!)
  await page.goto(address + pathname + search)
  await page.getByRole('heading', { name: /^Good .*, Maya/ }).waitFor()
})
