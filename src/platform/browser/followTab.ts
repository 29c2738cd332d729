import type { PageNews } from '../platform'

const LOOK_EVERY = 200

/** A browser tells nothing of another tab, so the app looks. It sees the pages of its own origin alone. */
export function followTab(tab: Window, news: PageNews): () => void {
  let begun: Document | null = null
  let loaded: Document | null = null
  let over = false

  function look(): void {
    if (tab.closed) {
      stop()
      news.closed?.()
      return
    }
    const shown = documentIn(tab)
    if (!shown || shown.location.href === 'about:blank') return
    const address = shown.location.href
    if (shown !== begun) {
      begun = shown
      news.address?.(address)
    }
    if (!over && shown !== loaded && shown.readyState === 'complete') {
      loaded = shown
      news.loaded?.(address, async () => shown.querySelector('body')?.innerHTML ?? '')
    }
  }

  const timer = setInterval(look, LOOK_EVERY)
  function stop(): void {
    over = true
    clearInterval(timer)
  }
  return stop
}

/** The document of a tab; null: the page is somebody else's. */
export function documentIn(tab: Window): Document | null {
  try {
    return tab.document
  } catch {
    return null
  }
}
