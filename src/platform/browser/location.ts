import type { LocationAbility, PermissionStatus, Position } from '../platform'

const statusOf = { granted: 'GRANTED_WHEN_IN_USE', prompt: 'NOT_REQUESTED', denied: 'DENIED_ALWAYS' } as const

/** Browsers answer questions about the position over a secure connection only. */
export function browserLocation(): LocationAbility {
  const isEnabled = () => isSecureContext && 'geolocation' in navigator

  const permission = async (): Promise<PermissionStatus> => {
    try {
      return statusOf[(await navigator.permissions.query({ name: 'geolocation' })).state]
    } catch {
      // Older browsers don't tell: they find out by asking the person.
      return 'NOT_REQUESTED'
    }
  }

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
    permission,
    async requestPermission() {
      // Asking for a position is the only way to bring up the browser's question.
      const answer = await position({ maximumAge: Infinity, timeout: 10_000 })
      if (answer !== 'denied') return 'GRANTED_WHEN_IN_USE'
      return (await permission()) === 'NOT_REQUESTED' ? 'DENIED_ONCE' : 'DENIED_ALWAYS'
    },
    position,
  }
}
