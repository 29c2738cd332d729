import { capitalizeFirstLetter } from '../foundation/values/text'
import { hasFailed } from '../orders/records/orderStates'
import type { Trade } from '../orders/records/trade'
import { cardNumber } from '../payment/cards/cardName'

/** Who has paid for an order, by name. `credit`: what the customer's own is called. */
export function paidWith(trade: Trade, credit: string): string[] {
  if (hasFailed(trade.state)) return []
  const { allowanceName, amountChargedToAllowance, cardBrand, last4, tesselTenderList } = trade
  const names = [
    (trade.credit ?? 0) > 0 && credit,
    (amountChargedToAllowance ?? 0) > 0 && allowanceName,
    tesselTenderList,
    last4 && `${capitalizeFirstLetter(cardBrand ?? '')} ${cardNumber(last4)}`.trim(),
  ]
  return names.filter((name) => !!name) as string[]
}
