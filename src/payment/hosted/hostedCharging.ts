import { capitalizeFirstLetter } from '../../foundation/values/text'
import type { Charged } from '../payingHost'
import type { Charging } from '../purchase/charges'
import type { Purchase } from '../purchase/purchase'
import type { Awaited, AwaitedUses } from './awaited'
import { orderHosted } from './hostedOrder'
import { mayPay } from './mayPay'
import type { PaymentUpdate } from './paymentUpdates'
import { lookForPayment, PaymentWait, type PaymentKeys } from './PaymentWait'
import { release, showPage } from './showPage'
import { paidOutside, saveTransaction, type Transaction } from './transaction'
import { untilTold } from './untilTold'

/** How a provider takes money by itself. Credit counts once the backend has the transaction. */
export function hostedCharging(provider: Awaited): Charging<AwaitedUses> {
  const { name } = provider
  return {
    charge: (use) => async (what) => {
      const { actions, topUps } = use
      actions.record(`${name} credit - Buy credit`)
      const prepared = mayPay(use, what) ? await provider.prepare(use, what) : null
      if (!prepared) return null
      const { kit, page, paid, result = provider.result, ...keys } = prepared
      if (paid) return keepPaid(use, provider, what, paid)
      // Whoever pays while the app is killed finds their credit later.
      await topUps.note(what, 'page', keys)
      const wait = new PaymentWait(use, result, keys)
      if (page && !showPage(use, what, page, wait)) {
        wait.end('over')
        return topUps.forget(what)
      }
      if (kit) {
        void wait.run(kit)
        what.life.after(result.patience, () => wait.isOpen && release(use, what))
      }
      const end = await wait.result
      if (end === 'over') return topUps.forget(what)
      if (end === 'late') return page ? null : tellUnknown(use)
      if (end.end !== 'paid') tellUnpaid(use, end)
      return finish(use, provider, what, end, keys)
    },
    order: (use, what) => orderHosted(use, provider, what),
    async takeUp(use, what, keys) {
      const update = await lookForPayment(use, provider.result, keys)
      return update && finish(use, provider, what, update, keys)
    },
  }
}

function tellUnpaid({ notices, texts }: AwaitedUses, { end }: PaymentUpdate): void {
  const message = texts.t(end === 'cancelled' ? 'PAYMENT_CANCELLED' : 'PAYMENT_FAILED')
  void notices.alert(message, capitalizeFirstLetter(texts.t('ERROR')))
}

/** A card was charged, and nobody says so. The wallet's next visit looks again. */
function tellUnknown({ notices, texts }: AwaitedUses): null {
  void notices.alert(texts.t('YOUR_TOP_UP_MAY_HAVE_GONE_THROUGH___'), texts.t('NO_ANSWER_YET'))
  return null
}

/** Null: there is nothing to credit, or not yet. */
async function finish(
  use: AwaitedUses,
  { fetchPaid, folder, name, result }: Awaited,
  what: Purchase,
  { end, record, state }: PaymentUpdate,
  keys: PaymentKeys,
): Promise<Charged | null> {
  const { actions, notices, session, texts, topUps } = use
  const isSameCustomer = session.watch()
  if (end !== 'paid') return topUps.forget(what)
  const paid = fetchPaid
    ? await fetchPaid(use, what, keys)
    : {
        transactionJson: { paymentResponse: record.transactionJson },
        transactionId: String(record[result.key ?? 'id']),
        ...(typeof record.pspReference === 'string' && { pspReference: record.pspReference }),
        amount: what.amount,
        status: state,
      }
  const isSaved = paid && (await saveTransaction(use, folder, what, paid))
  if (!paid || !isSameCustomer()) return null
  actions.record(`${name} credit - saveTransaction${isSaved ? '' : ' error'}`, {}, !isSaved)
  if (isSaved) return paidOutside(what, paid.transactionId)
  // The next visit of the wallet tries again.
  notices.toast(texts.t('THERE_WAS_AN_ERROR_SUBMITTING_YOUR_ORDER'))
  return null
}

/** The money has gone, and no note tells of it. */
async function keepPaid(
  use: AwaitedUses,
  { folder }: Awaited,
  what: Purchase,
  paid: Transaction,
): Promise<Charged | null> {
  const isSaved = await untilTold(use, () => saveTransaction(use, folder, what, paid))
  if (isSaved === false) use.notices.toast(use.texts.t('THERE_WAS_AN_ERROR_SUBMITTING_YOUR_ORDER'))
  return isSaved ? paidOutside(what, paid.transactionId) : null
}
