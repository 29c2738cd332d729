import type { Page, Request } from 'playwright-core'
import { expect, test } from 'vitest'
import { openApp } from './app'

test('people sign in, and the app stands on its own feet while the backend is away', async () => {
  const { page, address, backend, stopBackend, restartBackend } = await openApp()
  const landing = page.getByRole('heading', { name: /^Good .*, Maya/ })
  await page.clock.install()

  await page.goto(address)
  await page.waitForURL('**/app/home/building-check-in-guest')
  const asked = () => backend.requests.filter(({ url }) => !/[?&]er=/.test(url))
  await expect.poll(() => asked().length).toBeGreaterThan(0)
  for (const { headers } of asked())
    expect([headers.get('Version'), headers.get('X-Auth-Token')]).toEqual(['2.35.20', 'null'])

  await page.goto(`${address}/login?t=session-of-maya`)
  await landing.waitFor()
  await page.waitForURL(`${address}/app/before-home`)
  expect(await stored(page)).toContain('authToken')
  expect(await stored(page)).not.toContain('session-of-maya')

  // The phone stores the answers once the first screen shows.
  for (const answer of ['/customer/retrieve', '/store/listV2', '/building/list'])
    await expect.poll(() => stored(page)).toContain(answer)
  await stopBackend()
  backend.site.buildings[0]!.homeMessage = 'Pancakes until ten'
  await page.reload()
  await landing.waitFor()
  // The app looks for a missing backend twice as often. The page may need a moment to notice an answer.
  await nextProbe(page)
  await expect.poll(() => nextProbe(page)).toBeLessThan(20)
  await restartBackend()
  await nextProbe(page)
  await expect.poll(() => nextProbe(page)).toBeGreaterThan(25)

  await page.reload()
  await page.getByText('Pancakes until ten').waitFor()
})

/** Lets time pass in the page until it looks for its backend. Resolves with the seconds once it knows the answer. */
async function nextProbe(page: Page): Promise<number> {
  const probes: Request[] = []
  const notice = (request: Request) => {
    if (request.url().includes('/currency/ping')) probes.push(request)
  }
  page.on('request', notice)
  let seconds = 0
  for (; !probes.length; seconds += 1) await page.clock.runFor(1000)
  page.off('request', notice)
  await probes[0]!.response()
  return seconds
}

/** Everything that the page has kept, as it lies there. */
const stored = (page: Page) =>
  page.evaluate(async () => {
    const opening = indexedDB.open('keyval-store')
    await new Promise((resolve) => (opening.onsuccess = resolve))
    const store = opening.result.transaction('keyval').objectStore('keyval')
    const [keys, values] = [store.getAllKeys(), store.getAll()]
    await new Promise((resolve) => (values.onsuccess = resolve))
    opening.result.close()
    return JSON.stringify([keys.result, values.result, { ...localStorage }, { ...sessionStorage }])
  })
