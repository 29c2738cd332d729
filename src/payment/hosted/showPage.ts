import type { Services } from '../../foundation/services'
import { isOrder, type Purchase } from '../purchase/purchase'
import { openPaymentPage } from './paymentPage'
import type { PaymentWait } from './PaymentWait'

/** Lets people pay anew: the payment goes on by itself. `reopen`: shows its page once more. */
export function release({ topUps }: Services, what: Purchase, reopen?: () => void): void {
  if (isOrder(what.buys)) what.buys.release(reopen)
  else topUps.release(what)
}

/**
 * Opens the page of a payment. Somebody who has ordered there may open it again, and whoever pays anew closes it. False:
 * credit can't be bought, since there is no page.
 */
export function showPage(
  use: Services,
  what: Purchase,
  address: string,
  wait: PaymentWait,
  opensOutside = false,
): boolean {
  const open = () => {
    const page = opensOutside ? null : openPaymentPage(use, address)
    if (page) wait.follow(page)
    if (opensOutside) {
      // A page in the phone's own browser doesn't say when it is closed. After a long silence, people may still pay there.
      const outside = use.platform.browser.open(address, 'system')
      void wait.result.then((end) => end !== 'late' && outside.close())
    }
    wait.prolong()
    return page !== null
  }
  const isOpen = open()
  if (isOrder(what.buys)) what.life.onEnd(() => wait.closePage())
  else if (!isOpen) return false
  release(use, what, open)
  return true
}
