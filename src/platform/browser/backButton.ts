import type { BackButton } from '../platform'

interface BackPress extends CustomEvent {
  detail: { register(priority: number, handle: (next: () => void) => void): void }
}

/** Ionic asks everybody for a handler at each press and runs the one of the highest priority. */
export function ionicBackButton(): BackButton {
  return {
    register(priority, handle) {
      const answer = (press: Event) => (press as BackPress).detail.register(priority, handle)
      document.addEventListener('ionBackButton', answer)
      return () => document.removeEventListener('ionBackButton', answer)
    },
  }
}
