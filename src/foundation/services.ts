import type { Platform } from '../platform/platform'
import type { Events } from './Events'
import type { Navigation } from './navigation/Navigation'

/**
 * Every single-instance service by name. A folder adds its own with `declare module`;
 * `shell/services.ts` makes each on first use.
 */
export interface Services {
  readonly platform: Platform
  readonly events: Events
  readonly navigation: Navigation
}
