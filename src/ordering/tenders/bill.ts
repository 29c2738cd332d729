import type { Store } from '../../catalogue/records/store'
import type { PricedCart } from '../prices/pricedCart'
import { keptDiscount, type EarlierPayment } from './earlierPayment'

/** What somebody has to pay. Amounts are in the lowest unit. */
export interface OpenBill {
  cart: PricedCart
  store: Pick<Store, 'country' | 'linkedTesselTenders' | 'paymentSetting' | 'requireCardForDeposit'>
  /** The order type for which allowances are asked. */
  tradeType: number
  /** When the order is wanted. */
  time: Date
  /** What was paid for the order that this one replaces. */
  earlier: EarlierPayment
  donation: number
  tip: number
}

/** Deposits that only the chosen method pays. */
export const depositsForCard = ({ cart, store }: Pick<OpenBill, 'cart' | 'store'>): number =>
  store.requireCardForDeposit ? cart.recycleDeposit + cart.cateringDeposit : 0

/** Whether the store takes nothing but the customer's credit, and what others give. */
export const isCreditOnly = ({ paymentSetting }: Pick<Store, 'paymentSetting'>): boolean =>
  paymentSetting === 1 || paymentSetting === 2

/**
 * How much of the bill is settled by what was paid for the replaced order. `discount`: the part of it that is discount.
 */
export function settledBefore({
  cart,
  donation,
  earlier,
  tip,
}: Omit<OpenBill, 'store' | 'time' | 'tradeType'>) {
  const discount = keptDiscount(earlier, cart.cartPrice + donation + tip)
  return { amount: earlier.amount + discount, discount }
}

/** What others than the chosen method may pay. Below 0: too much was paid for the replaced order. */
export const openForOthers = (bill: OpenBill): number =>
  bill.cart.cartPrice - depositsForCard(bill) - settledBefore(bill).amount
