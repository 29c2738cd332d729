/*
 * Builds the app anew while a page has it open, and checks that the person gets the new version
 * with basket and meeting room intact. The new build goes into the folder that is being served, so
 * the test works on a temporary copy and leaves the shared build as it was.
 */
import { cp, mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, inject, onTestFinished, test } from 'vitest'
import { openApp } from './app'
import { build } from './build'

test('people who have the app open during a release get the new one, and order there what they chose', async () => {
  const folder = await mkdtemp(join(tmpdir(), 'release-'))
  // Registered before the copying starts, so the folder goes away even when a later step fails.
  onTestFinished(() => rm(folder, { recursive: true }))
  await cp(inject('build'), folder, { recursive: true })
  const { page, address, backend } = await openApp(folder)
  const button = (name: string | RegExp) => page.getByRole('button', { name })
  const kitchen = backend.site.stores.find(({ id }) => id === 11)!
  kitchen.meetingRooms = [{ id: 2, name: 'Floor 2', roomType: 'meeting_room' }]
  const placed = () => backend.site.trades.of(101)
  const before = placed().length

  await page.goto(`${address}/login?t=session-of-maya`)
  await page.waitForURL('**/app/before-home')
  await page.goto(`${address}/partner/_demo/basket?with=desk`)
  await button('Proceed to Checkout').tap()
  await button(/Your order will arrive at/).tap()
  await page.locator('ion-modal').getByText('Floor 2').tap()
  await page.locator('ion-modal').waitFor({ state: 'detached' })

  // In another form, the same code has other files.
  await build(folder, '--minify', 'false')
  // The app may have missed a file already, and say so above this button.
  await page.getByText('Add Voucher Code').dispatchEvent('click')
  await page.getByText('The app has been updated').waitFor()
  // Several files may be missing at once, yet people must see a single alert.
  expect(await page.locator('ion-alert').count()).toBe(1)
  await button('Update').tap()
  // The room chosen before the update has to be on the button again without another choice.
  await button(/Your order will arrive at.*Floor 2/).waitFor()
  await button(/^Order$/).tap()
  await page.waitForURL('**/app/latest-order**')
  // Exactly one order was added, and the newest, at index 0, goes to room 2, which is Floor 2.
  expect([placed().length, placed()[0]!.meetingRoomId]).toEqual([before + 1, 2])
})
