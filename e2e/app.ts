import { join } from 'node:path'
import axe from 'axe-core'
import { chromium, type Locator, type Page, type Request } from 'playwright-core'
import { preview, type PreviewServer } from 'vite'
import { expect, inject, onTestFinished } from 'vitest'
import { listen } from '../backend/listen'
import { surveyHost } from '../scripts/surveyHost'
import { startBackend, type TestBackend } from '../testing/backend'

const home = join(import.meta.dirname, '..')

interface ServedApp {
  /** Where the app is served, without a slash at its end. */
  address: string
  /** Sends the files of the app. */
  files: PreviewServer['httpServer']
  /** The records, faults and requests of this walk's own demonstration site. */
  backend: TestBackend
  stopBackend: () => Promise<void>
  restartBackend: () => Promise<void>
}

interface OpenApp extends ServedApp {
  page: Page
  /** Takes the page's network away once it has the code that it fetches ahead. */
  loseNetwork: () => Promise<void>
}

/** The built app with a backend of its own. Both end with the walk. */
export async function serveApp(build = inject('build')): Promise<ServedApp> {
  const backend = startBackend()
  let server = await listen(backend)
  onTestFinished(() => server.close())

  const host = `http://localhost:${server.port}`
  const site = await preview({
    configFile: false,
    root: home,
    logLevel: 'silent',
    build: { outDir: build },
    preview: {
      port: 0,
      proxy: { '^/(partner|logs|images|documents)\\b': { target: host }, ...surveyHost(host) },
    },
  })
  onTestFinished(() => site.close())

  return {
    address: site.resolvedUrls!.local[0]!.replace(/\/$/, ''),
    files: site.httpServer,
    backend,
    stopBackend: () => server.close(),
    async restartBackend() {
      server = await listen(backend, server.port)
    },
  }
}

/**
 * The served app on a phone-sized page that is still empty. An unexpected error in the page, a breach of its security
 * policy or a request that nobody answers fails the walk; a picture of a failed walk's last moment lies in `.walks/`.
 */
export async function openApp(build?: string): Promise<OpenApp> {
  const served = await serveApp(build)
  const browser = await chromium.launch({
    executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium',
    // Frames stay in the page's process: in one of their own, a tap that closes its frame sometimes never ends.
    args: ['--disable-background-networking', '--disable-site-isolation-trials'],
  })
  onTestFinished(() => browser.close())
  const page = await browser.newPage({
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
    locale: 'en-GB',
  })
  await page.addInitScript(shieldRestingTaps)
  const troubles = watchTroubles(page)
  const codeOnItsWay = watchCode(page)
  onTestFinished(async ({ task }) => {
    if (task.result?.state === 'fail') await page.screenshot({ path: join(home, `.walks/${task.name}.png`) })
    expect(troubles, 'troubles in the page').toEqual([])
  })

  return {
    ...served,
    page,
    async loseNetwork() {
      // The side menu comes when the start is over, and so does what the next screens need.
      await page.locator('ion-menu').waitFor({ state: 'attached' })
      await expect.poll(() => codeOnItsWay.size, { message: 'Code on its way' }).toBe(0)
      await page.context().setOffline(true)
    },
  }
}

/** Runs in the page: covers it while the app ignores taps, so that a walk waits with its own. */
function shieldRestingTaps(): void {
  const shield = new CSSStyleSheet()
  const resting = ':root:not([data-haste]) [data-taps=off]'
  shield.replaceSync(`${resting}::after { content: ''; position: fixed; inset: 0; z-index: 100000 }`)
  document.adoptedStyleSheets.push(shield)
  // A walk may scroll and at once tap in the same place, which the app would take for a stray tap.
  const beginAnew = () =>
    document.documentElement.hasAttribute('data-haste') || dispatchEvent(new PointerEvent('pointercancel'))
  addEventListener('pointerdown', beginAnew, true)
}

/** The browser reports breaches of the policy as errors on its console, among answers with an error status. */
function watchTroubles(page: Page): string[] {
  const troubles: string[] = []
  page.on('pageerror', (error) => troubles.push(error.stack ?? error.message))
  page.on('console', (message) => {
    const isAnswer = message.text().startsWith('Failed to load resource')
    if (message.type() === 'error' && !isAnswer) troubles.push(message.text())
  })
  return troubles
}

function watchCode(page: Page): ReadonlySet<Request> {
  const onItsWay = new Set<Request>()
  page.on('request', (request) => request.url().includes('/assets/') && onItsWay.add(request))
  page.on('requestfinished', (request) => onItsWay.delete(request))
  page.on('requestfailed', (request) => onItsWay.delete(request))
  return onItsWay
}

/** Fails for whatever keeps people with a screen reader, a keyboard or weak eyes from using what the page shows. */
export async function checkAccess(page: Page): Promise<void> {
  await page.evaluate(axe.source)
  // While something fades in, its colours are too faint.
  await expect.poll(() => page.evaluate(barriers)).toEqual([])
}

/** Expects the focus on this control: there, keyboards and screen readers go on. */
export const expectFocus = (control: Locator): Promise<void> =>
  expect.poll(() => control.and(control.page().locator(':focus')).count(), { message: 'Focus' }).toBe(1)

/** Does something as hurried people do. Otherwise, a walk waits until a screen or a window takes taps. */
export async function inHaste<Result>(page: Page, go: () => Promise<Result>): Promise<Result> {
  const waits = (isPatient: boolean) =>
    page.evaluate((now) => document.documentElement.toggleAttribute('data-haste', !now), isPatient)
  await waits(false)
  const result = await go()
  await waits(true)
  return result
}

/**
 * Taps again and again in one place, as people do when a phone seems slow. What comes to lie there must not take these
 * taps. They carry their own time, since a busy machine sends them late. `pause`: milliseconds between them.
 */
export const tapImpatiently = (page: Page, x: number, y: number, pause = 200): Promise<void> =>
  inHaste(page, async () => {
    const phone = await page.context().newCDPSession(page)
    const start = Date.now() / 1000
    for (let tap = 0; tap < 6; tap += 1) {
      const timestamp = start + (tap * pause) / 1000
      await phone.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x, y }], timestamp })
      await phone.send('Input.dispatchTouchEvent', {
        type: 'touchEnd',
        touchPoints: [],
        timestamp: timestamp + 0.05,
      })
      await page.waitForTimeout(pause)
    }
    await phone.detach()
  })

/** Runs in the page. */
async function barriers(): Promise<string[]> {
  const { axe: inspector } = window as unknown as { axe: typeof axe }
  const { violations } = await inspector.run({ resultTypes: ['violations'] })
  // A screen is announced by its heading.
  const counts = ['serious', 'critical', 'page-has-heading-one']
  const found = violations
    .filter(({ id, impact }) => counts.includes(id) || counts.includes(impact ?? ''))
    .flatMap(({ help, nodes }) => nodes.map(({ target }) => `${help}: ${target.join(' ')}`))
  // A screen reader that comes to what is hidden there would move the whole screen out of sight.
  const { clientHeight, scrollHeight } = document.querySelector('main')!
  if (scrollHeight > clientHeight) found.push('Something lies below the screen')
  const isWide = ({ clientWidth, scrollWidth }: Element) => scrollWidth > clientWidth
  if ([...document.querySelectorAll('main .content')].some(isWide))
    found.push('Something lies beside the screen')
  return found
}
