import { fetchLate } from '../../foundation/screens/fetchLate'
import type { Services } from '../../foundation/services'
import { payWayOf } from '../methods/payWays'
import type { Attempt, OrderPayer } from '../orderPayer'
import { chargingOf } from '../purchase/charges'
import type { Purchase } from '../purchase/purchase'
import { fetchPressOfPay } from './fetchPressOfPay'
import { attemptLabel } from './attemptLabels'
import { redeemGiftCard } from './redeemGiftCard'
import { TAKEN_OUTSIDE } from './takenPayment'

/**
 * Pays the order that a screen shows. `chosen`: as in `defaultPayment`, such as a saved card's id; `none` when nothing
 * is left for one.
 */
export async function pay(use: Services, payer: OrderPayer, chosen: string): Promise<void> {
  const { left } = payer.bill
  const attempt = await payer.begin(chosen)
  if (!attempt) return
  const isPaidMeanwhile = left > 0 && attempt.bill.left <= 0
  const method = isPaidMeanwhile ? 'none' : chosen
  const token = method === 'none' ? method : payWayOf(method).name
  use.actions.record(attemptLabel(payer), { token })
  let isUnderWay = false
  try {
    isUnderWay = await take(use, attempt, method)
  } finally {
    if (!isUnderWay) attempt.release()
  }
}

/** Whether the order is on its way to the backend, or waits there for its payment. */
async function take(use: Services, attempt: Attempt, method: string): Promise<boolean> {
  const { bill, payer, life } = attempt
  const what = { amount: bill.due, method, store: payer.store, buys: attempt, life }
  if (method === 'none') return orderWithoutMethod(use, what)
  const { selectedPaymentProvider } = use.paymentProvider.state
  const charging = await fetchLate(use, () => chargingOf(selectedPaymentProvider))
  if (!charging) return false
  if (attempt.isPaidLater && charging.takesMoneyFirst) {
    attempt.submit({ token: '' })
    return true
  }
  const { leftPayment } = await fetchPressOfPay()
  const paidBefore = await leftPayment(use, what)
  if (paidBefore === 'givenUp') return false
  const giftCardWaits = charging.paysBeforeGiftCard?.(method) === true
  if (!giftCardWaits && !(await redeemGiftCard(use, attempt))) return false
  if (charging.order) return charging.order(use, what)
  const charged = paidBefore ?? (await charging.charge(use)(what))
  if (typeof charged === 'string') return false
  if (giftCardWaits && !(await redeemGiftCard(use, attempt))) {
    charged.finish?.(false)
    return false
  }
  attempt.submit(charged)
  return true
}

/** Orders what needs no payment method: credit, a gift card or somebody else pays it all. */
async function orderWithoutMethod(use: Services, what: Purchase<Attempt>): Promise<boolean> {
  const { buys: attempt } = what
  const { leftPayment } = await fetchPressOfPay()
  if ((await leftPayment(use, { ...what, amount: 0 })) === 'givenUp') return false
  const redeemedBefore = attempt.redeemed
  if (!(await redeemGiftCard(use, attempt))) return false
  const { redeemed } = attempt
  // Where a gift card has just paid everything, its transaction stands for the payment.
  attempt.submit(redeemed === redeemedBefore ? { token: '' } : { token: TAKEN_OUTSIDE, chargeId: redeemed })
  return true
}
