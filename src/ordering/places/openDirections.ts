import type { WaypointStep } from '../../catalogue/stores/storeDetailsService'
import type { Services } from '../../foundation/services'
import type { OpenWindow } from '../../platform/platform'
import DirectionsSheet from './DirectionsSheet.vue'

/** The way to a place, step by step. */
export function openDirections(
  { platform }: Pick<Services, 'platform'>,
  way: { storeName: string; steps: readonly WaypointStep[] },
): OpenWindow<void> {
  return platform.windows.open(DirectionsSheet, way)
}
