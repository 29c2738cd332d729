import type { BrowserAbility } from '../platform'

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
