/*
 * Repeats two journeys in WebKit, and skips them where that engine isn't installed. Unlike the
 * other walks, they start the server and the browser separately, with serveApp and openWebKit. The
 * first orders lunch and returns to the home screen, the second loses the file of one screen and
 * tries again.
 */
import type { IncomingMessage } from 'node:http'
import { expect, test } from 'vitest'
import { hasWebKit } from '../scripts/prepare.mjs'
import { serveApp } from './app'
import { openWebKit } from './webkit'

test.runIf(hasWebKit())('in the engine of iPhones, people order lunch, leave, and come back', async () => {
  const { address, backend } = await serveApp()
  const page = await openWebKit()
  const orders = () => backend.site.trades.of(101)
  // Maya may have trades already, so the new one is counted from here.
  const before = orders().length

  await page.open(`${address}/login?t=session-of-maya`)
  await page.see('Good Afternoon, Maya!')
  await page.open(`${address}/partner/_demo/basket?with=desk`)
  await page.tap('Quantity Garden bowl')
  await page.press('2')
  await page.tap('Proceed to Checkout')
  await page.see('Amount to Pay')
  await page.tap('Order')
  await expect.poll(() => orders().length).toBe(before + 1)
  // The newest trade comes first.
  expect(orders()[0]!.tradeItems[0]).toMatchObject({ quantity: 2 })
  await page.see('Accepted')
  await page.open(`${address}/app/home`)
  await page.see('Nearby outlets')
})

test.runIf(hasWebKit())(
  'in the engine of iPhones, a screen that a weak signal has lost opens later',
  async () => {
    const { address, files } = await serveApp()
    const page = await openWebKit()
    let isLost = true
    // Put ahead of the server's own listeners, so the connection is cut before they can answer.
    files.prependListener('request', ({ socket, url }: IncomingMessage) => {
      if (isLost && url!.includes('RedeemScreen')) socket.destroy()
    })

    await page.open(`${address}/login?t=session-of-maya`)
    await page.tap('More')
    await page.tap('Redeem')
    await page.tap('OK')
    isLost = false
    // The page isn't reloaded, so the app itself has to ask again for what it failed to get.
    await page.tap('More')
    await page.tap('Redeem')
    await page.see('Redeem referral')
  },
)
