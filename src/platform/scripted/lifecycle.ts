import type { Lifecycle } from '../platform'

export function scriptedLifecycle(): Lifecycle & {
  pause(): void
  resume(): void
  reloads: number
  leaves: number
} {
  const onPause = new Set<() => void>()
  const onResume = new Set<() => void>()
  const listen = (to: Set<() => void>) => (tell: () => void) => {
    to.add(tell)
    return () => to.delete(tell)
  }
  return {
    reloads: 0,
    leaves: 0,
    onPause: listen(onPause),
    onResume: listen(onResume),
    reload() {
      this.reloads += 1
    },
    renew() {},
    isRenewed: () => false,
    isReplaced: async () => false,
    leave() {
      this.leaves += 1
    },
    pause: () => onPause.forEach((tell) => tell()),
    resume: () => onResume.forEach((tell) => tell()),
  }
}
