/** Whether the person has asked the phone for less motion. Style sheets follow that by themselves. */
export const wantsLessMotion = (): boolean =>
  // Tests may run without a page.
  !!globalThis.matchMedia?.('(prefers-reduced-motion: reduce)').matches

/** How a script scrolls, for those who want less motion, too. */
export const scrolling = (): ScrollBehavior => (wantsLessMotion() ? 'instant' : 'smooth')
