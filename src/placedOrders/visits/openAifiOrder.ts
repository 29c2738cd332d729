import type { AifiOrder } from '../../catalogue/stores/aifiOrder'
import type { Services } from '../../foundation/services'
import type { OpenWindow } from '../../platform/platform'
import AifiOrderSheet from './AifiOrderSheet.vue'

/** What was taken, and who paid. True: the customer wants to ask about it. */
export function openAifiOrder(
  { platform }: Pick<Services, 'platform'>,
  order: AifiOrder,
): OpenWindow<boolean> {
  return platform.windows.open(AifiOrderSheet, { order })
}
