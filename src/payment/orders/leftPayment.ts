import type { Services } from '../../foundation/services'
import type { Attempt, Charged } from '../payingHost'
import type { Charging } from '../purchase/charges'
import type { Purchase } from '../purchase/purchase'

/**
 * What was taken for this lunch before and never became an order: the app was killed, or nobody has answered. Null: they
 * can pay. False: they don't, and know why.
 */
export async function leftPayment(
  use: Services,
  charging: Charging,
  what: Purchase<Attempt>,
): Promise<Charged | null | false> {
  const { notices, orderPayments, session, texts } = use
  const isSameCustomer = session.watch()
  const storeId = what.store?.id
  const left = await orderPayments.left(storeId, Date.now())
  if (!left) return null
  const { amount, keys } = left
  const charged = keys ? await charging.takeUp?.(use, { ...what, amount }, keys) : false
  if (!isSameCustomer()) return false
  if (charged && amount === what.amount) return charged
  // Whoever has closed a page without paying pays now.
  if (charged === null) return null
  const paysAgain = await notices.confirm(
    texts.t('YOU_MAY_HAVE_PAID_HERE_ALREADY___'),
    texts.t('NO_ANSWER_YET'),
    { no: 'CANCEL', yes: 'PAY_AGAIN' },
  )
  if (!paysAgain) return false
  await orderPayments.forget(storeId)
  return null
}
