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
 * Opens the page of a payment. Somebody who has ordered there may open it again, and whoever pays anew closes it. If
 * it never opens, nobody can have paid, and the wait is over.
 */
export function showPage(
  use: Services,
  what: Purchase,
  address: string,
  wait: PaymentWait,
  opensOutside = false,
): void {
  const open = () => {
    const page = opensOutside ? use.platform.browser.open(address, 'system') : openPaymentPage(use, address)
    // A page in the phone's own browser doesn't say when it is closed. After a long silence, people may still pay there.
    if (opensOutside) void wait.result.then((end) => end !== 'late' && page?.close())
    else if (page) wait.follow(page)
    wait.prolong()
    return page
  }
  const page = open()
  release(use, what, open)
  if (isOrder(what.buys)) what.life.onEnd(() => wait.closePage())
  // Whoever pays again may have paid on an earlier page, and is asked at the next press, too.
  if (isOrder(what.buys) && what.buys.paysAgain) return
  if (page) page.follow({ neverOpened: () => wait.end('over') })
  else wait.end('over')
}
