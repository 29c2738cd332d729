import type { LocationAbility, Position } from '../platform'
import { permissionOf, refusalOf } from './permission'

/** Browsers answer questions about the position over a secure connection only. */
export function browserLocation(): LocationAbility {
  const isEnabled = () => isSecureContext && 'geolocation' in navigator

  const position: LocationAbility['position'] = ({ maximumAge, timeout, highAccuracy = false }) =>
    new Promise((resolve) => {
      if (!isEnabled()) resolve('unavailable')
      else
        navigator.geolocation.getCurrentPosition(
          ({ coords }) =>
            resolve({ latitude: coords.latitude, longitude: coords.longitude } satisfies Position),
          ({ code, PERMISSION_DENIED }) => resolve(code === PERMISSION_DENIED ? 'denied' : 'unavailable'),
          { maximumAge, timeout, enableHighAccuracy: highAccuracy },
        )
    })

  return {
    isEnabled: async () => isEnabled(),
    permission: () => permissionOf('geolocation'),
    async requestPermission() {
      // Asking for a position is the only way to bring up the browser's question.
      const answer = await position({ maximumAge: Infinity, timeout: 10_000 })
      return answer === 'denied' ? refusalOf('geolocation') : 'GRANTED_WHEN_IN_USE'
    },
    position,
  }
}
