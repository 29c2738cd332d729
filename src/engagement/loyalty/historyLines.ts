import type { ConcurrentLoyaltyCustomer } from '../../customer/customer'
import type { TextService } from '../../foundation/texts/TextService'
import type { Trade } from '../../orders/records/trade'
import { loyaltyGained, loyaltyRedeemed } from '../../orders/tracking/loyaltyGained'

type Scheme = Pick<ConcurrentLoyaltyCustomer, 'concurrentLoyaltyId' | 'name'>

/** The points and rewards that an order has earned or used, the partner's own scheme first. */
export function historyLines(
  trade: Pick<Trade, 'loyaltyPointsAwarded' | 'loyaltyRewards' | 'tradeItems'>,
  schemes: readonly Scheme[],
  message: TextService['message'],
): string[] {
  const line = (key: Parameters<typeof message>[0], number: number | null | undefined, scheme?: Scheme) =>
    number && number > 0 ? [`${message(key, { number, name: shortName(scheme) })} 🎉`] : []
  return [
    ...line('PLUS__NUMBER__LOYALTY_POINTS_V2', trade.loyaltyPointsAwarded),
    ...line('__NUMBER__STAMP_REDEEMED_V2', trade.loyaltyRewards),
    ...loyaltyGained(trade, schemes).map((scheme) =>
      [
        ...line('PLUS__NUMBER__NAME__POINTS_V2', scheme.pointsGained, scheme),
        ...line('PLUS__NUMBER__NAME__STAMP_V2', scheme.rewardsGained, scheme),
      ].join(', '),
    ),
    ...loyaltyRedeemed(trade, schemes).flatMap((scheme) =>
      line('__NUMBER___NAME__STAMP_REDEEMED_V2', scheme.quantity, scheme),
    ),
  ]
}

/** The first word of a scheme's name: the line has to hold the rest, too. */
const shortName = (scheme?: Scheme) => scheme?.name.trim().split(' ', 1)[0] ?? ''
