/** How to see a page's speed: where it starts and what, by its selector, is the first thing of use on it. */
export interface Page {
  path: string
  useful: string
  tap: { on: string; shows: string }
  /** What scrolls, where there is enough for it. */
  scrolls?: string
}

export interface Screen {
  name: string
  app: Page
  /** The same content in plain Vue: a page of `bench/yardstick/`. */
  yardstick: Page
}

/** Each is opened with the data that the phone has stored. A further screen is a further entry. */
export const screens: Screen[] = [
  {
    name: 'Landing screen',
    app: {
      path: '/',
      useful: 'h1',
      tap: { on: 'button[aria-label="Menu"]', shows: 'ion-menu li' },
    },
    yardstick: {
      path: '/',
      useful: 'h1',
      tap: { on: 'button[aria-label="Menu"]', shows: '.menu li' },
    },
  },
]
