import type { BackButton } from '../platform'

type Handle = () => void

/** Ionic's windows and its menu answer to this event, too. */
const PRESS = 'ionBackButton'
type Press = CustomEvent<{ register: (priority: number, handle: Handle) => void }>

/** The least priority of what lies on top of a screen: the side menu's. */
const ON_TOP = 99

export function ionicBackButton(): BackButton {
  return {
    register(priority, handle) {
      const answer = (press: Event) => (press as Press).detail.register(priority, handle)
      document.addEventListener(PRESS, answer)
      return () => document.removeEventListener(PRESS, answer)
    },
  }
}

/**
 * Asks everybody for a handler, and gives the one of the highest priority, which is `least` or higher; of several, the
 * last. Ionic would do so, too, but only some time after the first screen.
 */
function handlerOfPress(least: number): Handle | undefined {
  const handlers: { priority: number; handle: Handle }[] = []
  const register = (priority: number, handle: Handle) => void handlers.push({ priority, handle })
  document.dispatchEvent(new CustomEvent(PRESS, { detail: { register } }) satisfies Press)
  return handlers
    .filter(({ priority }) => priority >= least)
    .toSorted((one, other) => one.priority - other.priority)
    .at(-1)?.handle
}

/** Follows the back button of the phone. */
export function listenToBackButton(): void {
  document.addEventListener('backbutton', () => handlerOfPress(0)?.())
}

/** What closes the window on top, or the side menu, as the phone's back button does. Undefined: neither is open. */
export const closerOfTop = (): Handle | undefined => handlerOfPress(ON_TOP)
