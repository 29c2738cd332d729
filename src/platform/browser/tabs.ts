import type { BrowserAbility, OpenPage } from '../platform'
import { documentIn, followTab } from './followTab'

/**
 * Asks people for a tap, and calls `open` within it, which says whether the page is open. Resolves once they have
 * answered, or `until` made it needless.
 */
export type AskForTap = (open: () => boolean, until: Promise<unknown>) => Promise<unknown>

export function browserTabs(askForTap: AskForTap): BrowserAbility {
  return {
    reachesPages: true,
    open(address, where) {
      const isForOtherApp = where === 'system' && /^(?!https?:)[a-z][\w+.-]*:/i.test(address)
      if (where !== 'ownView' && !isForOtherApp) return closable(address, askForTap)
      // Where another app takes the address, such as a phone number, the page stays.
      location.assign(address)
      return { close() {}, follow: () => () => {} }
    },
  }
}

/** The page may not steer the app. `noopener` would see to that too, but then nobody could close the page. */
function openTab(address: string): Window | null {
  const tab = window.open('', '_blank')
  if (!tab) return null
  tab.opener = null
  tab.location.assign(address)
  return tab
}

/**
 * A page of another host has lost its opener, and can only close itself. Safari keeps a tab that is just loading its next
 * page, so it is asked twice.
 */
function closeTab(tab: Window): void {
  for (const pause of [0, 1_000]) setTimeout(() => documentIn(tab) && tab.close(), pause)
}

/** Browsers open a page only soon after a tap, and Safari only within it: then people are asked to tap once more. */
function closable(address: string, askForTap: AskForTap): OpenPage {
  const following = new Set<() => void>()
  let giveUp = () => {}
  const isClosed = new Promise<void>((resolve) => (giveUp = resolve))
  /** Null: people didn't want the page, or the browser has blocked it. */
  const tab = new Promise<Window | null>((resolve) => {
    const open = () => {
      const opened = openTab(address)
      if (opened) resolve(opened)
      return opened !== null
    }
    if (!open()) void askForTap(open, isClosed).finally(() => resolve(null))
  })
  return {
    close() {
      giveUp()
      for (const stop of following) stop()
      void tab.then((page) => page && closeTab(page))
    },
    follow(news) {
      let stop = () => {}
      let isWanted = true
      void tab.then((page) => {
        if (!isWanted) return
        if (page) stop = followTab(page, news)
        else {
          news.neverOpened?.()
          news.closed?.()
        }
      })
      const end = () => {
        isWanted = false
        stop()
      }
      following.add(end)
      return end
    },
  }
}
