import type { BackButton, BrowserAbility, KeyboardAbility, Lifecycle } from '../platform'

export function scriptedTabs(): BrowserAbility & { opened: string[]; closed: string[] } {
  const opened: string[] = []
  const closed: string[] = []
  return {
    opened,
    closed,
    open(address) {
      opened.push(address)
      return { close: () => void closed.push(address) }
    },
  }
}

export const scriptedKeyboard = (): KeyboardAbility => ({ hide() {} })

export function scriptedBackButton(): BackButton & { press(): void } {
  const handlers = new Set<{ priority: number; handle: () => void }>()
  return {
    register(priority, handle) {
      const handler = { priority, handle }
      handlers.add(handler)
      return () => handlers.delete(handler)
    },
    press() {
      const first = [...handlers].toSorted((a, b) => b.priority - a.priority)[0]
      first?.handle()
    },
  }
}

export function scriptedLifecycle(): Lifecycle & { pause(): void; resume(): void; reloads: number } {
  const onPause = new Set<() => void>()
  const onResume = new Set<() => void>()
  const listen = (to: Set<() => void>) => (tell: () => void) => {
    to.add(tell)
    return () => to.delete(tell)
  }
  return {
    reloads: 0,
    onPause: listen(onPause),
    onResume: listen(onResume),
    reload() {
      this.reloads += 1
    },
    pause: () => onPause.forEach((tell) => tell()),
    resume: () => onResume.forEach((tell) => tell()),
  }
}
