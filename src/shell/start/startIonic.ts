const RETRY_INTERVAL = 3_000

/** Loads what Ionic does for the whole app. The first screen doesn't need it, so it comes afterwards. */
export async function startIonic(): Promise<void> {
  try {
    const { defineFrame } = await import('../../platform/browser/ionicFrame')
    defineFrame()
  } catch {
    setTimeout(() => void startIonic(), RETRY_INTERVAL)
  }
}
