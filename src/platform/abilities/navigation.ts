export interface BrowserAbility {
  /**
   * `inApp`: a browser above the app; `system`: the phone's own; `ownView`: the page takes the place of the app.
   * Throws when the page can't be opened.
   */
  open(address: string, where: 'inApp' | 'system' | 'ownView'): OpenPage
}

export interface OpenPage {
  /** Does nothing where the app has no say over the page. */
  close(): void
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
  /** Tells that the browser has gone to another entry, whoever wanted it. */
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
}

export interface LinksAbility {
  /** Tells the link that opened the app, and every later one. */
  onLink(tell: (address: string) => void): () => void
}
