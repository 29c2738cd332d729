import type { PageHistory } from '../platform'

const positionOfEntry = () => (history.state as { position?: number } | null)?.position

export function browserHistory(): PageHistory {
  let position = positionOfEntry() ?? 0
  const replace = (address?: string) => history.replaceState({ position }, '', address)
  return {
    get address() {
      return location.pathname + location.search
    },
    get position() {
      return position
    },
    push(address) {
      history.pushState({ position: position + 1 }, '', address)
      position += 1
    },
    replace,
    go: (steps) => history.go(steps),
    onStep(tell) {
      addEventListener('popstate', () => {
        const reached = positionOfEntry()
        // A jump within the page makes an entry, too, but leads to no other screen.
        if (reached === undefined) replace()
        else position = reached
        tell()
      })
    },
  }
}
