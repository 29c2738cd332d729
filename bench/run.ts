import { join } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import { preview } from 'vite'
import { createBackend } from '../backend/app'
import { listen } from '../backend/listen'
import { startBrowser, type Phone } from './browser'
import { report, type Measured } from './figures'
import { measure } from './measure'
import { reportMenus } from './menus'
import { screens } from './screens'

const home = join(import.meta.dirname, '..')
/** By then the browser's caches are filled. */
const warmUp = 2
const rounds = 7

export async function run(): Promise<void> {
  console.log(reportMenus())
  const { site, fetch } = createBackend()
  const backend = await listen({ fetch })
  process.env.BACKEND = `http://localhost:${backend.port}`
  const [app, yardstick] = [await serve('app'), await serve('yardstick')]
  for (const screen of screens) {
    screen.prepare?.(site)
    const phone = await startBrowser()
    await signIn(phone, app.address)
    if (screen.visited) await visit(phone, app.address + screen.visited)
    const runs: Record<'app' | 'yardstick', Measured[]> = { app: [], yardstick: [] }
    // The two take turns, since the machine has moods.
    for (let round = 0; round < warmUp + rounds; round += 1) {
      const ours = await measure(phone, app.address, screen.app)
      const plain = await measure(phone, yardstick.address, screen.yardstick)
      if (round >= warmUp) {
        runs.app.push(ours)
        runs.yardstick.push(plain)
      }
    }
    await phone.close()
    console.log(report(screen, runs.app, runs.yardstick))
  }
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

const signIn = (phone: Phone, app: string) => visit(phone, `${app}/login?t=session-of-maya`)

async function visit(phone: Phone, address: string): Promise<void> {
  const page = await phone.open()
  await page.goTo(address)
  // Everything that the phone needs the next time is kept by then.
  await wait(6000)
  await page.close()
}
