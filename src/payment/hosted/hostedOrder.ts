import { AccountChanged } from '../../foundation/http/AccountChanged'
import { NoAnswer, wordsIn } from '../../foundation/http/reply'
import { paymentProviders, type PaymentProviderId } from '../../foundation/settings/payment'
import { completeReply, type OrderReply, type ReceivedOrderReply } from '../../orders/tracking/orderReply'
import type { CloudRecord } from '../../platform/platform'
import type { Attempt } from '../orderPayer'
import type { Purchase } from '../purchase/purchase'
import type { HostedProvider, HostedUses, Prepared } from './hostedProvider'
import { mayPay } from './mayPay'
import { paymentLog, type PaymentLog } from './paymentLog'
import { tradeUpdates } from './paymentUpdates'
import { PaymentWait } from './PaymentWait'
import { showPage } from './showPage'

/**
 * Has the backend keep the order before anybody pays for it, and place it then. False: nobody pays, and people know
 * why.
 */
export async function orderHosted(
  use: HostedUses,
  provider: HostedProvider,
  what: Purchase<Attempt>,
): Promise<boolean> {
  const { name, result } = provider
  const { buys: attempt, life, method } = what
  const { kind } = attempt.payer
  const start = paymentLog(use, name, kind)
  start('initialize{}')
  const charged = attempt.paidBefore(method)?.chargeId
  const prepared: Prepared | null | false = charged
    ? { reference: charged }
    : mayPay(use, what) && (await provider.prepare(use, what, start))
  if (!prepared) return false
  const { kit, page, reference } = prepared
  const isCharged = !page && !kit
  if (life.ended && !isCharged) return false
  const log = paymentLog(use, name, kind, reference)
  if (!(await save(use, what, prepared, log))) return isCharged
  if (life.ended && !isCharged) {
    attempt.withdraw()
    return false
  }

  paymentLog(use, name, '', reference)('listen for trade updates')
  const wait = new PaymentWait(use, { ...tradeUpdates, patience: result.patience }, { reference }, log)
  if (kit) {
    void wait.run(kit).then((isUnderWay) => {
      if (!isUnderWay) return
      const { notices, orderPayments, texts } = use
      // The payment may take longer than people wait, or than the app lives. They are asked before they pay again.
      void orderPayments.note(what)
      const message = texts.t('PAYMENT_PROCESSING_PLEASE_WAIT_MSG')
      void notices.alert(message, texts.t('WE_ARE_WAITING_FOR_YOUR_PAYMENT'), wait.result)
    })
    // A silent plugin keeps nobody from paying by other means. What it says later still counts.
    life.after(result.patience, () => wait.isOpen && attempt.release())
  }
  if (page) showPage(use, what, page, wait, provider.opensOutside)
  void tellEnd(use, what, wait, log, isCharged).finally(() => log('cancel{}Listener'))
  return true
}

/** False for half an answer, too: whoever paid for an order that the backend doesn't have would get none. */
const isSaved = (reply: unknown): boolean =>
  typeof reply === 'string'
    ? wordsIn(reply) !== null
    : (Object(reply) as { success?: boolean }).success !== false

async function save(
  { notices, texts }: HostedUses,
  { buys: attempt, method }: Purchase<Attempt>,
  { kit, page, reference }: Prepared,
  log: PaymentLog,
): Promise<boolean> {
  try {
    const reply = await attempt.presave(reference, page || kit ? undefined : method)
    if (!isSaved(reply)) throw new NoAnswer()
    log('save order detail success')
    return true
  } catch (refusal) {
    if (refusal instanceof AccountChanged) return false
    log('save order detail error', true)
    if (page || kit) {
      attempt.withdraw()
      void notices.alert(texts.t('ERROR_WHILE_SAVING_ORDER'), texts.t('ERROR'))
    }
    // The backend may have the order all the same, and a card has paid.
    else attempt.lookBack('')
    return false
  }
}

async function tellEnd(
  use: HostedUses,
  { buys: attempt, life }: Purchase<Attempt>,
  wait: PaymentWait,
  log: PaymentLog,
  isCharged: boolean,
): Promise<void> {
  const { paymentProvider, texts } = use
  const { selectedPaymentProvider } = paymentProvider.state
  const end = await wait.result
  if (end !== 'late') await use.orderPayments.forget(attempt.payer.store.id)
  if (end === 'over') {
    attempt.withdraw()
    attempt.release()
  } else if (end !== 'late') {
    const reply = orderReplyIn(end.record, selectedPaymentProvider)
    const isLost = typeof reply === 'string'
    log(isLost ? lostAt[reply] : 'order creation in progress, docData contains all the attribs', isLost)
    if (isLost) {
      attempt.lookBack(texts.t(reply))
      return
    }
    const provider = paymentProviders[selectedPaymentProvider]
    paymentLog(use, provider, attempt.payer.kind)('handleTradeSubmissionUpdates')
    attempt.settle(reply)
  } else if (isCharged || !life.ended) {
    // People who have left the page behind aren't told. Their next press looks for the order.
    attempt.lookBack(texts.t('TRANSACTION_TIMED_OUT_PLEASE_CHECK_LATEST_ORDER_PAGE_TO_CONFIRM'))
  }
}

const INCORRECT = 'CANNOT_PROCEED_INCORRECT_RESPONSE_PLEASE_CHECK_LATEST_ORDER_PAGE_FOR_CONFIRMATION'
const UNREADABLE = 'CANNOT_PROCEED_PARSE_ERROR_PLEASE_CHECK_LATEST_ORDER_PAGE_FOR_CONFIRMATION'

const lostAt = {
  [INCORRECT]: 'order creation failed docData or docData attribs missing',
  [UNREADABLE]: 'JSON parse error, docData.tradeResponseJsonString',
} as const

/** The backend's word on an order whose payment has ended; a text for the customer when it can't be understood. */
export function orderReplyIn(
  record: CloudRecord,
  provider: PaymentProviderId,
): OrderReply | keyof typeof lostAt {
  const { pspId, tradeResponseJsonString: reply } = record
  if (
    Number(pspId) !== provider ||
    typeof reply !== 'string' ||
    !reply ||
    !Object.hasOwn(record, 'successful')
  )
    return INCORRECT
  try {
    return completeReply(JSON.parse(reply) as ReceivedOrderReply | null)
  } catch {
    return UNREADABLE
  }
}
