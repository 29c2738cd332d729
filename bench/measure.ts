import { setTimeout as wait } from 'node:timers/promises'
import { gzipSync } from 'node:zlib'
import type { OpenPage, Phone } from './browser'
import type { Measured } from './figures'
import type { Page } from './screens'

/** What follows the first screen has come by then. */
const settling = 2500

declare global {
  interface Window {
    /** Resolves with the time at which something is drawn within the page's borders. */
    drawn: (selector: string, text?: string) => Promise<number>
    usefulAt: Promise<number>
  }
}

/** Opens a page on a slowed processor and measures it. */
export async function measure(phone: Phone, site: string, wanted: Page): Promise<Measured> {
  const page = await phone.open()
  await page.slowDown()
  await page.prepare(watchDrawing, wanted.useful)
  await page.goTo(site + wanted.path)
  const useful = await page.evaluate(() => window.usefulAt)
  const script = await scriptUntil(page, useful)
  await wait(settling)
  const heap = await usedMemory(page)
  const frame = wanted.scrolls ? await longestFrame(page, wanted.scrolls) : undefined
  if (wanted.before) {
    await tapUntilShown(page, wanted.before)
    await wait(settling)
  }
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
  window.drawn = (selector, text = '') =>
    new Promise((resolve) => {
      const look = () => {
        const all = [...document.querySelectorAll(selector)]
        const found = text ? all.find((each) => each.textContent.includes(text)) : all[0]
        if (found && isInSight(found)) setTimeout(() => resolve(performance.now()))
        else requestAnimationFrame(look)
      }
      requestAnimationFrame(look)
    })
  window.usefulAt = window.drawn(useful)
}

/** Kilobytes of script that had been asked for by then, as they travel. */
async function scriptUntil(page: OpenPage, moment: number): Promise<number> {
  const scripts = await page.evaluate(async (until) => {
    const asked = performance.getEntriesByType('resource').filter(({ startTime }) => startTime <= until)
    const names = new Set(asked.map(({ name }) => name).filter((name) => name.endsWith('.js')))
    return Promise.all([...names].map(async (name) => (await fetch(name)).text()))
  }, moment)
  return scripts.reduce((sum, text) => sum + gzipSync(text).length, 0) / 1000
}

async function usedMemory(page: OpenPage): Promise<number> {
  await page.send('HeapProfiler.collectGarbage')
  const { usedSize } = await page.send('Runtime.getHeapUsage')
  return Number(usedSize) / 1e6
}

/** Over six thousand pixels, as a finger moves a list that it has pushed. */
async function longestFrame(page: OpenPage, scrolls: string): Promise<number> {
  return page.evaluate(async (selector) => {
    const list = document.querySelector(selector)!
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
  }, scrolls)
}

async function tapUntilShown(page: OpenPage, { on, ...result }: Page['tap']): Promise<number> {
  const time = page.evaluate(async ({ shows, says }) => {
    const tapped = await new Promise<number>((resolve) =>
      addEventListener('pointerup', ({ timeStamp }) => resolve(timeStamp), { capture: true, once: true }),
    )
    return (await window.drawn(shows, says)) - tapped
  }, result)
  await page.tap(on)
  return time
}
