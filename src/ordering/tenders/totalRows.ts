import type { TextKey } from '../../foundation/texts/keys'
import { cartSums } from '../prices/cartSums'
import { PRICE_PROFILES } from '../prices/priceProfiles'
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
  const sums = cartSums(cart, PRICE_PROFILES.checkout)
  const { vanteeDiscountAmount: giftCardDiscount = 0 } = cart
  const rows: TotalRow[] = [
    { name: 'BASKET', amount: sums.lines },
    { name: 'DELIVERY_FEES', amount: sums.delivery },
    { name: 'DISCOUNTS_APPLIED', amount: sums.discounts, saved: true },
    { name: 'TESSEL_DISCOUNTS_APPLIED', amount: discount, saved: true },
    { name: 'GIFT_CARD_DISCOUNT', amount: giftCardDiscount, saved: true },
    { name: 'CUTLERY', amount: sums.cutlery },
    { name: 'BOTTLE_DEPOSIT', amount: cart.recycleDeposit },
    { name: 'CATERING_DEPOSIT', amount: cart.cateringDeposit },
    { name: 'SERVICE', amount: sums.service },
    { name: 'SUBTOTAL', amount: sums.subtotal - discount - giftCardDiscount },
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
