import type { Trade } from '../records/trade'

/** An order in one line: its first deal or dish, and how many more there are. */
interface OrderSummary {
  /** The name of the deal. It follows the word that the store has for deals. */
  deal?: string
  dish: string
  more: number
}

export function getOrderSummary({
  mealDeals: [deal, ...deals],
  mealDealTradeItemIdQuantities: inDeals,
  tradeItems,
}: Trade): OrderSummary {
  const lines = tradeItems.filter(({ id }) => !(id in inDeals)).length
  return {
    deal: deal?.name,
    dish: (!deal && tradeItems[0]?.description) || '',
    more: Math.max(0, lines + (deal ? deals.length : -1)),
  }
}
