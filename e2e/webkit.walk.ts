import { expect, test } from 'vitest'
import { hasWebKit } from '../scripts/prepare.mjs'
import { serveApp } from './app'
import { openWebKit, see, tap } from './webkit'

test.runIf(hasWebKit())('in the engine of iPhones, people order lunch, leave, and come back', async () => {
  const { address, backend } = await serveApp()
  const page = await openWebKit()
  const orders = () => backend.site.trades.of(101).length
  const before = orders()

  await page.get(`${address}/login?t=session-of-maya`)
  await see(page, 'Good Afternoon, Maya!')
  await page.get(`${address}/partner/_demo/basket?with=desk`)
  await tap(page, 'Proceed to Checkout')
  await see(page, 'Amount to Pay')
  await tap(page, 'Order')
  await expect.poll(orders).toBe(before + 1)
  await see(page, 'Accepted')
  await page.get(`${address}/app/home`)
  await see(page, 'Nearby outlets')
})
