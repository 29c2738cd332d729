import type { MenuItem } from '../../catalogue/records/menu'
import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { Services } from '../../foundation/services'

/** The dish that stands for what an event needs beyond the menu: it asks for words. */
export function withSpecialRequests(
  { orderType, stores }: Services,
  item: MenuItem,
  storeId: number,
): MenuItem {
  const hasHospitalityRequestsEnabled =
    orderType.getOrderType() === ORDER_TYPE.hospitality &&
    !!stores.getStore(storeId)?.hospitalitySpecialRequests &&
    item.name === 'Special Requests'
  return hasHospitalityRequestsEnabled ? { ...item, hasHospitalityRequestsEnabled } : item
}
