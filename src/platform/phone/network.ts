/*
 * Holds one online state, fed through `learn` by both the first status and later events.
 */
import { Network, type ConnectionStatus } from '@capacitor/network'
import type { NetworkAbility } from '../platform'
import { tellAll } from '../tellAll'

/** Android's web view always counts itself as connected. */
export function phoneNetwork(): NetworkAbility {
  const listeners = new Set<(online: boolean) => void>()
  let online = navigator.onLine

  function learn({ connected }: ConnectionStatus): void {
    // Both sources may report the same value, and listeners hear only of changes.
    if (connected === online) return
    online = connected
    tellAll(listeners, online)
  }

  void Network.addListener('networkStatusChange', learn)
  // If this fails, the value of `navigator.onLine` stays until an event differs.
  Network.getStatus().then(learn, () => {})
  return {
    isOnline: () => online,
    onChange(tell) {
      listeners.add(tell)
      return () => listeners.delete(tell)
    },
  }
}
