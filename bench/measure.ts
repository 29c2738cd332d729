import { gzipSync } from 'node:zlib'
import type { BrowserContext, CDPSession, Page as BrowserPage } from 'playwright-core'
import type { Measured } from './figures'
import type { Page } from './screens'

const slowdown = 4
/** What follows the first screen has come by then. */
const settling = 2500

declare global {
  interface Window {
    /** Resolves with the time at which something is drawn within the page's borders. */
    drawn: (selector: string) => Promise<number>
    usefulAt: Promise<number>
  }
}

/** Opens a page on a slowed processor and measures it. */
export async function measure(context: BrowserContext, site: string, wanted: Page): Promise<Measured> {
  const page = await context.newPage()
  const browser = await context.newCDPSession(page)
  await browser.send('Emulation.setCPUThrottlingRate', { rate: slowdown })
  await page.addInitScript(watchDrawing, wanted.useful)
  await page.goto(site + wanted.path, { waitUntil: 'commit' })
  const useful = await page.evaluate(() => window.usefulAt)
  const script = await scriptUntil(page, useful)
  await page.waitForTimeout(settling)
  const heap = await usedMemory(browser)
  const frame = wanted.scrolls ? await longestFrame(page, wanted.scrolls) : undefined
  const tap = await tapUntilShown(page, wanted.tap)
  await page.close()
  return { useful, script, heap, tap, ...(frame && { frame }) }
}

function watchDrawing(useful: string): void {
  const isInSight = (element: Element) => {
    const { left, right, top, bottom } = element.getBoundingClientRect()
    const isWithin = right > 0 && bottom > 0 && left < innerWidth && top < innerHeight
    return isWithin && element.checkVisibility({ visibilityProperty: true })
  }
  window.drawn = (selector) =>
    new Promise((resolve) => {
      const look = () => {
        const found = document.querySelector(selector)
        if (found && isInSight(found)) setTimeout(() => resolve(performance.now()))
        else requestAnimationFrame(look)
      }
      requestAnimationFrame(look)
    })
  window.usefulAt = window.drawn(useful)
}

/** Kilobytes of script that had been asked for by then, as they travel. */
async function scriptUntil(page: BrowserPage, moment: number): Promise<number> {
  const scripts = await page.evaluate(async (until) => {
    const asked = performance.getEntriesByType('resource').filter(({ startTime }) => startTime <= until)
    const names = new Set(asked.map(({ name }) => name).filter((name) => name.endsWith('.js')))
    return Promise.all([...names].map(async (name) => (await fetch(name)).text()))
  }, moment)
  return scripts.reduce((sum, text) => sum + gzipSync(text).length, 0) / 1000
}

async function usedMemory(browser: CDPSession): Promise<number> {
  await browser.send('HeapProfiler.collectGarbage')
  const { usedSize } = await browser.send('Runtime.getHeapUsage')
  return usedSize / 1e6
}

/** Over six thousand pixels, as a finger moves a list that it has pushed. */
async function longestFrame(page: BrowserPage, scrolls: string): Promise<number> {
  return page.locator(scrolls).evaluate(async (list) => {
    let last = await new Promise<number>(requestAnimationFrame)
    let longest = 0
    for (let frame = 0; frame < 120; frame += 1) {
      list.scrollTop += 50
      const now = await new Promise<number>(requestAnimationFrame)
      longest = Math.max(longest, now - last)
      last = now
    }
    if (!list.scrollTop) throw new Error('The list stood still')
    return longest
  })
}

async function tapUntilShown(page: BrowserPage, { on, shows }: Page['tap']): Promise<number> {
  const time = page.evaluate(async (selector) => {
    const tapped = await new Promise<number>((resolve) =>
      addEventListener('pointerup', ({ timeStamp }) => resolve(timeStamp), { capture: true, once: true }),
    )
    return (await window.drawn(selector)) - tapped
  }, shows)
  await page.locator(on).first().tap()
  return time
}
