import { join } from 'node:path'
import { chromium, type BrowserContext } from 'playwright-core'
import { preview } from 'vite'
import { createBackend } from '../backend/app'
import { listen } from '../backend/listen'
import { report, type Measured } from './figures'
import { measure } from './measure'
import { reportMenus } from './menus'
import { screens } from './screens'

const home = join(import.meta.dirname, '..')
const rounds = 5

export async function run(): Promise<void> {
  console.log(reportMenus())
  const { site, fetch } = createBackend()
  const backend = await listen({ fetch })
  process.env.BACKEND = `http://localhost:${backend.port}`
  const [app, yardstick] = [await serve('app'), await serve('yardstick')]
  const browser = await chromium.launch({
    executablePath: process.env.CHROMIUM,
    args: ['--disable-background-networking'],
  })
  for (const screen of screens) {
    screen.prepare?.(site)
    const context = await browser.newContext({
      viewport: { width: 390, height: 844 },
      hasTouch: true,
      isMobile: true,
      locale: 'en-GB',
    })
    await signIn(context, app.address)
    const runs: Record<'app' | 'yardstick', Measured[]> = { app: [], yardstick: [] }
    // The first round fills the browser's caches. The others take turns, since the machine has moods.
    for (let round = 0; round <= rounds; round += 1) {
      const ours = await measure(context, app.address, screen.app)
      const plain = await measure(context, yardstick.address, screen.yardstick)
      if (round) {
        runs.app.push(ours)
        runs.yardstick.push(plain)
      }
    }
    await context.close()
    console.log(report(screen.name, runs.app, runs.yardstick))
  }
  await browser.close()
  await Promise.all([app.close(), yardstick.close(), backend.close()])
}

async function serve(folder: string) {
  const server = await preview({
    root: home,
    logLevel: 'silent',
    build: { outDir: `.bench/${folder}` },
    preview: { port: 0 },
  })
  return {
    address: server.resolvedUrls!.local[0]!.replace(/\/$/, ''),
    close: () => server.close(),
  }
}

async function signIn(context: BrowserContext, app: string): Promise<void> {
  const page = await context.newPage()
  await page.goto(`${app}/login?t=session-of-maya`)
  await page.locator('h1').waitFor()
  await page.waitForTimeout(3000)
  await page.close()
}
