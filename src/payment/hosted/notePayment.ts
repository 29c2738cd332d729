import { NoAnswer } from '../../foundation/http/reply'
import type { Services } from '../../foundation/services'
import { isOrder, type Purchase } from '../purchase/purchase'
import type { PaymentKeys } from './PaymentWait'

/**
 * Notes a payment before money is taken, in case the app is killed. `keys`: for finding out how it has ended, if
 * anybody can tell.
 */
export const notePayment = (
  { orderPayments, topUps }: Services,
  what: Purchase,
  keys?: PaymentKeys,
): Promise<void> =>
  isOrder(what.buys) ? orderPayments.note(what, keys) : topUps.note(what, keys ? 'page' : 'asking', keys)

/**
 * Tells people that nobody knows whether an order's money was taken. They are asked before they pay again. For credit,
 * `TopUp` tells them once this throws.
 */
export function leaveOpen({ notices, texts }: Services, { buys }: Purchase): 'unknown' {
  if (!isOrder(buys)) throw new NoAnswer()
  void notices.alert(texts.t('YOUR_CARD_MAY_HAVE_BEEN_CHARGED___'), texts.t('NO_ANSWER_YET'))
  return 'unknown'
}

/** Forgets a payment for which no money was taken. */
export async function forgetPayment({ orderPayments, topUps }: Services, what: Purchase): Promise<'refused'> {
  if (isOrder(what.buys)) await orderPayments.forget(what.store?.id)
  else await topUps.forget(what)
  return 'refused'
}
