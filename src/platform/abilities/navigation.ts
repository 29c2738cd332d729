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

export interface KeyboardAbility {
  hide(): void
}

export interface BackButton {
  /** The handler of the highest priority takes the press. Windows have 100, the side menu 99, screens 50. */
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
