/*
 * Runs the app's phone build in a page with a played Android phone behind it, and walks through
 * sign-in, a message, a link and the back button. What the app asks of the phone is read from
 * `phone.calls` and `phone.stored`, and the test acts on the app with `tell` and `pressBack`.
 * `playPhone` has to come before the first `goto`, because its script is put into pages as they
 * load.
 */
import { join } from 'node:path'
import { expect, inject, test } from 'vitest'
import { demonstrationPassword } from '../backend/site/accounts'
import { openApp } from './app'
import { build } from './build'
import { playPhone } from './playedPhone'

test('in a phone’s web view, the app asks and keeps through the phone, and follows its messages, links and back button', async () => {
  const folder = join(inject('build'), 'phone')
  await build(folder, '--mode', 'phone')
  const { address, backend, page } = await openApp(folder)
  const phone = await playPhone(page, backend.fetch)
  const asked: string[] = []
  // Sees what the page itself requests. What the app asks through the phone's HTTP plugin goes to
  // `backend.fetch` and does not show up here, so the check for `/partner` below proves which way
  // was taken.
  page.on('request', (request) => asked.push(new URL(request.url()).pathname))
  await page.goto(address)
  const leaves = () => phone.calls.filter((call) => call === 'App.minimizeApp').length
  await page.getByRole('heading', { name: 'Rejoignez votre site' }).waitFor()
  await phone.pressBack()
  await expect.poll(leaves).toBe(1)
  await page.goto(`${address}/app/login`)
  await page.getByLabel('E-mail').fill('maya@harbour.example')
  await page.getByLabel('Mot de passe', { exact: true }).fill(demonstrationPassword)
  await page.keyboard.press('Enter')
  const landing = page.getByRole('heading', { name: /^Good .*, Maya/ })
  await landing.waitFor()
  expect(asked.filter((path) => path.startsWith('/partner'))).toEqual([])
  expect(phone.stored.get('values')).toContain('authToken')
  const told = () => backend.requestsTo('/customer/pushToken').length
  await expect.poll(told).toBe(1)

  const message = { notificationId: '1', title: 'Weavers Table', body: 'Your lunch is ready' }
  const notice = page.getByText(message.body)
  await phone.tell('OneSignalCapacitor', 'notificationForegroundWillDisplay', message)
  await notice.waitFor()
  expect(phone.calls).toContain('OneSignalCapacitor.preventDefault')
  // The first press closes the notice and must not leave the app, so the count stays at 1. The
  // second finds nothing to close and makes it 2.
  await phone.pressBack()
  await notice.waitFor({ state: 'detached' })
  expect(leaves()).toBe(1)
  await phone.pressBack()
  await expect.poll(leaves).toBe(2)

  // A tapped message and a link open the app.
  await page.goto('about:blank')
  // Loading the blank page has emptied the phone's listeners, so both events wait there until the
  // app loads and listens again.
  await phone.tell('OneSignalCapacitor', 'notificationClick', { notification: message, result: {} })
  await phone.tell('App', 'appUrlOpen', { url: 'https://dining.example/support?link=app.about' })
  await page.goto(address)
  await notice.waitFor()
  await page.getByRole('button', { name: 'OK' }).click()
  await page.getByRole('heading', { name: 'About' }).waitFor()
})
