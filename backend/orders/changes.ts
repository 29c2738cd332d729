/*
 * Decides from an order's state and times, its outlet and the current menu whether the customer
 * may still alter it. Ordinary orders need the consent of every dish, so the strictest one
 * decides.
 */
import { isPaidLater } from '../../src/ordering/request/paidLater'
import { isAccepted, isOver, waitsForStore } from '../../src/orders/records/orderStates'
import { kitchenOf } from '../pricing/kitchen'
import type { Site } from '../site/site'
import type { TradeRecord } from '../site/Trades'

const has = { edit: 'canEdit', cancel: 'canCancel' } as const
const waiting = { edit: 'editTimeInSeconds', cancel: 'cancellationTimeInSeconds' } as const
const accepted = { edit: 'canEditAfterAccept', cancel: 'canCancelAfterAccept' } as const

const HOUR = 3_600_000

/**
 * Whether an order can still be changed or cancelled. Each dish has its own time limit; events that are paid later have
 * that of their outlet.
 */
export function canChange(site: Site, order: TradeRecord, how: 'edit' | 'cancel', now = Date.now()): boolean {
  const menu = site.menus.get(order.storeId)
  const store = site.stores.find(({ id }) => id === order.storeId)
  if (!menu || !store) return false
  if (isPaidLater(store, order.type ?? -1, order.requestedCompletionTime, order.submitTime)) {
    const notice = (store.hospitalityAllowedCancellationTimeInHours ?? 0) * HOUR
    // With a notice of 48 hours, a change is possible up to and including the moment 48 hours
    // before the event.
    return !isOver(order.state) && order.requestedCompletionTime - now >= notice
  }
  const { sizes } = kitchenOf(menu)
  return order.tradeItems.every(({ menuItemLevelId }) => {
    // A size that is no longer on the menu has no dish, which rules the change out.
    const dish = sizes.get(menuItemLevelId)?.dish
    if (!dish?.[has[how]]) return false
    // Submitted at 12:00:00 with a limit of 120 seconds, the dish allows it until 12:02:00. A
    // missing limit counts as 0.
    if (waitsForStore(order.state)) return now <= order.submitTime + (dish[waiting[how]] ?? 0) * 1000
    return isAccepted(order.state) && now <= (order.responseTime ?? 0) + (dish[accepted[how]] ?? 0) * 1000
  })
}
