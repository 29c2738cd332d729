import type { BrowserAbility, OpenPage } from '../platform'
import { documentIn, followTab } from './followTab'

export function browserTabs(): BrowserAbility {
  return {
    reachesPages: true,
    open(address, where) {
      if (where !== 'ownView' && where !== 'system') return closable(address)
      if (where === 'ownView') location.assign(address)
      else window.open(address, '_blank', 'noopener')
      return { close() {}, follow: () => () => {} }
    },
  }
}

/** The page may not steer the app. `noopener` would see to that too, but then nobody could close the page. */
function closable(address: string): OpenPage {
  const page = window.open('', '_blank')
  if (!page) throw new Error('The browser has blocked the page')
  page.opener = null
  page.location.assign(address)
  const following = new Set<() => void>()
  return {
    close() {
      for (const stop of following) stop()
      // A page of another host has lost its opener, and can only close itself.
      if (documentIn(page)) page.close()
    },
    follow(news) {
      const stop = followTab(page, news)
      following.add(stop)
      return stop
    },
  }
}
