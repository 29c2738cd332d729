import type { Platform } from '../platform/platform'
import type { BuildService } from './BuildService'
import type { Navigation } from './navigation/Navigation'

/** Every single-instance service by name. All others are listed in `shell/services.ts`, where each folder adds its own. */
export interface Services {
  readonly platform: Platform
  readonly navigation: Navigation
  readonly build: BuildService
}
