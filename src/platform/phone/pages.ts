import { DefaultSystemBrowserOptions, DefaultWebViewOptions, InAppBrowser } from '@capacitor/inappbrowser'
import type { BrowserAbility, PageNews } from '../platform'
import { hearPlugin } from './hearPlugin'

const viewOptions = { ...DefaultWebViewOptions, clearCache: false, clearSessionCache: false }

/**
 * The phone's own browser shows pages above the app: there, people are signed in already, and links lead on to the apps of
 * banks. Only a page whose addresses matter opens in a view of the app's own, which tells them.
 */
export const phonePages = (page: BrowserAbility): BrowserAbility => ({
  reachesPages: false,
  open(address, where) {
    // When the app's own view goes to another address, the phone opens that outside the app.
    if (where === 'system' || where === 'ownView') return page.open(address, 'ownView')
    if (!/^https?:/i.test(address)) throw new Error('The phone’s browser shows only pages of the web')
    const followers = new Set<PageNews>()
    let stops: (() => void)[] = []
    let isWanted = true

    async function show(): Promise<void> {
      if (!isWanted) return
      const tellsAddresses = where === 'inApp' && [...followers].some((news) => 'address' in news)
      if (tellsAddresses) await InAppBrowser.openInWebView({ url: address, options: viewOptions })
      else await InAppBrowser.openInSystemBrowser({ url: address, options: DefaultSystemBrowserOptions })
      // Only now, since the phone may still have told of the page before.
      if (isWanted) stops = listen()
    }

    const listen = () => [
      hearPlugin(closed, (hear) => InAppBrowser.addListener('browserClosed', hear)),
      hearPlugin(
        ({ url = '' }) => followers.forEach((news) => news.address?.(url)),
        (hear) => InAppBrowser.addListener('browserPageNavigationCompleted', hear),
      ),
    ]

    function forget(): void {
      isWanted = false
      followers.clear()
      for (const stop of stops) stop()
    }

    function closed(): void {
      const told = [...followers]
      forget()
      for (const news of told) news.closed?.()
    }

    // A moment later, so that the caller can call `follow` first.
    const shown = Promise.resolve().then(show)
    shown.catch(closed)
    return {
      close() {
        if (isWanted) void shown.then(() => InAppBrowser.close()).catch(() => {})
        forget()
      },
      follow(news) {
        if (news.loaded) {
          forget()
          throw new Error('The phone shows no markup of a page')
        }
        followers.add(news)
        return () => followers.delete(news)
      },
    }
  },
})
