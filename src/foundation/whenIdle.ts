/** For work that nobody waits for yet: it runs once the phone has nothing else to do. */
export function whenIdle(run: () => void): void {
  // Not every web view tells when it is idle.
  if ('requestIdleCallback' in globalThis) requestIdleCallback(run, { timeout: 3000 })
  else setTimeout(run, 200)
}
