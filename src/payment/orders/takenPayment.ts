import type { PaymentProvider } from '../../foundation/settings/payment'
import type { TakenPayment } from '../../ordering/request/tradeRequest'
import type { Bill, Charged } from '../orderPayer'

/** Token that stands for a card when the money is taken outside of the order. */
export const TAKEN_OUTSIDE = 'externalPaymentUncaptured'

/** The payment for the rest of an order, in the words of the backend. `redeemed`: id of the gift card's transaction. */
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
