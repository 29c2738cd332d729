/*
 * Takes people into a site in three ways: by typing its code as a guest, by scanning a QR code,
 * and by choosing it from a list while the request hangs. The scan needs no real camera, because a
 * canvas is painted and handed to the page as a video stream. That replacement is installed before
 * the first page opens.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { checkAccess, openApp } from './app'

test('a guest joins a locked site with its code, and sees it in its own colours', async () => {
  const { page, address } = await openApp()
  await page.goto(address)
  await page.getByRole('combobox').fill('lon')
  await page.getByRole('option', { name: /Longshore/ }).waitFor()
  await checkAccess(page)
  await page.getByRole('option', { name: /Longshore/ }).tap()

  const code = page.getByLabel(/check-in code/)
  await code.fill('10417')
  await code.press('Enter')
  await page.getByText('Check in code does not match').waitFor()
  // Filling replaces the whole text, so the wrong code needs no clearing first.
  await code.fill('77031')
  await code.press('Enter')

  await page.getByRole('button', { name: 'Continue as guest' }).tap()
  await page.getByRole('heading', { name: /^Welcome, / }).waitFor()
  await page.getByText('Longshore Laboratories').waitFor()
  // This function runs inside the page, so it can't use variables of the test. An unregistered
  // custom property comes back as it was written, hence the comparison with a hex colour and not
  // with rgb().
  const colour = () => getComputedStyle(document.documentElement).getPropertyValue('--main-color')
  expect(await page.evaluate(colour)).toBe('#1f6f8b')
  await checkAccess(page)
})

test('a member scans the code at the door of another site', async () => {
  const { page, address, backend } = await openApp()
  backend.site.accounts[0]!.buildings = [1]
  // Init scripts run only in documents that are opened later, so this has to come before the first
  // goto.
  await holdUp(page, doorOfLindenwerft)
  await page.goto(`${address}/login?t=session-of-maya`)
  await page.getByText('Harbour House').waitFor()
  await page.goto(`${address}/app/home/building-check-in`)
  await page.getByRole('button', { name: 'Scan QR code' }).tap()
  await page.waitForURL('**/app/before-home')
  await page.getByText('Lindenwerft').waitFor()
})

test('whoever changes to another site on a weak line reads why it takes so long', async () => {
  const { page, address, backend } = await openApp()
  backend.site.accounts[0]!.buildings = [1]
  await page.goto(`${address}/login?t=session-of-maya`)
  await page.getByText('Harbour House').waitFor()
  await page.goto(`${address}/app/home/building-check-in`)
  await page.getByRole('combobox').fill('linden')
  // The request stays open until the faults are cleared, which gives the notice time to appear.
  // The fault must be set before the tap that sends the request.
  backend.faults.set('/building/set', { kind: 'held' })
  await page.getByRole('option', { name: /Lindenwerft/ }).tap()
  await page.getByText('Your internet connection is slow').waitFor()
  backend.faults.clear()
  await page.waitForURL('**/app/before-home')
  await page.getByText('Lindenwerft').waitFor()
})

/** Lets the page's camera see a QR code. */
const holdUp = (page: Page, code: readonly number[]) =>
  page.addInitScript((rows) => {
    // The drawing has 21 squares of 10 pixels and a margin of 40 on either side: 40 + 210 + 40 =
    // 290. The margin is the four squares of quiet zone that QR readers expect.
    const canvas = Object.assign(document.createElement('canvas'), { width: 290, height: 290 })
    const paper = canvas.getContext('2d')!
    const draw = () => {
      paper.fillStyle = 'white'
      paper.fillRect(0, 0, 290, 290)
      paper.fillStyle = 'black'
      // The highest of the 21 bits is the leftmost square: x = 0 reads bit 20 and x = 20 reads bit
      // 0. A row of 0 stays white.
      for (const [y, row] of rows.entries())
        for (let x = 0; x < 21; x++)
          if ((row >> (20 - x)) & 1) paper.fillRect(40 + x * 10, 40 + y * 10, 10, 10)
    }
    const camera = { kind: 'videoinput' } as MediaDeviceInfo
    navigator.mediaDevices.enumerateDevices = async () => [camera]
    navigator.mediaDevices.getUserMedia = async () => {
      // A captured canvas yields a frame when it is painted, so one drawing could be over before
      // the reader looks. Painting every 50 milliseconds keeps frames coming.
      setInterval(draw, 50)
      return canvas.captureStream()
    }
  }, code)

/** "10419" as a QR code: a row in each number, a square in each bit. */
const doorOfLindenwerft = [
  2087039, 1072193, 1530205, 1527133, 1531741, 1068097, 2086271, 0, 1308311, 202677, 813864, 666101, 545785,
  5575, 2088452, 1069127, 1530077, 1529328, 1525691, 1066793, 2087350,
]
