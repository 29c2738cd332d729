/*
 * A back button that code can press: only the handler of the highest priority runs, and among
 * equals the one registered first.
 */
import type { BackButton } from '../platform'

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
