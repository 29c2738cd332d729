import { fetchWindow } from '../../foundation/screens/fetchWindow'
import type { Services } from '../../foundation/services'
import type { PaymentKeys } from '../hosted/PaymentWait'
import type { Attempt, Charged } from '../payingHost'
import { chargingOf } from '../purchase/charges'
import type { Purchase } from '../purchase/purchase'

/**
 * What was taken for this lunch before and never became an order: the app was killed, or nobody has answered. Null: they
 * can pay. False: they don't, and know why.
 */
export async function leftPayment(use: Services, what: Purchase<Attempt>): Promise<Charged | null | false> {
  const { notices, orderPayments, session, texts } = use
  const { amount, buys: attempt, store } = what
  const isSameCustomer = session.watch()
  const left = await orderPayments.left(store?.id, Date.now())
  if (!left && !attempt.hasPaid) return null
  const found = left ? await lookFor(use, { ...what, amount: left.amount }, left.keys) : false
  if (!isSameCustomer()) return false
  if (found === null) return null
  const isTaken = found !== 'unknown'
  if (found && isTaken && left?.amount === amount) return found
  // Whoever has said so already knew no more than now.
  const paysAgain =
    (attempt.paysAgain && !isTaken) ||
    (await notices.confirm(texts.t('YOU_MAY_HAVE_PAID_HERE_ALREADY___'), texts.t('NO_ANSWER_YET'), {
      no: 'CANCEL',
      yes: 'PAY_AGAIN',
    }))
  if (!paysAgain) return false
  await orderPayments.forget(store?.id)
  return null
}

/** As `takeUp` of the provider says. */
async function lookFor(
  use: Services,
  what: Purchase<Attempt>,
  keys: PaymentKeys | undefined,
): Promise<Charged | 'unknown' | null | false> {
  if (!keys) return 'unknown'
  const { selectedPaymentProvider } = use.paymentProvider.state
  const charging = await fetchWindow(use, () => chargingOf(selectedPaymentProvider))
  return charging?.takeUp?.(use, what, keys) ?? 'unknown'
}
