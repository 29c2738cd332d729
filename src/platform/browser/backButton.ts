import type { BackButton } from '../platform'

type Handle = () => void

/** Ionic's windows and its menu answer to this event, too. */
const PRESS = 'ionBackButton'
type Press = CustomEvent<{ register: (priority: number, handle: Handle) => void }>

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
 * Asks everybody for a handler at each press, and runs the one of the highest priority; of several, the last. Ionic would
 * do so, too, but only some time after the first screen.
 */
export function listenToBackButton(): void {
  document.addEventListener('backbutton', () => {
    const handlers: { priority: number; handle: Handle }[] = []
    const register = (priority: number, handle: Handle) => void handlers.push({ priority, handle })
    document.dispatchEvent(new CustomEvent(PRESS, { detail: { register } }) satisfies Press)
    handlers
      .toSorted((one, other) => one.priority - other.priority)
      .at(-1)
      ?.handle()
  })
}
