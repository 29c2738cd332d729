import type { TextKey } from '../../foundation/texts/keys'
import type { Trade } from '../records/trade'

/** What an order came to, in the lowest unit. */
interface MoneyRow {
  name: TextKey
  /** What the site calls it. */
  label?: string | null
  /** Null: only its name shows. */
  amount: number | null
  /** It was taken off. */
  saved?: boolean
  total?: boolean
}

const onReceiptsOnly: readonly TextKey[] = ['DELIVERY', 'ALLOWANCE']
/** Without their amount, they would say nothing. */
const unsaid: readonly TextKey[] = ['CREDIT', 'TOTAL', 'REFUNDED']

/** Deposits show everywhere: people get them back. */
export function moneyRows(
  trade: Trade,
  pricesHidden: boolean,
  place: 'page' | 'receipt' = 'page',
): MoneyRow[] {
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
  const rows = prices(trade).filter(({ name }) => place === 'receipt' || !onReceiptsOnly.includes(name))
  if (!pricesHidden) return [...deposits, ...rows]
  const named = place === 'receipt' ? rows.filter(({ name }) => !unsaid.includes(name)) : []
  return [...deposits, ...named.map((row) => ({ ...row, amount: null }))]
}

function prices(trade: Trade): MoneyRow[] {
  const { amountCharged, amountChargedToCustomer, amountDiscountedFromPromotions: discounts } = trade
  const total = amountChargedToCustomer ?? 0
  const rows: (MoneyRow & { amount: number })[] = [
    { name: 'TAX', amount: trade.totalTaxAddedToBasketSubtotal ?? 0 },
    { name: 'DELIVERY', amount: trade.amountChargedToCustomerForDelivery ?? 0 },
    { name: 'TIPPING_AMOUNT', amount: trade.tippingAmount ?? 0 },
    { name: 'DONATION_AMOUNT', amount: trade.donationAmount ?? 0 },
    {
      name: 'PROMOTIONS',
      amount: (discounts ?? 0) - (trade.amountDiscountedFromMealDeals ?? 0),
      saved: true,
    },
    { name: 'SUBTOTAL', amount: amountCharged === total ? 0 : (amountCharged ?? 0) },
    {
      name: 'ALLOWANCE',
      label: trade.allowanceName,
      amount: trade.amountChargedToAllowance ?? 0,
      saved: true,
    },
    { name: 'CREDIT', amount: trade.credit ?? 0, saved: true },
    { name: 'TOTAL', amount: total, total: true },
    { name: 'REFUNDED', amount: trade.amountRefunded ?? 0 },
  ]
  return rows.filter((row) => row.total || row.amount > 0)
}
