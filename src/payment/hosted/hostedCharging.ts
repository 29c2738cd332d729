import type { Services } from '../../foundation/services'
import type { Charging } from '../purchase/charges'
import { isOrder, type ChargeEnd, type Purchase } from '../purchase/purchase'
import type { HostedProvider } from './hostedProvider'
import { orderHosted } from './hostedOrder'
import { confirmPayment, type Taken } from './confirmPayment'
import { mayPay } from './mayPay'
import { forgetPayment, notePayment } from './notePayment'
import { paymentLog } from './paymentLog'
import type { PaymentUpdate } from './paymentUpdates'
import { lookForPayment, PaymentWait, type PaymentKeys } from './PaymentWait'
import { release, showPage } from './showPage'
import { paidOutside, saveTransaction } from './transaction'
import { untilTold } from './untilTold'

/** Payments that a provider takes by itself. Credit counts once the backend has the transaction. */
export function hostedCharging(provider: HostedProvider): Charging {
  return {
    takesMoneyFirst: true,
    charge: (use) => async (what) => {
      const start = logOf(use, provider, what)
      start('initialize{}')
      const prepared = mayPay(use, what) ? await provider.prepare(use, what, start) : null
      if (!prepared) return 'refused'
      const { kit, page, result = provider.result, ...keys } = prepared
      // Should the app be killed while somebody pays, the note finds the payment later.
      await notePayment(use, what, keys)
      if (keys.taken) return confirmCard(use, provider, what, keys.taken)
      const log = logOf(use, provider, what, keys.reference)
      log('listen for updates')
      const wait = new PaymentWait(use, result, keys, log)
      if (page) showPage(use, what, page, wait)
      if (kit) {
        void wait.run(kit)
        what.life.after(result.patience, () => wait.isOpen && release(use, what))
      }
      const end = await wait.result
      if (end === 'over') return forgetPayment(use, what)
      // People who have left a page know whether they paid. A saved card or a plugin has probably taken the money.
      if (end === 'late') return page ? 'unknown' : 'stuck'
      if (end.end !== 'paid') tellUnpaid(use, end)
      return finish(use, provider, what, end, keys)
    },
    order: (use, what) => orderHosted(use, provider, what),
    async takeUp(use, what, keys) {
      if (keys.taken) return confirmCard(use, provider, what, keys.taken)
      const update = await lookForPayment(use, provider.result, keys)
      return update ? finish(use, provider, what, update, keys) : 'unknown'
    },
  }
}

const logOf = (use: Services, { name }: HostedProvider, { buys }: Purchase, reference?: string) =>
  paymentLog(use, name, isOrder(buys) ? buys.payer.kind : 'credit', reference)

/** Reports the payment of a saved card, which the backend hears from nobody else. */
const confirmCard = (use: Services, provider: HostedProvider, what: Purchase, taken: Taken) =>
  confirmPayment(use, provider.folder, what, taken, logOf(use, provider, what), () => tellNotSaved(use, what))

/** Tells people that their order couldn't be sent. For top-ups, `TopUp` has words of its own. */
function tellNotSaved({ notices, texts }: Services, { buys }: Purchase): void {
  if (isOrder(buys)) notices.toast(texts.t('THERE_WAS_AN_ERROR_SUBMITTING_YOUR_ORDER'))
}

function tellUnpaid({ notices, texts }: Services, { end }: PaymentUpdate): void {
  const message = texts.t(end === 'cancelled' ? 'PAYMENT_CANCELLED' : 'PAYMENT_FAILED')
  void notices.alert(message, texts.title('ERROR'))
}

/** Turns a payment's result into a charge. */
async function finish(
  use: Services,
  provider: HostedProvider,
  what: Purchase,
  { end, record, state }: PaymentUpdate,
  keys: PaymentKeys,
): Promise<ChargeEnd> {
  const { notices, session, texts } = use
  const isSameCustomer = session.watch()
  /** For an order, asks once, since people can press pay again. For credit, asks until somebody answers. */
  const ask = <Told>(question: () => Promise<Told | null>) =>
    isOrder(what.buys) ? question() : untilTold(use, question)
  const log = logOf(use, provider, what, keys.reference)
  log(`payment status ${state.toLowerCase()}`)
  if (end !== 'paid') return forgetPayment(use, what)
  const paid = provider.fetchPaid
    ? await ask(() => provider.fetchPaid!(use, what, keys))
    : {
        transactionJson: { paymentResponse: record.transactionJson },
        transactionId: keys.reference,
        ...(typeof record.pspReference === 'string' && { pspReference: record.pspReference }),
        amount: what.amount,
        status: state,
      }
  const isSaved = paid && (await ask(() => saveTransaction(use, provider.folder, what, paid)))
  if (!isSameCustomer()) return 'stuck'
  if (!paid) {
    if (isOrder(what.buys))
      void notices.alert(texts.t('ERROR_WHILE_FETCHING_HOSTED_CHECKOUT_RESULT'), texts.t('ERROR'))
    return 'stuck'
  }
  log(isSaved ? 'saveTransaction' : 'saveTransaction error', !isSaved)
  if (isSaved) return paidOutside(what, paid.transactionId)
  tellNotSaved(use, what)
  return 'stuck'
}
