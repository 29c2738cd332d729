import type { BackButton } from '../platform'

interface BackPress extends CustomEvent {
  detail: { register(priority: number, handle: (next: () => void) => void): void }
}

/**
 * Ionic asks everybody for a handler at each press and runs the one of the highest priority; of several, the last. It
 * takes no other press until a promise that the handler returns is settled, which may need the next press: it gets none.
 */
export function ionicBackButton(): BackButton {
  return {
    register(priority, handle) {
      const take = () => {
        handle()
      }
      const answer = (press: Event) => (press as BackPress).detail.register(priority, take)
      document.addEventListener('ionBackButton', answer)
      return () => document.removeEventListener('ionBackButton', answer)
    },
  }
}
