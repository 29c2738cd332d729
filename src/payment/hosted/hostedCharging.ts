import { capitalizeFirstLetter } from '../../foundation/values/text'
import type { Charged } from '../orderPayer'
import type { Charging } from '../purchase/charges'
import { isOrder, type Purchase } from '../purchase/purchase'
import type { HostedProvider, HostedUses } from './hostedProvider'
import { orderHosted } from './hostedOrder'
import { confirmPayment, type Taken } from './confirmPayment'
import { mayPay } from './mayPay'
import { forgetPayment, notePayment } from './notePayment'
import { paymentLog } from './paymentLog'
import type { PaymentUpdate } from './paymentUpdates'
import { lookForPayment, PaymentWait, type PaymentKeys } from './PaymentWait'
import { release, showPage } from './showPage'
import { paidOutside, saveTransaction } from './transaction'

/** Payments that a provider takes by itself. Credit counts once the backend has the transaction. */
export function hostedCharging(provider: HostedProvider): Charging<HostedUses> {
  return {
    takesMoneyFirst: true,
    charge: (use) => async (what) => {
      const start = logOf(use, provider, what)
      start('initialize{}')
      const prepared = mayPay(use, what) ? await provider.prepare(use, what, start) : null
      if (!prepared) return null
      const { kit, page, result = provider.result, ...keys } = prepared
      // The app may be killed while somebody pays. The note finds the payment later.
      await notePayment(use, what, keys)
      if (keys.taken) return confirmCard(use, provider, what, keys.taken)
      const log = logOf(use, provider, what, keys.reference)
      log('listen for updates')
      const wait = new PaymentWait(use, result, keys, log)
      if (page && !showPage(use, what, page, wait)) {
        wait.end('over')
        return forgetPayment(use, what)
      }
      if (kit) {
        void wait.run(kit)
        what.life.after(result.patience, () => wait.isOpen && release(use, what))
      }
      const end = await wait.result
      if (end === 'over') return forgetPayment(use, what)
      if (end === 'late') return page ? null : tellUnknown(use)
      if (end.end !== 'paid') tellUnpaid(use, end)
      return (await finish(use, provider, what, end, keys)) || null
    },
    order: (use, what) => orderHosted(use, provider, what),
    async takeUp(use, what, keys) {
      if (keys.taken) return (await confirmCard(use, provider, what, keys.taken)) ?? false
      const update = await lookForPayment(use, provider.result, keys)
      return update ? finish(use, provider, what, update, keys) : 'unknown'
    },
  }
}

const logOf = (use: HostedUses, { name }: HostedProvider, { buys }: Purchase, reference?: string) =>
  paymentLog(use, name, isOrder(buys) ? buys.payer.kind : 'credit', reference)

/** Reports the payment of a saved card, which the backend hears from nobody else. */
const confirmCard = (use: HostedUses, provider: HostedProvider, what: Purchase, taken: Taken) =>
  confirmPayment(use, provider.folder, what, taken, logOf(use, provider, what), () => tellNotSaved(use))

const tellNotSaved = ({ notices, texts }: HostedUses) =>
  notices.toast(texts.t('THERE_WAS_AN_ERROR_SUBMITTING_YOUR_ORDER'))

function tellUnpaid({ notices, texts }: HostedUses, { end }: PaymentUpdate): void {
  const message = texts.t(end === 'cancelled' ? 'PAYMENT_CANCELLED' : 'PAYMENT_FAILED')
  void notices.alert(message, capitalizeFirstLetter(texts.t('ERROR')))
}

/** Tells that a card may have been charged. The wallet's next visit looks again. */
function tellUnknown({ notices, texts }: HostedUses): null {
  void notices.alert(texts.t('YOUR_TOP_UP_MAY_HAVE_GONE_THROUGH___'), texts.t('NO_ANSWER_YET'))
  return null
}

/**
 * Turns a payment's result into a charge. Null: nobody has paid. False: the charge can't be had yet, and people know.
 */
async function finish(
  use: HostedUses,
  provider: HostedProvider,
  what: Purchase,
  { end, record, state }: PaymentUpdate,
  keys: PaymentKeys,
): Promise<Charged | null | false> {
  const isSameCustomer = use.session.watch()
  const log = logOf(use, provider, what, keys.reference)
  log(`payment status ${state.toLowerCase()}`)
  if (end !== 'paid') return forgetPayment(use, what)
  const paid = provider.fetchPaid
    ? await provider.fetchPaid(use, what, keys)
    : {
        transactionJson: { paymentResponse: record.transactionJson },
        transactionId: keys.reference,
        ...(typeof record.pspReference === 'string' && { pspReference: record.pspReference }),
        amount: what.amount,
        status: state,
      }
  const isSaved = paid && (await saveTransaction(use, provider.folder, what, paid))
  if (!paid || !isSameCustomer()) return false
  log(isSaved ? 'saveTransaction' : 'saveTransaction error', !isSaved)
  if (isSaved) return paidOutside(what, paid.transactionId)
  // The next visit of the wallet tries again.
  tellNotSaved(use)
  return false
}
