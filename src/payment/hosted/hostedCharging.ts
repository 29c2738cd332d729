import type { Services } from '../../foundation/services'
import { capitalizeFirstLetter } from '../../foundation/values/text'
import type { Charged } from '../payingHost'
import type { Charging } from '../purchase/charges'
import { currencyOf, type Purchase } from '../purchase/purchase'
import { awaitPayment, lookForPayment, type PaymentKeys } from './awaitPayment'
import { openPaymentPage } from './paymentPage'
import type { PaymentUpdate, PaymentUpdateSource } from './paymentUpdates'

type Uses = Pick<
  Services,
  'accountBackend' | 'actions' | 'events' | 'notices' | 'platform' | 'texts' | 'topUps'
>

/** A provider that takes the money itself, and tells of it later. */
export interface Awaited {
  /** Names it in the log. */
  name: string
  /** Of its paths at the backend. */
  folder: string
  /** Null: refused, and people know why. */
  prepare(use: Uses, what: Purchase): Promise<Prepared | null>
  /** For credit. */
  result: PaymentUpdateSource
}

export interface Prepared extends PaymentKeys {
  /** Its address. */
  page: string
}

/** How credit is charged on a provider's page. It counts once the backend has the transaction. */
export function hostedCharging(provider: Awaited): Charging<Uses> {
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
      const update = await awaitPayment(use, result, keys, page)
      if (!update) return null
      page.close()
      if (update.end !== 'paid') tellUnpaid(use, update)
      return finish(use, provider, what, update)
    },
    async takeUp(use, what, keys) {
      const update = await lookForPayment(use, result, keys)
      return update && finish(use, provider, what, update)
    },
  }
}

function tellUnpaid({ notices, texts }: Uses, { end }: PaymentUpdate): void {
  const message = texts.t(end === 'cancelled' ? 'PAYMENT_CANCELLED' : 'PAYMENT_FAILED')
  void notices.alert(message, capitalizeFirstLetter(texts.t('ERROR')))
}

/** Null: there is nothing to credit, or not yet. */
async function finish(
  use: Uses,
  { folder, name, result }: Awaited,
  what: Purchase,
  { end, record, state }: PaymentUpdate,
): Promise<Charged | null> {
  const { accountBackend, actions, notices, texts, topUps } = use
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
  const isSaved = reply?.success === true
  actions.record(`${name} credit - saveTransaction${isSaved ? '' : ' error'}`, {}, !isSaved)
  if (isSaved) return { token: transactionId }
  // The next visit of the wallet tries again.
  notices.toast(texts.t('THERE_WAS_AN_ERROR_SUBMITTING_YOUR_ORDER'))
  return null
}
