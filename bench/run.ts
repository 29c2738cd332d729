/*
 * Runs the whole benchmark: it prints the timings of large menus, starts a backend and a preview
 * server for each of the two builds, then measures every chosen screen in both and prints its
 * report. Each screen gets a fresh site and a fresh browser, while the servers keep their
 * addresses throughout. A screen that fails prints its error and sets the exit code, and the next
 * one still has its turn.
 */
import { join } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import { preview } from 'vite'
import { createBackend } from '../backend/app'
import { listen } from '../backend/listen'
import type { Site } from '../backend/site/site'
import { startBrowser, type Phone } from './browser'
import { heading, report, type Measured } from './figures'
import { measure } from './measure'
import { reportMenus } from './menus'
import { screens, type Screen } from './screens'

const home = join(import.meta.dirname, '..')
/** Rounds that fill the browser's caches. */
const warmUp = 2
/**
 * With an odd number, the median is a figure that one run really had.
 */
const rounds = 7

/** `wanted`: part of the names of the screens to measure. */
export async function run(wanted = ''): Promise<void> {
  console.log(reportMenus())
  let { site, fetch } = createBackend()
  // The arrow function looks up `fetch` at each request, so the loop below can put a new backend
  // behind the same port. Passing `fetch` itself would keep the first one.
  const backend = await listen({ fetch: (request) => fetch(request) })
  process.env.BACKEND = `http://localhost:${backend.port}`
  const [app, yardstick] = [await serve('app'), await serve('yardstick')]
  for (const screen of screens.filter(({ name }) => name.includes(wanted))) {
    // What one screen needs would slow down the next one.
    ;({ site, fetch } = createBackend())
    // The site is changed before the phone signs in, so nothing that the phone keeps is older than
    // the change.
    screen.prepare?.(site)
    const phone = await startBrowser()
    try {
      console.log(await compare(phone, screen, { app: app.address, yardstick: yardstick.address }, site))
    } catch (error) {
      console.log(`${heading(screen.name)}\n  ✗ ${(error as Error).message}`)
      process.exitCode = 1
    }
    // This is reached after a failure, too, as the catch above does not throw again.
    await phone.close()
  }
  await Promise.all([app.close(), yardstick.close(), backend.close()])
}

async function compare(
  phone: Phone,
  screen: Screen,
  { app, yardstick }: Record<'app' | 'yardstick', string>,
  site: Site,
): Promise<string> {
  // The session outlasts the visit because all pages of a phone share one profile. The yardstick
  // gets no sign-in.
  await signIn(phone, app)
  const runs: Record<'app' | 'yardstick', Measured[]> = { app: [], yardstick: [] }
  // The two take turns, since the machine has moods.
  for (let round = 0; round < warmUp + rounds; round += 1) {
    // The phone keeps what the last round changed.
    if (screen.visited) await visit(phone, app + screen.visited)
    const ours = await measure(phone, app, screen.app, site)
    const plain = await measure(phone, yardstick, screen.yardstick, site)
    // Of the nine rounds, 0 and 1 are thrown away and 2 to 8 are kept.
    if (round >= warmUp) {
      runs.app.push(ours)
      runs.yardstick.push(plain)
    }
  }
  return report(screen, runs.app, runs.yardstick)
}

async function serve(folder: string) {
  const server = await preview({
    root: home,
    logLevel: 'silent',
    build: { outDir: `.bench/${folder}` },
    preview: { port: 0 },
  })
  // Port 0 lets the system choose a free one, so the address is known only now. Its last slash
  // goes, since the paths added to it begin with one.
  return {
    address: server.resolvedUrls!.local[0]!.replace(/\/$/, ''),
    close: () => server.close(),
  }
}

const signIn = (phone: Phone, app: string) => visit(phone, `${app}/login?t=session-of-maya`)

async function visit(phone: Phone, address: string): Promise<void> {
  const page = await phone.open()
  await page.goTo(address)
  // Meanwhile the phone keeps what it needs the next time.
  await wait(6000)
  await page.close()
}
