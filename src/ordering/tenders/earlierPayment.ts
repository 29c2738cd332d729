import { sumOf } from '../../foundation/values/lists'
import type { Trade } from '../../orders/records/trade'
import { paidFor } from '../../orders/tracking/moneyRows'
import type { BackendCart } from '../prices/backendCart'

/** What was paid for an order, without what was given back. It also pays for an order that replaces that one. */
export interface EarlierPayment {
  /** What anybody has paid. */
  amount: number
  /** What the chosen method has paid: it is charged for the whole anew, and gets this back. */
  byMethod: number
  byAllowances: number
  /** What paying by campus card took off. */
  discount: number
}

/** `isPaidLater`: the order is an event that was only saved, so nobody has paid more than it names. */
export function earlierPayment(order: Partial<Trade> = {}, isPaidLater = false): EarlierPayment {
  const { amountRefunded, amountRefundedToAllowance, amountRefundedToCredit } = order
  const byMethod = order.amountChargedToCustomer ?? 0
  const byAllowances = order.amountChargedToAllowance ?? 0
  // Orders have no sums for campus cards and badges, and some lack the sum of all.
  const named = byMethod + byAllowances + (order.amountChargedToCostCentre ?? 0) + (order.credit ?? 0)
  // Not paid by the customer: rewards, and what the platform gives beside their credit.
  const given = (order.amountChargedToStore ?? 0) + (order.amountChargedToQuorvo ?? 0) - (order.credit ?? 0)
  const refunds = [amountRefunded, amountRefundedToAllowance, amountRefundedToCredit]
  return {
    amount:
      Math.max(named, isPaidLater ? 0 : paidFor(order) - Math.max(given, 0)) -
      sumOf(refunds, (amount) => amount ?? 0),
    byMethod: byMethod - (amountRefunded ?? 0),
    byAllowances: byAllowances - (amountRefundedToAllowance ?? 0),
    discount: order.amountDiscountedFromTessel ?? 0,
  }
}

/** A smaller order keeps as much of the discount as it keeps of the payment. */
export function keptDiscount({ amount, discount }: EarlierPayment, price: number): number {
  const worth = amount + discount
  return worth > price ? Math.round((discount * price) / worth) : discount
}

type CartForCampusCards = Pick<BackendCart, 'mealDeals' | 'possibleTesselTotalAmount'>

/** The cart for campus cards once somebody has paid so much of it. */
export function withoutPaid<Cart extends CartForCampusCards>(cart: Cart, paid: number): Cart {
  let left = paid
  return {
    ...cart,
    mealDeals: cart.mealDeals.filter(({ price }) => (left -= price) < 0),
    possibleTesselTotalAmount: Math.max(cart.possibleTesselTotalAmount - paid, 0),
  }
}
