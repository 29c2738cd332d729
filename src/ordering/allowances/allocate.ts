import { exact } from '../../catalogue/items/exact'
import type { Allowance } from '../../customer/allowance'
import type { TextKey } from '../../foundation/texts/keys'
import { sumOf } from '../../foundation/values/lists'
import type { PricedCart } from '../prices/pricedCart'
import { claimsOn } from './coverage'
import { payablesOf, type Payable } from './payables'

/** What is to be paid. Amounts are in the lowest unit. */
export interface AllowanceBill {
  cart: PricedCart
  /** The order type; 0: allowances for any type count. */
  tradeType: number
  /** The most that allowances may pay together. */
  payableLimit: number
  /** What was paid for the order that this one replaces. */
  alreadyPaid: number
  /** The part of `alreadyPaid` that came from allowances. */
  alreadyGiven: number
  /** True: prices come without tax. */
  taxOnTop: boolean
  /** True: deposits go to the card. */
  excludeDeposits: boolean
}

export interface AllowanceAllocation {
  totalAllowanceRedeemed: number
  /** What each allowance pays, by its id. One for other types of order has no entry. */
  creditAllowanceMap: Readonly<Record<number, number>>
  /** Says what the allowances don't cover; null: they cover everything. */
  allowanceCoverageMessageKey: TextKey | null
}

/** Lets the chosen allowances pay in their order. What one has paid is gone for the next. */
export function doAllowanceDiscountCalculations(
  allowances: readonly Allowance[],
  bill: AllowanceBill,
): AllowanceAllocation {
  const { cart, tradeType } = bill
  const { deals, lines } = payablesOf(cart, bill.taxOnTop)
  const deposits = { unpaid: bill.excludeDeposits ? 0 : cart.recycleDeposit + cart.cateringDeposit }
  const delivery = { unpaid: sumOf(cart.deliveryFees, ({ price }) => price) }
  const service = { unpaid: sumOf(cart.serviceFees, ({ price }) => price) }
  const covered = new Set<Payable>()
  const creditAllowanceMap: Record<number, number> = {}
  let total = 0
  let given = bill.alreadyGiven
  for (const allowance of allowances) {
    const { allowanceId, customerPaysFirst, includeDelivery, includeService, tradeTypes } = allowance
    if (tradeType && tradeTypes.length && !tradeTypes.includes(tradeType)) continue
    const dishes = claimsOn(deals, lines, allowance)
    for (const { on } of dishes) covered.add(on)
    const extras = [deposits, ...(includeDelivery ? [delivery] : []), ...(includeService ? [service] : [])]
    const claims = [...dishes, ...extras.map((on) => ({ on, amount: on.unpaid }))]
    const coverable = exact(sumOf(claims, ({ amount }) => amount))
    const room = bill.payableLimit - bill.alreadyPaid - customerPaysFirst - total
    const share = amountOf(allowance, coverable)
    // Limits have shrunk already by what the replaced order was given, percentages haven't.
    const due = allowance.percentageDiscount ? share - given : share
    if (allowance.percentageDiscount) given = Math.max(given - share, 0)
    const paid = Math.max(0, Math.min(due, room))
    if (paid) for (const { on, amount } of claims) on.unpaid -= (amount * paid) / coverable
    creditAllowanceMap[allowanceId] = paid
    total += paid
  }
  const dishes = [...deals, ...lines]
  const uncovered = dishes.filter((dish) => !covered.has(dish)).length
  return {
    totalAllowanceRedeemed: total,
    creditAllowanceMap,
    allowanceCoverageMessageKey: allowances.length ? messageOf(uncovered, dishes.length) : null,
  }
}

function amountOf({ percentageDiscount, amountLimit, amountSpent }: Allowance, coverable: number): number {
  if (percentageDiscount) return Math.round(exact((coverable * percentageDiscount) / 100))
  return Math.floor(Math.min(coverable, amountLimit - amountSpent))
}

function messageOf(uncovered: number, dishes: number): TextKey | null {
  if (!uncovered) return null
  if (uncovered === dishes) return 'NO_ITEMS_COVERED_BY_SELECTED_ALLOWANCE'
  return uncovered === 1
    ? 'ONE_ITEM_NOT_COVERED_BY_SELECTED_ALLOWANCE'
    : 'SOME_ITEMS_NOT_COVERED_BY_SELECTED_ALLOWANCE'
}
