/**
 * `inApp`: a browser above the app. `private`: the same, without what earlier visits left behind. `tab`: the phone's own
 * browser above the app, where people are signed in already; it tells nothing but its closing. `system`: the phone's own
 * browser. `ownView`: the page takes the place of the app.
 */
export type PagePlace = 'inApp' | 'private' | 'tab' | 'system' | 'ownView'

export interface BrowserAbility {
  /** False: it shows pages of the web alone, and `loaded` can't be asked for. */
  readonly reachesPages: boolean
  /** Throws when the page can't be opened. */
  open(address: string, where: PagePlace): OpenPage
}

export interface OpenPage {
  /** Closes the page, where the app can. Afterwards, `follow` tells nothing more. */
  close(): void
  /** The result stops it. */
  follow(news: PageNews): () => void
}

/** What is told of an open page, as far as the app may look into it. The pages that it shows are strangers' work. */
export interface PageNews {
  /** The page begins to load another address. */
  address?(address: string): void
  /** The page has loaded. `body` reads the markup that it shows. */
  loaded?(address: string, body: () => Promise<string>): void
  /** The person has closed it, or it never opened. */
  closed?(): void
  /** It never opened: the browser wanted a tap for it and got none, or has blocked it. `closed` comes, too. */
  neverOpened?(): void
}

/** What the page's back and forward buttons lead through. */
export interface PageHistory {
  /** The path and the query of the entry where the browser stands. */
  readonly address: string
  /** Where that entry stands among those of the page. It keeps its position when the page is loaded anew. */
  readonly position: number
  /** Adds an entry. Those that lay ahead are gone. */
  push(address: string): void
  replace(address: string): void
  go(steps: number): void
  /** Tells that the browser has gone to another entry, by `go` or by its own buttons. */
  onStep(tell: () => void): void
}

export interface KeyboardAbility {
  hide(): void
}

export interface BackButton {
  /** The handler of the highest priority takes the press. Windows come first, then the side menu (99), then screens (50). */
  register(priority: number, handle: () => void): () => void
}

export interface Lifecycle {
  onPause(tell: () => void): () => void
  onResume(tell: () => void): () => void
  /** Starts the whole app again, at its beginning. */
  reload(): void
  /** Loads the page anew, and people stay where they are. */
  renew(): void
  /** Whether this page was loaded anew, by `renew` or by the person. */
  isRenewed(): boolean
  /** Whether the web server has another release by now than the one that runs, whose code may be gone. */
  isReplaced(): Promise<boolean>
  /** Sends the app to the background, where the phone has a button for it. */
  leave(): void
}

export interface LinksAbility {
  /** Tells the link that opened the app, and every later one. */
  onLink(tell: (address: string) => void): () => void
}
