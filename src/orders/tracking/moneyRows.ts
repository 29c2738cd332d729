import type { TextKey } from '../../foundation/texts/keys'
import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import { ORDER_STATE } from '../records/orderStates'
import type { Trade } from '../records/trade'

/** Where the sums of an order show: on its page, on its receipt, or on its card among the others. */
export type MoneyView = 'page' | 'receipt' | 'card'

/** What an order came to, in the lowest unit. */
interface MoneyRow {
  name: TextKey
  /** The site's own word for the row. */
  label?: string | null
  /** Amount of the row; null: only the name shows. */
  amount: number | null
  /** True: the amount was taken off. */
  saved?: boolean
  total?: boolean
}

type Sum = MoneyRow & { amount: number }

/** Rows that would say nothing without their amount. */
const unsaid: readonly TextKey[] = ['CREDIT', 'TOTAL', 'REFUNDED']
/** A card tells of credit together with what the store gives. */
const notOnCards: readonly TextKey[] = ['SUBTOTAL', 'CREDIT']

/** Page and receipt tell of deposits everywhere: people get them back. `isUnpaid`: the total is still to be charged. */
export function moneyRows(
  trade: Trade,
  pricesHidden: boolean,
  view: MoneyView = 'page',
  isUnpaid = false,
): MoneyRow[] {
  const deposits: Sum[] = [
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
  const rows = prices(trade, isUnpaid)
  if (view === 'card') return pricesHidden ? [] : onCard(trade, [...deposits, ...rows])
  if (!pricesHidden) return [...deposits, ...rows]
  const named = view === 'receipt' ? rows.filter(({ name }) => !unsaid.includes(name)) : []
  return [...deposits, ...named.map((row) => ({ ...row, amount: null }))]
}

/** The rows of a card. Nobody knows what an order comes to before it is done, unless it was paid as a whole. */
function onCard(trade: Trade, rows: Sum[]) {
  const { amountChargedToQuorvo, amountChargedToStore, credit, state, type } = trade
  const isDone = state === ORDER_STATE.done
  const isKnown = isDone || type === ORDER_TYPE.officeCollection
  const given = isDone ? (amountChargedToStore ?? 0) + (amountChargedToQuorvo ?? 0) : 0
  const gift: MoneyRow = { name: 'LOYALTY_AND_CREDIT', amount: given, saved: true }
  return rows.flatMap((row) => {
    if (notOnCards.includes(row.name)) return []
    if (row.name === 'REFUNDED') return { ...row, saved: true }
    if (row.name === 'ALLOWANCE') return isKnown ? row : []
    if (row.name === 'OTHER_PAYMENT_METHODS') {
      const amount = row.amount + (credit ?? 0) - given
      return isDone && amount > 0 ? { ...row, amount } : []
    }
    if (!row.total) return row
    return [...(given > 0 ? [gift] : []), ...(isKnown ? [row] : [])]
  })
}

/** All that was paid for an order, by whomever. */
export const paidFor = ({ amountCharged, ...trade }: Partial<Trade>): number =>
  amountCharged ??
  (trade.totalMerchandiseValue ?? 0) -
    (trade.amountDiscountedFromPromotions ?? 0) +
    (trade.tippingAmount ?? 0) +
    (trade.donationAmount ?? 0)

/** What was paid for an order, without tip and donation. */
export const costOf = (trade: Partial<Trade>): number =>
  paidFor(trade) - (trade.tippingAmount ?? 0) - (trade.donationAmount ?? 0)

/** Rows in the order in which people add them up: what makes the subtotal, what was given on top, and who paid. */
function prices(trade: Trade, isUnpaid: boolean): Sum[] {
  const cost = costOf(trade)
  const tax = trade.totalTaxAddedToBasketSubtotal ?? 0
  const delivery = trade.amountChargedToCustomerForDelivery ?? 0
  const discounts = trade.amountDiscountedFromPromotions ?? 0
  const deposits = (trade.amountChargedToRecycleDeposit ?? 0) + (trade.amountChargedToCateringDeposit ?? 0)
  const [tip, donation] = [trade.tippingAmount ?? 0, trade.donationAmount ?? 0]
  const [allowance, credit] = [trade.amountChargedToAllowance ?? 0, trade.credit ?? 0]
  // Orders have no sums for fees, campus cards and badges: they are what the others leave open.
  const dishes = trade.totalMerchandiseValue ?? cost
  const fees = cost - (dishes - discounts + deposits + tax + delivery)
  const left = paidFor(trade) - allowance - credit
  const total = isUnpaid ? left : (trade.amountChargedToCustomer ?? 0)
  const others = left - total

  const rows: Sum[] = [
    { name: 'TAX', amount: tax },
    { name: 'DELIVERY', amount: delivery },
    { name: 'FEES', amount: fees },
    { name: 'PROMOTIONS', amount: discounts - (trade.amountDiscountedFromMealDeals ?? 0), saved: true },
    { name: 'SUBTOTAL', amount: cost === total ? 0 : cost },
    { name: 'TIPPING_AMOUNT', amount: tip },
    { name: 'DONATION_AMOUNT', amount: donation },
    { name: 'ALLOWANCE', label: trade.allowanceName, amount: allowance, saved: true },
    { name: 'OTHER_PAYMENT_METHODS', label: trade.tesselTenderList, amount: others, saved: true },
    { name: 'CREDIT', amount: credit, saved: true },
    { name: 'TOTAL', amount: total, total: true },
    { name: 'REFUNDED', amount: trade.amountRefunded ?? 0 },
  ]
  return rows.filter((row) => row.total || row.amount > 0)
}
