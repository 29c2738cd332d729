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
  let charged: Charged | null = null
  try {
    charged =
      method === 'none' ? { token: '' } : (attempt.paidBefore(method) ?? (await charge(use, attempt, method)))
  } finally {
    if (!charged) attempt.release()
  }
  if (charged) attempt.submit(charged)
}

/** By the site's provider, whose code comes now. */
async function charge(use: Services, attempt: Attempt, method: string): Promise<Charged | null> {
  const { bill, host, life } = attempt
  const { selectedPaymentProvider } = use.paymentProvider.state
  const charging = await fetchWindow(use, () => chargingOf(selectedPaymentProvider))
  const what = { amount: bill.due, method, store: host.store, buys: attempt, life }
  return charging && charging.charge(use)(what)
}
