import type { PaymentProvider } from '../../foundation/settings/payment'
import type { TakenPayment } from '../../ordering/request/tradeRequest'
import type { Bill, Charged } from '../orderPayer'

/** Stands for a card when the money is taken outside of the order. */
export const TAKEN_OUTSIDE = 'externalPaymentUncaptured'

/** How the rest of an order is paid, in the words of the backend. `redeemed`: the gift card's transaction. */
export function takenPayment(
  { chargeId, token }: Pick<Charged, 'chargeId' | 'token'>,
  { giftCard }: Bill,
  redeemed: string | undefined,
  provider: PaymentProvider,
): TakenPayment {
  const hasGift = redeemed && redeemed !== chargeId && giftCard && giftCard.amount > 0
  return {
    token: token || null,
    cardId: null,
    stripeChargeId: (provider === 'STRIPE' && chargeId) || null,
    paymentChargeId: chargeId || null,
    paymentChargeMap: hasGift ? { [redeemed]: giftCard.charge || giftCard.amount } : null,
  }
}
