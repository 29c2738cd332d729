/*
 * Turns the amounts of a trade into labelled rows. Deposits come first and stay when prices are
 * hidden; the other rows come from prices(), which drops what is not above zero, except the total.
 */
import type { TextKey } from '../../foundation/texts/keys'
import type { Trade } from '../records/trade'

/** What an order came to, in the lowest unit. */
export interface MoneyRow {
  name: TextKey
  amount: number
  /** It was taken off. */
  saved?: boolean
  total?: boolean
}

/** Deposits show everywhere: people get them back. */
export function moneyRows(trade: Trade, pricesHidden: boolean): MoneyRow[] {
  // A deposit that was charged keeps its row after a full refund: 200 charged and 200 refunded
  // show 0.
  const deposits: MoneyRow[] = [
    {
      name: 'BOTTLE_DEPOSIT' as const,
      charged: trade.amountChargedToRecycleDeposit,
      refunded: trade.amountRefundedToRecycleDeposit,
    },
    {
      name: 'CATERING_DEPOSIT' as const,
      charged: trade.amountChargedToCateringDeposit,
      refunded: trade.amountRefundedToCateringDeposit,
    },
  ].flatMap(({ charged, name, refunded }) =>
    charged && charged > 0 ? [{ name, amount: charged - (refunded ?? 0) }] : [],
  )
  return pricesHidden ? deposits : [...deposits, ...prices(trade)]
}

function prices(trade: Trade): MoneyRow[] {
  const { amountCharged, amountChargedToCustomer, amountDiscountedFromPromotions: discounts } = trade
  const total = amountChargedToCustomer ?? 0
  // The subtotal is set to 0, and so loses its row, when it equals the total: 1500 and 1500 show
  // no subtotal, 1800 and 1500 show 1800.
  const rows: MoneyRow[] = [
    { name: 'TAX', amount: trade.totalTaxAddedToBasketSubtotal ?? 0 },
    { name: 'TIPPING_AMOUNT', amount: trade.tippingAmount ?? 0 },
    { name: 'DONATION_AMOUNT', amount: trade.donationAmount ?? 0 },
    {
      name: 'PROMOTIONS',
      amount: (discounts ?? 0) - (trade.amountDiscountedFromMealDeals ?? 0),
      saved: true,
    },
    { name: 'SUBTOTAL', amount: amountCharged === total ? 0 : (amountCharged ?? 0) },
    { name: 'CREDIT', amount: trade.credit ?? 0, saved: true },
    { name: 'TOTAL', amount: total, total: true },
    { name: 'REFUNDED', amount: trade.amountRefunded ?? 0 },
  ]
  // The total stays even at 0, while a negative amount, as when meal deals exceed the promotions,
  // loses its row.
  return rows.filter((row) => row.total || row.amount > 0)
}
