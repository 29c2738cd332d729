import type { Store } from '../../catalogue/records/store'
import { sumOf } from '../../foundation/values/lists'
import type { PricedCart } from '../prices/pricedCart'
import type { Trade } from '../../orders/records/trade'

/** What somebody has to pay. Amounts are in the lowest unit. */
export interface OpenBill {
  cart: PricedCart
  store: Pick<Store, 'country' | 'linkedTesselTenders' | 'paymentSetting' | 'requireCardForDeposit'>
  /** The order type for which allowances are asked. */
  tradeType: number
  /** When the order is wanted. */
  time: Date
  /** For the order that this one replaces. */
  alreadyPaid: number
  donation: number
  tip: number
}

/** What only the chosen method pays. */
export const depositsForCard = ({ cart, store }: Pick<OpenBill, 'cart' | 'store'>): number =>
  store.requireCardForDeposit ? cart.recycleDeposit + cart.cateringDeposit : 0

/** The store takes nothing but the customer's credit, and what others give. */
export const isCreditOnly = ({ paymentSetting }: Pick<Store, 'paymentSetting'>): boolean =>
  paymentSetting === 1 || paymentSetting === 2

/** What an order has cost until now, whoever paid, without what was given back; 0 for none. */
export function amountPaidFor(order: Partial<Trade> = {}): number {
  const charged = [
    order.amountChargedToCustomer,
    order.amountChargedToAllowance,
    order.amountChargedToCostCentre,
    order.credit,
  ]
  const refunded = [order.amountRefunded, order.amountRefundedToAllowance, order.amountRefundedToCredit]
  return sumOf(charged, (amount) => amount ?? 0) - sumOf(refunded, (amount) => amount ?? 0)
}
