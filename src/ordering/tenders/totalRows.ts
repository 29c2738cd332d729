import type { TextKey } from '../../foundation/texts/keys'
import { sumOf } from '../../foundation/values/lists'
import type { CartFee } from '../prices/backendCart'
import type { OpenBill } from './bill'
import type { Split } from './splitBill'

/** One of the amounts that make a total, in the lowest unit. */
interface TotalRow {
  name: TextKey
  amount: number
  /** True: the amount is taken off. */
  saved?: boolean
}

/** How a total comes about. What costs nothing is left out, but for the sum of all before taxes and gifts. */
export function totalRows(
  { cart, donation, tip }: Pick<OpenBill, 'cart' | 'donation' | 'tip'>,
  { discount }: Pick<Split['campusCards'], 'discount'>,
): TotalRow[] {
  const total = (fees: readonly Pick<CartFee, 'price'>[]) => sumOf(fees, ({ price }) => price)
  const discounts = total([...cart.freeItems, ...cart.discounts]) + cart.merchantDiscountAmount
  const parts: TotalRow[] = [
    { name: 'BASKET', amount: total(cart.lines) },
    { name: 'DELIVERY_FEES', amount: total(cart.deliveryFees) },
    { name: 'DISCOUNTS_APPLIED', amount: discounts, saved: true },
    { name: 'TESSEL_DISCOUNTS_APPLIED', amount: discount, saved: true },
    { name: 'GIFT_CARD_DISCOUNT', amount: cart.vanteeDiscountAmount ?? 0, saved: true },
    { name: 'CUTLERY', amount: total(cart.cutleryFees) },
    { name: 'BOTTLE_DEPOSIT', amount: cart.recycleDeposit },
    { name: 'CATERING_DEPOSIT', amount: cart.cateringDeposit },
    { name: 'SERVICE', amount: total(cart.serviceFees) },
  ]
  const rows: TotalRow[] = [
    ...parts,
    { name: 'SUBTOTAL', amount: sumOf(parts, ({ amount, saved }) => (saved ? -amount : amount)) },
    { name: 'TAX', amount: cart.tax },
    { name: 'DONATION_AMOUNT', amount: donation },
    { name: 'TIP_AMOUNT', amount: tip },
  ]
  return rows.filter(({ amount, name }) => amount > 0 || name === 'SUBTOTAL')
}

/** Who pays a part of the total, by name. */
export function shareRows(
  { allowances, badgePay, campusCards, credit, giftCard }: Split,
  badges: readonly { name: string; storePaymentTenderId: number }[],
): { name: string; amount: number }[] {
  const rows = [
    ...allowances.chosen.map(({ allowanceId, allowanceName }) => ({
      name: allowanceName || 'ALLOWANCE',
      amount: allowances.creditAllowanceMap[allowanceId] ?? 0,
    })),
    ...campusCards.shares.map(({ amount, purse }) => ({ name: purse.name || 'CAMPUS_CARD', amount })),
    ...badges.map(({ name, storePaymentTenderId: id }) => ({ name, amount: badgePay[id] ?? 0 })),
    { name: 'CREDIT', amount: credit.amount },
    { name: 'GIFT_CARD', amount: giftCard?.charge ?? 0 },
  ]
  return rows.filter(({ amount }) => amount > 0)
}

/** What is left to pay in the end. An order that costs less than the one that it replaces gives some back. */
export const dueOf = ({ left }: Pick<Split, 'left'>): TotalRow => ({
  name: left < 0 ? 'AMOUNT_TO_BE_REFUNDED' : 'AMOUNT_TO_PAY',
  amount: Math.abs(left),
})
