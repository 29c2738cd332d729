import { ORDER_STATE } from '../../src/orders/records/orderStates'
import type { Account } from '../site/accounts'
import type { Site } from '../site/site'
import type { TradeRecord } from '../site/Trades'
import { canChange } from './changes'
import { settleLoyalty } from './loyalty'
import { charge, paidBy, refund, refunded } from './payment'
import type { OrderReply } from './placeOrder'
import { moveStock } from './stock'

/** Gives back what an order has taken from the customer and from the kitchen. */
export function withdraw(site: Site, account: Account, order: TradeRecord): void {
  refund(account, order)
  settleLoyalty(site, account, order, -1)
  moveStock(site, order.storeId, order.tradeItems, 1)
}

/** Takes from the customer and the kitchen what an order needs, whether it is new or stands as before. */
export function settle(site: Site, account: Account, order: TradeRecord): void {
  charge(account, order)
  settleLoyalty(site, account, order, 1)
  moveStock(site, order.storeId, order.tradeItems, -1)
}

/** Gives all who have paid their money back, since nobody gets what was ordered. */
export function giveBack(site: Site, account: Account, order: TradeRecord): Partial<TradeRecord> {
  withdraw(site, account, order)
  site.statement.giveBack(order.chargeId, paidBy(order.payment ?? [], 'card'))
  return refunded(order.payment)
}

/** Fields of an order whose money pays another one from now on. */
export const replaced = { state: ORDER_STATE.altered, payment: [] }

export function cancelOrder(site: Site, account: Account, tradeId: number): OrderReply {
  const order = site.trades.find(account.customer.id, tradeId)
  if (!order) return { successful: false, message: 'There is no such order' }
  const { keepsOrders } = site.tills[order.storeId] ?? {}
  if (keepsOrders || !canChange(site, order, 'cancel'))
    return { successful: false, message: 'The kitchen has begun with it' }
  const changes = { state: ORDER_STATE.cancelled, ...giveBack(site, account, order) }
  return { successful: true, trade: site.trades.change(order.id, changes) }
}
