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
 * Asks everybody for a handler, and runs the one of the highest priority; of several, the last. Ionic would do so, too,
 * but only some time after the first screen. Tells whether there was one of the priority `least` or higher.
 */
function pressBack(least: number): boolean {
  const handlers: { priority: number; handle: Handle }[] = []
  const register = (priority: number, handle: Handle) => void handlers.push({ priority, handle })
  document.dispatchEvent(new CustomEvent(PRESS, { detail: { register } }) satisfies Press)
  const first = handlers
    .filter(({ priority }) => priority >= least)
    .toSorted((one, other) => one.priority - other.priority)
    .at(-1)
  first?.handle()
  return !!first
}

/** Follows the back button of the phone. */
export function listenToBackButton(): void {
  document.addEventListener('backbutton', () => pressBack(0))
}

/** Closes the window on top, or the side menu, as the phone's back button does. False: neither is open. */
export const closeOnTop = (): boolean => pressBack(ON_TOP)
