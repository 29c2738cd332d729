import type { PageHistory } from '../platform'

/** The history of a page that was opened at `address`. */
export function scriptedHistory(address = '/'): PageHistory {
  const addresses = [address]
  const listeners = new Set<() => void>()
  let position = 0
  return {
    get address() {
      return addresses[position]!
    },
    get position() {
      return position
    },
    push(next) {
      position += 1
      addresses.splice(position, Infinity, next)
    },
    replace(next) {
      addresses[position] = next
    },
    go(steps) {
      if (!(position + steps in addresses)) return
      position += steps
      for (const tell of listeners) tell()
    },
    onStep: (tell) => void listeners.add(tell),
  }
}
