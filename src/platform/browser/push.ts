import type { PushAbility } from '../platform'

/** A browser page has no push service of the app's own. */
export function noPush(): PushAbility {
  return {
    start() {},
    requestPermission: async () => 'unavailable',
    userId: async () => null,
    setTags() {},
  }
}
