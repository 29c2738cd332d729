import { capitalizeFirstLetter } from '../../foundation/values/text'
import type { Charged } from '../payingHost'
import type { Charging } from '../purchase/charges'
import { currencyOf, type Purchase } from '../purchase/purchase'
import type { Awaited, AwaitedUses } from './awaited'
import { orderHosted } from './hostedOrder'
import { openPaymentPage } from './paymentPage'
import type { PaymentUpdate } from './paymentUpdates'
import { lookForPayment, PaymentWait } from './PaymentWait'

/** How a provider takes money by itself. Credit counts once the backend has the transaction. */
export function hostedCharging(provider: Awaited): Charging<AwaitedUses> {
  const { name, result } = provider
  return {
    charge: (use) => async (what) => {
      const { actions, topUps } = use
      actions.record(`${name} credit - Buy credit`)
      const prepared = await provider.prepare(use, what)
      if (!prepared) return null
      const { page: address, ...keys } = prepared
      // Whoever pays while the app is killed finds their credit later.
      await topUps.note(what, 'page', keys)
      const page = openPaymentPage(use, address)
      if (!page) return topUps.forget(what)
      topUps.release(what)
      const wait = new PaymentWait(use, result, keys)
      wait.follow(page)
      const update = await wait.result
      if (!update) return null
      if (update.end !== 'paid') tellUnpaid(use, update)
      return finish(use, provider, what, update)
    },
    order: (use, what) => orderHosted(use, provider, what),
    async takeUp(use, what, keys) {
      const update = await lookForPayment(use, result, keys)
      return update && finish(use, provider, what, update)
    },
  }
}

function tellUnpaid({ notices, texts }: AwaitedUses, { end }: PaymentUpdate): void {
  const message = texts.t(end === 'cancelled' ? 'PAYMENT_CANCELLED' : 'PAYMENT_FAILED')
  void notices.alert(message, capitalizeFirstLetter(texts.t('ERROR')))
}

/** Null: there is nothing to credit, or not yet. */
async function finish(
  use: AwaitedUses,
  { folder, name, result }: Awaited,
  what: Purchase,
  { end, record, state }: PaymentUpdate,
): Promise<Charged | null> {
  const { accountBackend, actions, notices, session, texts, topUps } = use
  const isSameCustomer = session.watch()
  if (end !== 'paid') return topUps.forget(what)
  const transactionId = String(record[result.key ?? 'id'])
  const reply = await accountBackend
    .post<{ success?: boolean }>(`/${folder}/saveTransaction`, {
      transactionJson: { paymentResponse: record.transactionJson },
      storeId: String(what.store?.id ?? ''),
      currency: currencyOf(what).toUpperCase(),
      transactionId,
      amount: what.amount,
      status: state,
    })
    .catch(() => null)
  if (!isSameCustomer()) return null
  const isSaved = reply?.success === true
  actions.record(`${name} credit - saveTransaction${isSaved ? '' : ' error'}`, {}, !isSaved)
  if (isSaved) return { token: transactionId }
  // The next visit of the wallet tries again.
  notices.toast(texts.t('THERE_WAS_AN_ERROR_SUBMITTING_YOUR_ORDER'))
  return null
}
