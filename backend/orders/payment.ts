import { sumOf } from '../../src/foundation/values/lists'
import type { BackendCart } from '../../src/ordering/prices/backendCart'
import type { Account } from '../site/accounts'
import type { OrderRequest } from './request'

/** Who pays how much of an order, in the lowest unit of its currency. */
export interface Payment {
  credit: number
  /** By the allowance's id, and by the wallet's. */
  allowances: Record<string, number>
  wallets: Record<string, number>
  /** What is left for a card. */
  card: number
}

const total = (amounts: Record<string, number>) => sumOf(Object.values(amounts), (amount) => amount)
const allowanceTotal = ({ allowances }: Payment): number => total(allowances)

export function splitPayment(cart: BackendCart, request: OrderRequest): Payment {
  const { customerCredit: credit = 0, creditAllowanceMap: allowances = {} } = request
  const extras = (request.tippingAmount ?? 0) + (request.donationAmount ?? 0)
  let left = cart.cartPrice - credit - total(allowances)
  const wallets: Payment['wallets'] = {}
  for (const id of request.useTesselWallet ? (request.tesselWalletTenderIds ?? []) : []) {
    wallets[id] = Math.max(Math.min(left, cart.possibleTesselDatabaseIdsMapMultiple[id] ?? 0), 0)
    left -= wallets[id]
  }
  return { credit, allowances, wallets, card: left + extras }
}

/** Why the payment can't be taken; null when it can. */
export function paymentRefusal(
  account: Account,
  payment: Payment,
  { token, paymentChargeId }: OrderRequest,
): string | null {
  if (payment.credit < 0 || payment.credit > account.credit) return 'Your credit has changed since'
  const isGiven = ([id, amount]: [string, number]) => {
    const allowance = account.allowances.find(({ allowanceId }) => String(allowanceId) === id)
    if (!allowance || amount < 0) return false
    return allowance.percentageDiscount > 0 || amount <= allowance.amountLimit - allowance.amountSpent
  }
  if (!Object.entries(payment.allowances).every(isGiven)) return 'Your allowance has changed since'
  if (payment.card < 0) return 'This would pay more than the order costs'
  return payment.card > 0 && !token && !paymentChargeId ? 'Please choose how to pay' : null
}

export function charge(account: Account, payment: Payment): void {
  move(account, payment, 1)
}

export function refund(account: Account, payment: Payment): void {
  move(account, payment, -1)
}

function move(account: Account, { credit, allowances, wallets }: Payment, direction: 1 | -1): void {
  account.credit -= credit * direction
  if (credit) account.creditEvents.unshift({ timestampOfEvent: Date.now(), amount: -credit * direction })
  for (const allowance of account.allowances)
    allowance.amountSpent += (allowances[allowance.allowanceId] ?? 0) * direction
  for (const wallet of account.wallets)
    if (!wallet.isTypeUnits) wallet.balance -= (wallets[wallet.databaseId] ?? 0) * direction
}

export const amountsOf = (payment: Payment, cart: BackendCart) => ({
  credit: payment.credit,
  amountChargedToAllowance: allowanceTotal(payment),
  amountCharged: cart.cartPrice,
  amountChargedToCustomer: payment.card,
})
