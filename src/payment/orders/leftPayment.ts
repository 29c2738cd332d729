import { fetchLate } from '../../foundation/screens/fetchLate'
import type { Services } from '../../foundation/services'
import type { PaymentKeys } from '../hosted/PaymentWait'
import type { Attempt, Charged } from '../orderPayer'
import { chargingOf } from '../purchase/charges'
import { currencyOf, type Purchase } from '../purchase/purchase'

/**
 * The payment for this lunch that never became an order: the app was killed, or nobody has answered. Null: there is
 * none, and people can pay. False: they don't, and know why.
 */
export async function leftPayment(use: Services, what: Purchase<Attempt>): Promise<Charged | null | false> {
  const { currency, notices, orderPayments, session, texts } = use
  const { amount, buys: attempt, life, method, store } = what
  const isSameCustomer = session.watch()
  const before = attempt.paidBefore(method)
  const noted = await orderPayments.left(store?.id, Date.now())
  const left = noted?.isGiftCard && attempt.redeemed ? undefined : noted
  if (!left && (before || !attempt.taken)) return before
  const found = left ? await lookFor(use, { ...what, amount: left.amount }, left.keys) : false
  if (!isSameCustomer()) return false
  if (found === null) return before
  const isTaken = found !== 'unknown'
  if (found && isTaken && left?.amount === amount) return found
  const taken = found && isTaken && left ? left.amount : attempt.taken
  const doubt = left?.isGiftCard
    ? 'YOUR_GIFT_CARD_MAY_HAVE_BEEN_CHARGED___'
    : 'YOU_MAY_HAVE_PAID_HERE_ALREADY___'
  // The basket has changed since.
  const warning =
    taken && taken !== amount
      ? texts.t('YOU_HAVE_PAID__AMOUNT__HERE_ALREADY___', {
          amount: currency.format(taken, currencyOf(what)),
        })
      : texts.t(doubt)
  const buttons = { no: 'CANCEL', yes: 'PAY_AGAIN' } as const
  // The order may come while people still read.
  const isOver = new Promise<void>((resolve) => life.onEnd(resolve))
  // People who have said already that they pay again knew no less.
  const paysAgain =
    (attempt.paysAgain && !isTaken) ||
    (await notices.confirm(warning, texts.t('NO_ANSWER_YET'), buttons, isOver))
  if (!paysAgain) return false
  await orderPayments.forget(store?.id)
  return before
}

/** Asks the provider for the end of a payment; the answers are those of its `takeUp`. */
async function lookFor(
  use: Services,
  what: Purchase<Attempt>,
  keys: PaymentKeys | undefined,
): Promise<Charged | 'unknown' | null | false> {
  if (!keys) return 'unknown'
  const { selectedPaymentProvider } = use.paymentProvider.state
  const charging = await fetchLate(use, () => chargingOf(selectedPaymentProvider))
  return charging?.takeUp?.(use, what, keys) ?? 'unknown'
}
