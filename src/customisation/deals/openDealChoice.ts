import type { EligibleMealDeal } from '../../catalogue/items/eligibleMealDeals'
import type { Services } from '../../foundation/services'
import type { OpenWindow } from '../../platform/platform'
import DealChoiceSheet from './DealChoiceSheet.vue'

export interface DealChoice {
  deals: readonly EligibleMealDeal[]
  storeId: number
  /** The day for which the order is; missing: now. */
  date?: Date
}

/** Asks people of which deal a dish is to become part. */
export function openDealChoice({ platform }: Services, choice: DealChoice): OpenWindow<EligibleMealDeal> {
  return platform.windows.open(DealChoiceSheet, { choice })
}
