import type { Services } from '../../foundation/services'
import type { Trade } from '../../orders/records/trade'
import type { OpenWindow } from '../../platform/platform'
import ReceiptSheet from './ReceiptSheet.vue'

/** What was ordered, and who has paid how much. */
export function openReceipt({ platform }: Pick<Services, 'platform'>, trade: Trade): OpenWindow<void> {
  return platform.windows.open(ReceiptSheet, { trade })
}
