/*
 * Reads the browser's own flag for the connection and reports its changes; one abort takes both
 * listeners off together.
 */
import type { NetworkAbility } from '../platform'

export const browserNetwork = (): NetworkAbility => ({
  isOnline: () => navigator.onLine,
  onChange(tell) {
    const listening = new AbortController()
    const { signal } = listening
    addEventListener('online', () => tell(true), { signal })
    addEventListener('offline', () => tell(false), { signal })
    return () => listening.abort()
  },
})
