/*
 * Opens one page in the phone's browser and takes its figures: the time until something useful
 * shows, script size, memory, the longest frame and the time of a tap. The order of steps in
 * measure matters: the slowdown and the watcher must be there before the page loads, and memory is
 * read before scrolling and tapping add to it. Functions given to evaluate or prepare travel as
 * source text, so they can use nothing but their argument and what the page has, such as the
 * window.drawn that watchDrawing leaves there.
 */
import { setTimeout as wait } from 'node:timers/promises'
import { gzipSync } from 'node:zlib'
import type { Site } from '../backend/site/site'
import type { OpenPage, Phone } from './browser'
import type { Measured } from './figures'
import type { Page, Result } from './screens'

/** Milliseconds by which what follows the first screen has come. */
const settling = 2500
/** Milliseconds after which nothing shows any more. */
const patience = 60_000

declare global {
  interface Window {
    /** Resolves with the time at which something is drawn within the page's borders. */
    drawn: (selector: string, text?: string) => Promise<number>
    /**
     * Milliseconds since the navigation began, where the page's performance clock starts.
     */
    usefulAt: Promise<number>
  }
}

/** Opens a page on a slowed processor and measures it. `site`: whose orders it shows. */
export async function measure(phone: Phone, address: string, wanted: Page, site: Site): Promise<Measured> {
  const page = await phone.open()
  await page.slowDown()
  await page.prepare(watchDrawing, wanted.useful)
  await page.goTo(address + wanted.path)
  const useful = await inTime(
    page.evaluate(() => window.usefulAt),
    wanted.useful,
  )
  const script = await scriptUntil(page, useful)
  await wait(settling)
  const heap = await usedMemory(page)
  const frame = wanted.scrolls ? await longestFrame(page, wanted.scrolls) : undefined
  if (wanted.before) {
    await timeUntilShown(page, site, wanted.before)
    await wait(settling)
  }
  const tap = await timeUntilShown(page, site, wanted.tap)
  await page.close()
  // Without a frame the key is missing altogether, and the report then leaves out its row.
  return { useful, script, heap, tap, ...(frame && { frame }) }
}

function watchDrawing(useful: string): void {
  const isInSight = (element: Element) => {
    const { left, right, top, bottom } = element.getBoundingClientRect()
    // A part in sight is enough: on a screen 390 wide, an element from 380 to 450 counts, one that
    // starts at 390 does not.
    const isWithin = right > 0 && bottom > 0 && left < innerWidth && top < innerHeight
    return isWithin && element.checkVisibility({ visibilityProperty: true })
  }
  window.drawn = (selector, text = '') =>
    new Promise((resolve) => {
      const look = () => {
        const all = [...document.querySelectorAll(selector)]
        // Only the first match is looked at. While that one is out of sight, a later one in sight
        // does not end the wait.
        const found = text ? all.find((each) => each.textContent.includes(text)) : all[0]
        // Frame callbacks run before their frame is painted. The timeout comes as a later task, so
        // that the drawing is counted as a rule.
        if (found && isInSight(found)) setTimeout(() => resolve(performance.now()))
        else requestAnimationFrame(look)
      }
      requestAnimationFrame(look)
    })
  window.usefulAt = window.drawn(useful)
}

/** Kilobytes of script that had been asked for by a moment, as they travel. */
async function scriptUntil(page: OpenPage, moment: number): Promise<number> {
  const scripts = await page.evaluate(async (until) => {
    const asked = performance.getEntriesByType('resource').filter(({ startTime }) => startTime <= until)
    const names = new Set(asked.map(({ name }) => name).filter((name) => name.endsWith('.js')))
    // The scripts are fetched again as text and gzipped by the benchmark, so the figure does not
    // depend on whether the server compresses them.
    return Promise.all([...names].map(async (name) => (await fetch(name)).text()))
  }, moment)
  return scripts.reduce((sum, text) => sum + gzipSync(text).length, 0) / 1000
}

async function usedMemory(page: OpenPage): Promise<number> {
  // Without this, objects that nothing uses any more would count as well.
  await page.send('HeapProfiler.collectGarbage')
  const { usedSize } = await page.send('Runtime.getHeapUsage')
  return Number(usedSize) / 1e6
}

/** The longest frame over six thousand pixels, as a finger moves a list that it has pushed. */
async function longestFrame(page: OpenPage, scrolls: string): Promise<number> {
  return page.evaluate(async (selector) => {
    const list = document.querySelector(selector)!
    // The promise hands its resolve function to requestAnimationFrame, so it gives the frame's
    // time.
    let last = await new Promise<number>(requestAnimationFrame)
    let longest = 0
    for (let frame = 0; frame < 120; frame += 1) {
      list.scrollTop += 50
      const now = await new Promise<number>(requestAnimationFrame)
      longest = Math.max(longest, now - last)
      last = now
    }
    // A list that cannot scroll would otherwise pass with short frames.
    if (!list.scrollTop) throw new Error('The list stood still')
    return longest
  }, scrolls)
}

async function timeUntilShown(page: OpenPage, site: Site, { on, ...result }: Page['tap']): Promise<number> {
  const shown =
    typeof on === 'string' ? tapUntilShown(page, on, result) : newsUntilShown(page, () => on(site), result)
  return inTime(shown, result.says ?? result.shows)
}

async function tapUntilShown(page: OpenPage, button: string, result: Result): Promise<number> {
  // This is not awaited yet: the listener has to be sent before the tap, and its answer comes only
  // after the result is drawn. Awaiting it here would wait for a tap that never happens.
  const time = page.evaluate(async ({ shows, says }) => {
    // An event's timeStamp is on the same clock as performance.now, so the time before its
    // handlers run counts, too. Capturing on the window hears it even if the page stops it further
    // down.
    const tapped = await new Promise<number>((resolve) =>
      addEventListener('pointerup', ({ timeStamp }) => resolve(timeStamp), { capture: true, once: true }),
    )
    return (await window.drawn(shows, says)) - tapped
  }, result)
  await page.tap(button)
  return time
}

async function newsUntilShown(page: OpenPage, happen: () => void, result: Result): Promise<number> {
  // The start is read from the page's clock, since the benchmark's own process counts from another
  // moment.
  const start = await page.evaluate(() => performance.now())
  happen()
  return (await page.evaluate(({ shows, says }) => window.drawn(shows, says), result)) - start
}

async function inTime<Time>(shown: Promise<Time>, what: string): Promise<Time> {
  const timer = new AbortController()
  const never = wait(patience, undefined, { signal: timer.signal }).then(() => {
    throw new Error(`“${what}” hasn’t shown after ${patience / 1000} seconds`)
  })
  try {
    return await Promise.race([shown, never])
  } finally {
    // Stops the timer, which would otherwise keep the process alive for up to a minute. The
    // rejection that this causes in `never` is already handled by the race.
    timer.abort()
  }
}
