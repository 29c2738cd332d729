import { fetchLate } from '../../foundation/screens/fetchLate'
import type { Services } from '../../foundation/services'
import type { PaymentKeys } from '../hosted/PaymentWait'
import type { Attempt, Charged } from '../orderPayer'
import { chargingOf } from '../purchase/charges'
import { currencyOf, type ChargeEnd, type Purchase } from '../purchase/purchase'

/**
 * Finds what was paid here for an order that was never placed: the app was killed, or nobody has answered. Null: there
 * is nothing, and people can pay. `givenUp`: they may have paid, and don't want to pay again.
 */
export async function leftPayment(
  use: Services,
  what: Purchase<Attempt>,
): Promise<Charged | 'givenUp' | null> {
  const { notices, orderPayments, session, texts } = use
  const { amount, buys: attempt, life, method, store } = what
  const isSameCustomer = session.watch()
  const paidBefore = attempt.paidBefore(method)
  const noted = await orderPayments.left(store?.id, Date.now())
  const left = noted?.isGiftCard && attempt.redeemed ? undefined : noted
  // A lost order of this basket was paid, but by another method, or when the basket cost something else.
  const isStuck = !paidBefore && attempt.taken !== 0
  if (!left && !isStuck) return paidBefore
  const end = left ? await lookFor(use, { ...what, amount: left.amount }, left.keys) : 'stuck'
  if (!isSameCustomer()) return 'givenUp'
  if (end === 'refused') return paidBefore
  const isCharged = typeof end === 'object'
  const taken = isCharged ? left?.amount : attempt.taken
  if (isCharged && taken === amount) return end
  const warning = warningOf(use, what, taken, left?.isGiftCard)
  const buttons = { no: 'CANCEL', yes: 'PAY_AGAIN' } as const
  // The question closes with the attempt: its order may have been found meanwhile.
  const isOver = new Promise<void>((resolve) => life.onEnd(resolve))
  // Nobody is asked twice at one press, unless it is known now that they have paid.
  const paysAgain =
    (attempt.paysAgain && end === 'unknown') ||
    (await notices.confirm(warning, texts.t('NO_ANSWER_YET'), buttons, isOver))
  if (!paysAgain) return 'givenUp'
  attempt.paysAgain = true
  await orderPayments.forget(store?.id)
  return paidBefore
}

/** `taken`: what people have surely paid. The basket may cost something else now. */
function warningOf(
  { currency, texts }: Services,
  what: Purchase<Attempt>,
  taken = 0,
  isGiftCard = false,
): string {
  if (taken && taken !== what.amount)
    return texts.t('YOU_HAVE_PAID__AMOUNT__HERE_ALREADY___', {
      amount: currency.format(taken, currencyOf(what)),
    })
  return texts.t(isGiftCard ? 'YOUR_GIFT_CARD_MAY_HAVE_BEEN_CHARGED___' : 'YOU_MAY_HAVE_PAID_HERE_ALREADY___')
}

/** Asks the provider for the end of a payment. */
async function lookFor(
  use: Services,
  what: Purchase<Attempt>,
  keys: PaymentKeys | undefined,
): Promise<ChargeEnd> {
  if (!keys) return 'unknown'
  const { selectedPaymentProvider } = use.paymentProvider.state
  const charging = await fetchLate(use, () => chargingOf(selectedPaymentProvider))
  return charging?.takeUp?.(use, what, keys) ?? 'unknown'
}
