import type { PageHistory } from '../platform'
import { closerOfTop } from './backButton'

const positionOfEntry = () => (history.state as { position?: number } | null)?.position

export function browserHistory(): PageHistory {
  let position = positionOfEntry() ?? 0
  /** True: the app has asked for the next step, not the person. */
  let isAsked = false
  const replace = (address?: string) => history.replaceState({ position }, '', address)
  const go = (steps: number) => {
    isAsked = true
    history.go(steps)
  }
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
    go,
    onStep(tell) {
      addEventListener('popstate', () => {
        const reached = positionOfEntry()
        const isBack = !isAsked && reached !== undefined && reached < position
        isAsked = false
        // The browser's own back button closes a window first, as a phone's does. The screen stays.
        const close = isBack && closerOfTop()
        if (close) {
          // What the window leads to must follow the screen below it, where the browser isn't yet.
          addEventListener('popstate', close, { once: true })
          go(position - reached)
          return
        }
        // A jump within the page makes an entry, too, but leads to no other screen.
        if (reached === undefined) replace()
        else position = reached
        tell()
      })
    },
  }
}
