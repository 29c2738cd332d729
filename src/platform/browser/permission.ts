import type { PermissionStatus } from '../platform'

const statusOf = { granted: 'GRANTED_WHEN_IN_USE', prompt: 'NOT_REQUESTED', denied: 'DENIED_ALWAYS' } as const

/** How far the person lets the page use something, as the browser remembers it. */
export async function permissionOf(name: 'camera' | 'geolocation'): Promise<PermissionStatus> {
  try {
    return statusOf[(await navigator.permissions.query({ name })).state]
  } catch {
    // Older browsers don't tell: they find out by asking the person.
    return 'NOT_REQUESTED'
  }
}

/** A question that the person only closed may be asked again. */
export async function refusalOf(name: 'camera' | 'geolocation'): Promise<PermissionStatus> {
  return (await permissionOf(name)) === 'NOT_REQUESTED' ? 'DENIED_ONCE' : 'DENIED_ALWAYS'
}
