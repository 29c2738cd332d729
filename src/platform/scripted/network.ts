import type { NetworkAbility } from '../platform'

export function scriptedNetwork(): NetworkAbility & { switchTo(online: boolean): void } {
  const listeners = new Set<(online: boolean) => void>()
  let online = true
  return {
    isOnline: () => online,
    onChange(tell) {
      listeners.add(tell)
      return () => listeners.delete(tell)
    },
    switchTo(to) {
      online = to
      for (const tell of listeners) tell(to)
    },
  }
}
