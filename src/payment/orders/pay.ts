import { fetchWindow } from '../../foundation/screens/fetchWindow'
import type { Services } from '../../foundation/services'
import { payWayOf } from '../methods/payWays'
import type { Attempt, Charged, PayingHost } from '../payingHost'
import { chargingOf } from '../purchase/charges'

/**
 * Pays the order that a screen shows. `method`: as in `defaultPayment`, such as a saved card's id; `none` when nothing
 * is left for one.
 */
export async function pay(use: Services, host: PayingHost, method: string): Promise<void> {
  const attempt = await host.begin()
  if (!attempt) return
  const token = method === 'none' ? method : payWayOf(method).name
  use.actions.record(`Purchase Attempt type ${host.orderType}`, { token })
  let isUnderWay = false
  try {
    isUnderWay = await take(use, attempt, method)
  } finally {
    if (!isUnderWay) attempt.release()
  }
}

/** Whether the order is on its way to the backend, or waits there for its payment. */
async function take(use: Services, attempt: Attempt, method: string): Promise<boolean> {
  const charged = method === 'none' ? { token: '' } : await charge(use, attempt, method)
  if (charged && typeof charged === 'object') attempt.submit(charged)
  return !!charged
}

/** By the site's provider, whose code comes now. True: the backend places the order by itself. */
async function charge(use: Services, attempt: Attempt, method: string): Promise<Charged | boolean | null> {
  const { bill, host, life } = attempt
  const { selectedPaymentProvider } = use.paymentProvider.state
  const charging = await fetchWindow(use, () => chargingOf(selectedPaymentProvider))
  const what = { amount: bill.due, method, store: host.store, buys: attempt, life }
  if (charging?.order) return charging.order(use, what)
  return charging && (attempt.paidBefore(method) ?? charging.charge(use)(what))
}
