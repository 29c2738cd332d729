const RETRY_INTERVAL = 3_000

/** What Ionic does for the whole app isn't needed by the first screen, and comes after it. */
export async function startIonic(): Promise<void> {
  try {
    const { defineFrame } = await import('../../platform/browser/ionicFrame')
    defineFrame()
  } catch {
    setTimeout(() => void startIonic(), RETRY_INTERVAL)
  }
}
