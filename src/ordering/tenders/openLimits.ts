import type { LinkedTesselTender } from '../../catalogue/records/store'
import type { Allowance } from '../../customer/allowance'
import type { Services } from '../../foundation/services'
import { allowanceLimits, campusCardLimits } from './limits'
import LimitsSheet from './LimitsSheet.vue'

export function openAllowanceLimits(
  { platform, texts }: Services,
  allowance: Allowance,
  money: (amount: number) => string,
): void {
  const limits = allowanceLimits(allowance, money)
  platform.windows.open(LimitsSheet, { title: texts.t('CREDIT_ALLOWANCE'), limits })
}

export function openCampusCardLimits(
  { platform, texts }: Services,
  name: string,
  tender: LinkedTesselTender,
): void {
  const limits = campusCardLimits(name, tender)
  platform.windows.open(LimitsSheet, { title: texts.t('TESSEL_TENDER'), limits })
}
