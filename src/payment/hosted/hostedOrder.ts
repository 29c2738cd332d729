import type { PaymentProviderId } from '../../foundation/settings/payment'
import type { TextKey } from '../../foundation/texts/keys'
import { completeReply, type OrderReply, type ReceivedOrderReply } from '../../orders/tracking/orderReply'
import type { CloudRecord } from '../../platform/platform'
import type { Attempt } from '../payingHost'
import { hasNetwork } from '../purchase/hasNetwork'
import type { Purchase } from '../purchase/purchase'
import type { Awaited, AwaitedUses, Prepared } from './awaited'
import { openPaymentPage } from './paymentPage'
import { paymentLog, type PaymentLog } from './paymentLog'
import { tradeUpdates } from './paymentUpdates'
import { PaymentWait } from './PaymentWait'

/** The backend knows the order before anybody pays for it, and places it then. False: nobody pays, and people know why. */
export async function orderHosted(
  use: AwaitedUses,
  provider: Awaited,
  what: Purchase<Attempt>,
): Promise<boolean> {
  const { name, result } = provider
  const { buys: attempt, life } = what
  const { word } = attempt.host
  paymentLog(use, name, word)(`initialize${name}`)
  const prepared = hasNetwork(use) && (await provider.prepare(use, what))
  if (!prepared || life.ended) return false
  const { reference } = prepared
  const log = paymentLog(use, name, word, { reference })
  if (!(await save(use, attempt, reference, log)) || life.ended) return false

  const wait = new PaymentWait(use, { ...tradeUpdates, patience: result.patience }, { reference }, log)
  const open = () => {
    openPage(use, provider, prepared, wait)
    wait.prolong()
  }
  open()
  // Whoever pays anew closes the page, but may have paid on it.
  life.onEnd(() => wait.closePage())
  attempt.release(open)
  void tellEnd(use, what, wait, log)
  return true
}

async function save(
  { notices, texts }: AwaitedUses,
  attempt: Attempt,
  reference: string,
  log: PaymentLog,
): Promise<boolean> {
  try {
    await attempt.presave(reference)
    log('save order detail success')
    return true
  } catch {
    log('save order detail error', true)
    void notices.alert('Error while saving order. Please try again', texts.t('ERROR'))
    return false
  }
}

function openPage(use: AwaitedUses, { opensOutside }: Awaited, { page }: Prepared, wait: PaymentWait): void {
  // Nobody can tell when that one is closed.
  if (opensOutside) use.platform.browser.open(page, 'system')
  else {
    const opened = openPaymentPage(use, page)
    if (opened) wait.follow(opened)
  }
}

async function tellEnd(
  { paymentProvider, session, texts }: AwaitedUses,
  { buys: attempt, life }: Purchase<Attempt>,
  wait: PaymentWait,
  log: PaymentLog,
): Promise<void> {
  const { selectedPaymentProvider } = paymentProvider.state
  const isSameCustomer = session.watch()
  const update = await wait.result
  if (!isSameCustomer()) return
  if (update) {
    const reply = orderReplyIn(update.record, selectedPaymentProvider)
    const isLost = typeof reply === 'string'
    log(`order creation ${isLost ? 'failed' : 'in progress'}`, isLost)
    if (isLost) attempt.lookBack(texts.t(reply))
    else attempt.settle(reply)
  } else if (!life.ended) {
    // Whoever has left the page behind is told nothing of it. Their next press looks for the order.
    log('automatically stop listening')
    attempt.lookBack(texts.t('TRANSACTION_TIMED_OUT_PLEASE_CHECK_LATEST_ORDER_PAGE_TO_CONFIRM'))
  }
}

/** What the backend says of an order whose payment has ended; a text for the customer when it can't be understood. */
export function orderReplyIn(record: CloudRecord, provider: PaymentProviderId): OrderReply | TextKey {
  const { pspId, tradeResponseJsonString: reply } = record
  if (
    Number(pspId) !== provider ||
    typeof reply !== 'string' ||
    !reply ||
    !Object.hasOwn(record, 'successful')
  )
    return 'CANNOT_PROCEED_INCORRECT_RESPONSE_PLEASE_CHECK_LATEST_ORDER_PAGE_FOR_CONFIRMATION'
  try {
    return completeReply(JSON.parse(reply) as ReceivedOrderReply | null)
  } catch {
    return 'CANNOT_PROCEED_PARSE_ERROR_PLEASE_CHECK_LATEST_ORDER_PAGE_FOR_CONFIRMATION'
  }
}
