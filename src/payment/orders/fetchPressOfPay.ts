import type { Services } from '../../foundation/services'
import { withLaterTexts } from '../../foundation/texts/laterTexts'
import { chargingOf } from '../purchase/charges'

/** The modules of an attempt, which nobody needs before they pay. */
export const fetchPressOfPay = () => withLaterTexts(() => import('./pressOfPay'))

/** Fetches early the modules that pay: should the network go, it would be too late. */
export function fetchWhatPays({ paymentProvider }: Services): void {
  const { selectedPaymentProvider } = paymentProvider.state
  Promise.all([fetchPressOfPay(), chargingOf(selectedPaymentProvider)]).catch(() => {})
}
