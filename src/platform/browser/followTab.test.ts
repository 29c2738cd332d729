/*
 * Drives `followTab` with a made-up tab and fake timers. Each step puts a page into the tab, lets
 * a second pass and takes out the news gathered meanwhile, so that every expectation covers that
 * step alone.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { followTab } from './followTab'

beforeEach(() => vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

/**
 * Each call makes a new object, which counts as a new document even at the same address.
 */
const page = (href: string, readyState = 'complete') => ({
  location: { href },
  readyState,
  querySelector: () => ({ innerHTML: `<p>${href}</p>` }),
})

/** A tab as the browser shows it to the app: pages of others throw when they are looked at. */
function openTab() {
  const tab = { closed: false, shown: null as ReturnType<typeof page> | null }
  const guarded = () => {
    if (!tab.shown) throw new DOMException('Blocked a frame', 'SecurityError')
    return tab.shown
  }
  Object.defineProperties(tab, {
    document: { get: guarded },
    location: { get: () => guarded().location },
  })
  const told: unknown[] = []
  const stop = followTab(tab as unknown as Window, {
    address: (address) => told.push(address),
    loaded: (_address, body) => void body().then((markup) => told.push(markup)),
    closed: () => told.push('closed'),
  })
  const show = async (shown: ReturnType<typeof page> | null) => {
    tab.shown = shown
    // Five looks, one every 200 milliseconds: news that came with each look would show up
    // repeatedly.
    await vi.advanceTimersByTimeAsync(1000)
    return told.splice(0)
  }
  return { show, stop, tab, told }
}

test('each page of the own origin is told once when it begins and once when it has loaded, others never', async () => {
  const { show, tab } = openTab()
  expect(await show(page('about:blank'))).toEqual([])
  const slow = page('/a', 'loading')
  expect(await show(slow)).toEqual(['/a'])
  // The same document goes on, so its address isn't told again.
  slow.readyState = 'complete'
  expect(await show(slow)).toEqual(['<p>/a</p>'])
  expect(await show(null)).toEqual([])
  expect(await show(page('/a'))).toEqual(['/a', '<p>/a</p>'])
  tab.closed = true
  expect(await show(null)).toEqual(['closed'])
})

test('whoever stops in the middle of a page hears no more of it', async () => {
  const { show, stop, told } = openTab()
  // Stops at the first news. The page is already complete, so the same look would otherwise tell
  // its markup, too.
  told.push = (...news) => {
    stop()
    return Array.prototype.push.apply(told, news)
  }
  expect(await show(page('/a'))).toEqual(['/a'])
})
