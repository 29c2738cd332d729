import type { Services } from '../../foundation/services'
import { hasNetwork } from '../purchase/hasNetwork'
import type { Purchase } from '../purchase/purchase'

/** Whether a provider can be asked for money. Otherwise people know why, and neither page nor kit opens. */
export function mayPay(use: Services, { store }: Pick<Purchase, 'store'>): boolean {
  if (!store) void use.notices.alert(use.texts.t('NO_OUTLET_TAKES_PAYMENTS_HERE_YET'), use.texts.t('ERROR'))
  return !!store && hasNetwork(use)
}
