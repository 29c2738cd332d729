import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { Store } from '../../catalogue/records/store'
import type { Services } from '../../foundation/services'

/** How long an order takes, or that the store is closed. Empty: there is no usual wait. */
export function waitText({ stores, texts }: Services, store: Store, orderType: number, now: Date): string {
  const slot = stores.getAvgTime(store, now)
  if (!slot || orderType === ORDER_TYPE.hospitality) return ''
  const week = stores.getOpeningHoursStructure(store, now)
  const { isOpen } = stores.storeOpenDetails(week, store.buildingId, now)
  return isOpen ? texts.lookUp(slot.translation, { number: slot.time }) : texts.t('CLOSED')
}
