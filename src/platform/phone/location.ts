import { Geolocation, type PermissionStatus as Allowed } from '@capacitor/geolocation'
import type { LocationAbility, PermissionStatus } from '../platform'

/**
 * The position as the plugin finds it. If the page asked, an iPhone would show people a second question, again and
 * again.
 */
export function iPhoneLocation(): LocationAbility {
  const permission = () => Geolocation.checkPermissions().then(statusOf)
  return {
    // The plugin answers only while the location services are on.
    isEnabled: () =>
      permission().then(
        () => true,
        () => false,
      ),
    permission,
    requestPermission: () => Geolocation.requestPermissions().then(statusOf),
    position: ({ highAccuracy, maximumAge, timeout }) =>
      Geolocation.getCurrentPosition({ enableHighAccuracy: highAccuracy, maximumAge, timeout }).then(
        ({ coords: { latitude, longitude } }) => ({ latitude, longitude }),
        ({ code }: { code?: string }) => (code === DENIED ? 'denied' : 'unavailable'),
      ),
  }
}

const DENIED = 'OS-PLUG-GLOC-0003'

const statuses = {
  granted: 'GRANTED_WHEN_IN_USE',
  denied: 'DENIED_ALWAYS',
  prompt: 'NOT_REQUESTED',
  'prompt-with-rationale': 'DENIED_ONCE',
} as const

const statusOf = ({ location }: Allowed): PermissionStatus => statuses[location]
