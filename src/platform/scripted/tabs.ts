import type { BrowserAbility, PageNews, PagePlace } from '../platform'

/** A browser whose last page goes where the test says. */
export class ScriptedTabs implements BrowserAbility {
  reachesPages = true
  readonly opened: string[] = []
  readonly places: PagePlace[] = []
  readonly closed: string[] = []
  private followers = new Set<PageNews>()

  open(address: string, where: PagePlace) {
    this.opened.push(address)
    this.places.push(where)
    const followers = new Set<PageNews>()
    this.followers = followers
    return {
      close: () => {
        followers.clear()
        this.closed.push(address)
      },
      follow(news: PageNews) {
        followers.add(news)
        return () => void followers.delete(news)
      },
    }
  }

  arrive(address: string, body = ''): void {
    for (const news of this.followers) news.address?.(address)
    for (const news of this.followers) news.loaded?.(address, async () => body)
  }

  /** The browser asks for a tap, and the person gives up. */
  stayShut(): void {
    for (const news of this.followers) news.neverOpened?.()
    this.leave()
  }

  /** The person closes the page. */
  leave(): void {
    const followers = [...this.followers]
    this.followers.clear()
    for (const news of followers) news.closed?.()
  }
}
