import type { Services } from '../../foundation/services'
import type { OfflineOrder } from '../../ordering/sending/offlineOrdersService'
import type { OpenWindow } from '../../platform/platform'
import OfflineOrderSheet from './OfflineOrderSheet.vue'

/** An order that waits for a network, as far as the phone knows it. */
export function openOfflineOrder(
  { platform }: Pick<Services, 'platform'>,
  order: OfflineOrder,
): OpenWindow<void> {
  return platform.windows.open(OfflineOrderSheet, { order })
}
