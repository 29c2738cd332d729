import type { Services } from '../../foundation/services'
import { AccountChanged } from '../../foundation/http/AccountChanged'
import { NoAnswer, wordsIn } from '../../foundation/http/reply'
import { paymentProviders, type PaymentProviderId } from '../../foundation/settings/payment'
import { completeReply, type OrderReply, type ReceivedOrderReply } from '../../orders/tracking/orderReply'
import type { CloudRecord } from '../../platform/platform'
import type { Attempt } from '../orderPayer'
import type { Purchase } from '../purchase/purchase'
import type { HostedProvider, Prepared } from './hostedProvider'
import { mayPay } from './mayPay'
import { paymentLog, type PaymentLog } from './paymentLog'
import { tradeUpdates } from './paymentUpdates'
import { PaymentWait } from './PaymentWait'
import { showPage } from './showPage'

/** Has the backend place an order once it is paid. False: nobody pays, and people know why. */
export async function orderHosted(
  use: Services,
  provider: HostedProvider,
  what: Purchase<Attempt>,
): Promise<boolean> {
  const { buys: attempt, method } = what
  const log = paymentLog(use, provider.name, attempt.payer.kind)
  log('initialize{}')
  const paidBefore = attempt.paidBefore(method)?.chargeId
  if (paidBefore) return new HostedOrder(use, provider, what, paidBefore).placePaid()
  const prepared = mayPay(use, what) ? await provider.prepare(use, what, log) : null
  if (!prepared) return false
  const order = new HostedOrder(use, provider, what, prepared.reference)
  return prepared.page || prepared.kit ? order.letPay(prepared) : order.placePaid()
}

/** An order that the backend keeps, and places once it hears of the payment with this reference. */
class HostedOrder {
  private readonly log: PaymentLog

  constructor(
    private readonly use: Services,
    private readonly provider: HostedProvider,
    private readonly what: Purchase<Attempt>,
    private readonly reference: string,
  ) {
    this.log = paymentLog(use, provider.name, what.buys.payer.kind, reference)
  }

  /** Orders what a saved card has paid already. */
  async placePaid(): Promise<true> {
    const { buys: attempt, method } = this.what
    const saved = await this.save(method)
    // The backend may have the order all the same.
    if (saved === 'failed') attempt.lookBack('')
    if (saved === 'kept') this.follow(() => true)
    return true
  }

  /** Lets people pay on a page or in a plugin, once the backend has the order. */
  async letPay({ kit, page }: Prepared): Promise<boolean> {
    const { provider, use, what } = this
    const { notices, orderPayments, texts } = use
    const { buys: attempt, life } = what
    if (life.ended) return false
    const saved = await this.save()
    if (saved === 'failed') void notices.alert(texts.t('ERROR_WHILE_SAVING_ORDER'), texts.t('ERROR'))
    if (saved !== 'kept' || life.ended) {
      attempt.withdraw()
      return false
    }
    // Whoever has left the screen isn't told when no payment comes. Their next press looks for the order.
    const wait = this.follow(() => !life.ended)
    if (page) showPage(use, what, page, wait, provider.opensOutside)
    if (kit) {
      void wait.run(kit).then((isUnderWay) => {
        if (!isUnderWay) return
        // The payment may take longer than people wait, or than the app lives. They are asked before they pay again.
        void orderPayments.note(what)
        const message = texts.t('PAYMENT_PROCESSING_PLEASE_WAIT_MSG')
        void notices.alert(message, texts.t('WE_ARE_WAITING_FOR_YOUR_PAYMENT'), wait.result)
      })
      // When the plugin says nothing for long, people can pay by other means. Its answer still counts.
      life.after(provider.result.patience, () => wait.isOpen && attempt.release())
    }
    return true
  }

  /** Has the backend keep the order. `chargedBy`: the method that has paid for it. */
  private async save(chargedBy?: string): Promise<'kept' | 'failed' | 'customerLeft'> {
    try {
      const reply = await this.what.buys.presave(this.reference, chargedBy)
      if (!isSaved(reply)) throw new NoAnswer()
      this.log('save order detail success')
      return 'kept'
    } catch (refusal) {
      if (refusal instanceof AccountChanged) return 'customerLeft'
      this.log('save order detail error', true)
      return 'failed'
    }
  }

  /** Waits for the payment, and tells how the order has ended. `tellsLate`: also when nobody hears of it in time. */
  private follow(tellsLate: () => boolean): PaymentWait {
    const { log, provider, reference, use } = this
    paymentLog(use, provider.name, '', reference)('listen for trade updates')
    const source = { ...tradeUpdates, patience: provider.result.patience }
    const wait = new PaymentWait(use, source, { reference }, log)
    void this.tellEnd(wait, tellsLate).finally(() => log('cancel{}Listener'))
    return wait
  }

  private async tellEnd(wait: PaymentWait, tellsLate: () => boolean): Promise<void> {
    const { log, use, what } = this
    const { orderPayments, paymentProvider, texts } = use
    const { buys: attempt } = what
    const { selectedPaymentProvider } = paymentProvider.state
    const end = await wait.result
    if (end === 'late') {
      if (tellsLate())
        attempt.lookBack(texts.t('TRANSACTION_TIMED_OUT_PLEASE_CHECK_LATEST_ORDER_PAGE_TO_CONFIRM'))
      return
    }
    await orderPayments.forget(attempt.payer.store.id)
    if (end === 'over') {
      attempt.withdraw()
      attempt.release()
      return
    }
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
  }
}

/** False for half an answer, too: whoever paid for an order that the backend doesn't have would get none. */
const isSaved = (reply: unknown): boolean =>
  typeof reply === 'string'
    ? wordsIn(reply) !== null
    : (Object(reply) as { success?: boolean }).success !== false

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
