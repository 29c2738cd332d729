/** Runs work that nobody waits for yet, once the phone has drawn what is due and has nothing else to do. */
export function whenIdle(run: () => void): void {
  // Not every web view tells when it is idle.
  if ('requestIdleCallback' in globalThis)
    requestAnimationFrame(() => requestIdleCallback(run, { timeout: 3000 }))
  else setTimeout(run, 200)
}
