import { isAccepted, waitsForStore } from '../../src/orders/records/orderStates'
import { kitchenOf } from '../pricing/kitchen'
import type { Site } from '../site/site'
import type { TradeRecord } from '../site/trades'

const has = { edit: 'canEdit', cancel: 'canCancel' } as const
const waiting = { edit: 'editTimeInSeconds', cancel: 'cancellationTimeInSeconds' } as const
const accepted = { edit: 'canEditAfterAccept', cancel: 'canCancelAfterAccept' } as const

/** Whether the kitchen still lets go of every dish of an order. */
export function canChange(site: Site, order: TradeRecord, how: 'edit' | 'cancel', now = Date.now()): boolean {
  const menu = site.menus.get(order.storeId)
  if (!menu) return false
  const { sizes } = kitchenOf(menu)
  return order.tradeItems.every(({ menuItemLevelId }) => {
    const dish = sizes.get(menuItemLevelId)?.dish
    if (!dish?.[has[how]]) return false
    if (waitsForStore(order.state)) return now <= order.submitTime + (dish[waiting[how]] ?? 0) * 1000
    return isAccepted(order.state) && now <= (order.responseTime ?? 0) + (dish[accepted[how]] ?? 0) * 1000
  })
}
